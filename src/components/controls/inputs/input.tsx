/*
 * Wraps the kit's one-line input so that `onChange` gets a whole text instead of an event.
 * `useShownPart` cuts a very long value to the part that is drawn, and a text on its way to
 * `onChange`, after typing or on blur, first passes `restore`, which puts the hidden rest back.
 * Leaving the field can also tidy the text through `formatOnBlur`, and an `error` stands under the
 * line.
 */
import { type FocusEvent, useRef } from 'react';
import { isString } from '@/foundation/guards';
import {
  classNames,
  Input as KitInput,
  type InputProps as KitInputProps,
  type StyleWithVariables,
} from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { getInputTestId } from './get-input-test-id';
import styles from './inputs.module.css';
import { useShownPart } from './shown-part';

export interface InputProps extends Omit<KitInputProps, 'onChange'> {
  onChange?: (text: string) => void;
  formatOnBlur?: (text: string) => string;
  withPaddingBottom?: boolean;
  /** Text and background of a value that the browser has filled in. */
  autoCompleteColor?: string;
  autoCompleteBgColor?: string;
  testId?: string;
  error?: string;
}

/** A field of one line, without a frame. */
export function Input({
  onChange,
  onBlur,
  formatOnBlur,
  withPaddingBottom,
  autoCompleteColor,
  autoCompleteBgColor,
  className,
  testId,
  error,
  value,
  ...rest
}: InputProps) {
  // A value that is not a string, such as a number, is drawn as it is, and there is no hidden rest
  // to put back.
  const { shown, restore } = useShownPart(isString(value) ? value : '');
  // Set by the first change and not cleared, so from then on each blur may format the text again.
  const isEdited = useRef(false);
  const hasAutofillColors = Boolean(autoCompleteColor || autoCompleteBgColor);
  const style: StyleWithVariables = {
    '--input-autocomplete-color': autoCompleteColor,
    '--input-autocomplete-bg-color': autoCompleteBgColor,
  };
  const handleBlur = (event: FocusEvent<HTMLInputElement>) => {
    // Merely looking at a field must not change the event: one line shows no line breaks, which the text may have.
    if (formatOnBlur && isEdited.current) onChange?.(formatOnBlur(restore(event.target.value)));
    // Comes last, so the caller's handler runs after the tidied text has gone to `onChange`.
    onBlur?.(event);
  };

  return (
    <div className={classNames(styles.line, hasAutofillColors && styles.autofill, className)} style={style}>
      <KitInput
        mode="plain"
        autoComplete="on"
        className={classNames(withPaddingBottom && styles.tall)}
        aria-invalid={error ? true : undefined}
        value={isString(value) ? shown : value}
        onChange={(event) => {
          isEdited.current = true;
          onChange?.(restore(event.target.value));
        }}
        onBlur={handleBlur}
        {...getTestIdProps(getInputTestId(testId))}
        {...rest}
      />
      {error && (
        <div role="alert" className={classNames(styles.message, styles.error, styles.lineError)}>
          {error}
        </div>
      )}
    </div>
  );
}
