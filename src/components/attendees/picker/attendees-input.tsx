import { type ComponentProps, memo } from 'react';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './picker.module.css';

interface AttendeesInputProps extends Omit<ComponentProps<'input'>, 'onChange'> {
  onChange: (text: string) => void;
}

export const AttendeesInput = memo(function AttendeesInput({ onChange, ...rest }: AttendeesInputProps) {
  return (
    <input
      type="text"
      inputMode="email"
      enterKeyHint="done"
      // It belongs to no form, so Enter adds a person and never saves the event.
      form=""
      autoComplete="off"
      autoCapitalize="none"
      autoCorrect="off"
      spellCheck={false}
      className={styles.input}
      onChange={(event) => onChange(event.target.value)}
      {...rest}
      {...getTestIdProps('attendees-input')}
    />
  );
});
