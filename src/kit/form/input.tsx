/*
 * Sets a native input into the shared frame and divides the props between them. Side content,
 * status, className and style go to the frame, disabled goes to both, and what remains, such as
 * value and event handlers, goes to the input.
 */
import type { InputHTMLAttributes, Ref } from 'react';
import { classNames } from '../element/class-names';
import { UnstyledTextField } from '../typography/unstyled-text-field';
import { type FieldProps, FormField, useFieldClasses } from './form-field';
import './input.css';

export interface InputProps extends InputHTMLAttributes<HTMLInputElement>, FieldProps {
  mode?: string;
  getRef?: Ref<HTMLInputElement>;
}

export function Input({
  type = 'text',
  align,
  before,
  after,
  status = 'default',
  mode,
  getRef,
  getRootRef,
  className,
  style,
  disabled,
  ...rest
}: InputProps) {
  // aria-invalid stands before the spread, so a caller's own value wins over the one derived from
  // status.
  return (
    <FormField
      before={before}
      after={after}
      status={status}
      mode={mode}
      disabled={disabled}
      getRootRef={getRootRef}
      style={style}
      className={classNames(useFieldClasses('kestoInput', { align, before, after }), className)}
    >
      <UnstyledTextField
        as="input"
        aria-invalid={status === 'error' || undefined}
        {...rest}
        type={type}
        disabled={disabled}
        getRootRef={getRef}
        className="kestoInput__el"
      />
    </FormField>
  );
}
