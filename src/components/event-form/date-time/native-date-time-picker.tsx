import { type InputHTMLAttributes, useRef, useState } from 'react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './date-time.module.css';

interface NativeDateTimePickerProps extends Omit<InputHTMLAttributes<HTMLInputElement>, 'onChange'> {
  type: 'date' | 'time';
  value: string;
  /** The value in the form's own wording. */
  text: string;
  testId?: string;
  /** Not called for a cleared input. */
  onChange: (value: string) => void;
}

/** A year of two digits is one of this century, but "20" only begins one. What was left half typed stays as it was. */
function completeYear(typed: string, before: string): string {
  return typed.replace(/^00(?!20)(?=[2-9]\d-)/, '20').replace(/^0\d{3}(?=-)/, before.slice(0, 4));
}

/** The system's picker under a text of ours: the input lies unseen over the whole control and takes the tap. */
export function NativeDateTimePicker({ text, testId, value, onChange, ...input }: NativeDateTimePickerProps) {
  // From a keyboard "2027" comes by way of the years 2, 20 and 202: the form hears only what has been typed to the end.
  const [typed, setTyped] = useState<string>();
  // Some pickers report each value that they roll past. Each is a change of what stood when the picker was opened.
  const report = useRef<typeof onChange>(undefined);

  const takeTyped = () => {
    setTyped(undefined);
    const whole = typed && completeYear(typed, value);
    if (whole && whole !== value) onChange(whole);
  };

  return (
    <div
      className={styles.picker}
      {...getTestIdProps([testId, 'native-date-time-input'].filter(Boolean).join('-'))}
    >
      <input
        // Without it a year takes six digits.
        max={input.type === 'date' ? '9999-12-31' : undefined}
        {...input}
        value={typed ?? value}
        className={classNames(styles.native, typed !== undefined && styles.typed)}
        onClickCapture={() => {
          report.current = undefined;
        }}
        onKeyDown={({ key, currentTarget }) => {
          if (/^(\d|ArrowUp|ArrowDown)$/.test(key)) setTyped(currentTarget.value);
          if (key === 'Enter') takeTyped();
        }}
        onBlur={() => {
          takeTyped();
          report.current = undefined;
        }}
        onChange={({ target }) => {
          if (typed !== undefined) setTyped(target.value);
          else if (target.value) {
            report.current ??= onChange;
            report.current(target.value);
          }
        }}
      />
      <span aria-hidden="true" className={styles.value}>
        {text}
      </span>
    </div>
  );
}
