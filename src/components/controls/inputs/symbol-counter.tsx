import { type ReactNode, useEffect, useMemo, useRef } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './inputs.module.css';
import { getShownPart } from './shown-part';
import type { ValidationResult } from './validate-length';

export interface SymbolCounterProps {
  value?: string;
  /** Must stay the same function while its rule does: every new result is reported. */
  validate: (text: string) => ValidationResult;
  /** Not called for the text that the field opens with. */
  onValidStateChange?: (isValid: boolean) => void;
  validationMessageClassName?: string;
  isEditable?: boolean;
  /** The input. */
  children: ReactNode;
}

/** Checks the text of an input and says under it what is wrong. */
export function SymbolCounter({
  value = '',
  validate,
  onValidStateChange,
  validationMessageClassName,
  isEditable = true,
  children,
}: SymbolCounterProps) {
  // A text that is cut is far too long already.
  const shown = getShownPart(value);
  const result = useMemo(() => (isEditable ? validate(shown) : null), [isEditable, validate, shown]);
  const known = useRef(result);
  const report = useLatestCallback((isValid: boolean) => onValidStateChange?.(isValid));

  useEffect(() => {
    if (result && result !== known.current) report(result.isValid);
    known.current = result;
  }, [result, report]);

  const isError = result?.messageType === 'error';
  return (
    <>
      {children}
      {result?.messageText && (
        <div
          role={isError ? 'alert' : 'status'}
          className={classNames(styles.message, isError && styles.error, validationMessageClassName)}
          {...getTestIdProps(result.messageTestId)}
        >
          {result.messageText}
        </div>
      )}
    </>
  );
}
