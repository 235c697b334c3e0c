import { type ChangeEvent, useLayoutEffect, useRef, useState } from 'react';
import { getTestIdProps } from '@/ui/test-attributes';
import { applyCurrencyEdit, formatGroupedNumber } from './currency-text';

interface CurrencyInputProps {
  id?: string;
  /** Digits. */
  value?: string;
  defaultValue?: string;
  onValueChange?: (digits: string) => void;
  /** How many digits can be typed. */
  maxLength?: number;
  suffix?: string;
  placeholder?: string;
  needInitialFocus?: boolean;
  className?: string;
  testId?: string;
}

/** A field for whole amounts: it groups the digits as they are typed and keeps the caret out of the suffix. */
export function CurrencyInput(props: CurrencyInputProps) {
  const { value, defaultValue = '', maxLength = Number.POSITIVE_INFINITY, suffix, needInitialFocus } = props;
  const ref = useRef<HTMLInputElement>(null);
  const [ownDigits, setOwnDigits] = useState(defaultValue);
  const digits = value ?? ownDigits;

  function keepCaretInDigits(): void {
    const input = ref.current;
    const end = formatGroupedNumber(digits).length;
    if (input && (input.selectionEnd ?? 0) > end)
      input.setSelectionRange(Math.min(input.selectionStart ?? end, end), end);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the field appears.
  useLayoutEffect(() => {
    if (!needInitialFocus) return;
    const end = formatGroupedNumber(digits).length;
    ref.current?.focus();
    ref.current?.setSelectionRange(end, end);
  }, []);

  function handleChange({ target: input, nativeEvent }: ChangeEvent<HTMLInputElement>): void {
    const inputType = nativeEvent instanceof InputEvent ? nativeEvent.inputType : '';
    const edit = { text: input.value, caret: input.selectionStart ?? input.value.length, inputType };
    const next = applyCurrencyEdit(digits, edit, maxLength);
    // React then finds its text in place; writing it again would throw the caret to the end.
    input.value = formatGroupedNumber(next.digits, suffix);
    input.setSelectionRange(next.caret, next.caret);
    setOwnDigits(next.digits);
    props.onValueChange?.(next.digits);
  }

  return (
    <input
      ref={ref}
      id={props.id}
      type="text"
      inputMode="numeric"
      enterKeyHint="done"
      autoComplete="off"
      spellCheck={false}
      className={props.className}
      placeholder={props.placeholder}
      value={formatGroupedNumber(digits, suffix)}
      onChange={handleChange}
      onSelect={keepCaretInDigits}
      {...getTestIdProps(props.testId)}
    />
  );
}
