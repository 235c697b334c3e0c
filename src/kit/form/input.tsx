import type { InputHTMLAttributes, ReactNode, Ref } from 'react';
import { useAdaptivityValues } from '../adaptivity/adaptivity-context';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import { UnstyledTextField } from '../typography/unstyled-text-field';
import { type FieldStatus, FormField } from './form-field';
import './input.css';

export interface InputProps extends InputHTMLAttributes<HTMLInputElement> {
  align?: 'left' | 'center' | 'right';
  before?: ReactNode;
  after?: ReactNode;
  status?: FieldStatus;
  mode?: string;
  getRef?: Ref<HTMLInputElement>;
  getRootRef?: Ref<HTMLElement>;
}

export function Input({
  type = 'text',
  align = 'left',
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
  const { sizeY = 'none' } = useAdaptivityValues();
  return (
    <FormField
      before={before}
      after={after}
      status={status}
      mode={mode}
      disabled={disabled}
      getRootRef={getRootRef}
      style={style}
      className={classNames(
        'kestoInput',
        align !== 'left' && `kestoInput--align-${align}`,
        sizeY !== 'regular' && `kestoInput--sizeY-${sizeY}`,
        isRenderable(before) && 'kestoInput--hasBefore',
        isRenderable(after) && 'kestoInput--hasAfter',
        className,
      )}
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
