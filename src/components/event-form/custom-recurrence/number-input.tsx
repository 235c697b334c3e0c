/*
 * Shows a number field that keeps its own text while the user types and passes each accepted
 * change to `onChange`. What is typed is parsed and forced into the range from `min` to `max`, and
 * a new `initialValue` from outside replaces what stands in the field.
 */
import { clamp } from 'es-toolkit';
import { useState } from 'react';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './custom-recurrence.module.css';

const FRAME_WIDTH_PX = 23;
const DIGIT_WIDTH_PX = 9;

interface NumberInputProps {
  initialValue: number;
  min: number;
  max: number;
  isInvalid: boolean;
  label: string;
  testId: string;
  /** Null when the field was emptied. */
  onChange: (value: number | null) => void;
  onClick?: () => void;
}

/** A whole number inside a sentence: as wide as its digits. */
export function NumberInput({
  initialValue,
  min,
  max,
  isInvalid,
  label,
  testId,
  onChange,
  onClick,
}: NumberInputProps) {
  const [value, setValue] = useState<number | null>(initialValue);
  const [takenValue, setTakenValue] = useState(initialValue);
  // Compared with the last value taken from outside, not with the typed one, or each keystroke
  // would be undone at the next render.
  if (takenValue !== initialValue) {
    setTakenValue(initialValue);
    setValue(initialValue);
  }
  const text = String(value ?? '');

  const handleInput = (input: string) => {
    // With a range of 1 to 99, "150" becomes 99. Letters alone give NaN, which is dropped below,
    // while null for an emptied field passes.
    const next = input === '' ? null : clamp(Number.parseInt(input, 10), min, max);
    if (Number.isNaN(next) || next === value) return;
    setValue(next);
    onChange(next);
  };

  return (
    <input
      type="text"
      inputMode="numeric"
      value={text}
      aria-label={label}
      aria-invalid={isInvalid}
      className={styles.number}
      style={{ width: FRAME_WIDTH_PX + DIGIT_WIDTH_PX * Math.max(text.length, 1) }}
      onChange={(event) => handleInput(event.target.value)}
      onClick={onClick}
      {...getTestIdProps(testId)}
    />
  );
}
