import type { InputHTMLAttributes } from 'react';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './date-time.module.css';

interface NativeDateTimePickerProps extends Omit<InputHTMLAttributes<HTMLInputElement>, 'onChange'> {
  type: 'date' | 'time';
  /** The value in the form's own wording. */
  text: string;
  testId?: string;
  /** Not called for a cleared input. */
  onChange: (value: string) => void;
}

/** The system's picker under a text of ours: the input lies unseen over the whole control and takes the tap. */
export function NativeDateTimePicker({ text, testId, onChange, ...input }: NativeDateTimePickerProps) {
  return (
    <div
      className={styles.picker}
      {...getTestIdProps([testId, 'native-date-time-input'].filter(Boolean).join('-'))}
    >
      <input
        {...input}
        className={styles.native}
        onChange={({ target }) => {
          if (target.value) onChange(target.value);
        }}
      />
      <span aria-hidden="true" className={styles.value}>
        {text}
      </span>
    </div>
  );
}
