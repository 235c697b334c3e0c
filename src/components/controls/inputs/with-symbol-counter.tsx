import { type ComponentType, useCallback } from 'react';
import { SymbolCounter } from './symbol-counter';
import { type LengthLimit, validateLength } from './validate-length';

export interface CounterProps extends LengthLimit {
  symbolCounterClassName?: string;
  onValidStateChange?: (isValid: boolean) => void;
}

/** Adds to an input the line that counts down its last symbols and says when there are too many. */
export function withSymbolCounter<Props extends { value?: string; isEditable?: boolean }>(
  Component: ComponentType<Props>,
) {
  function WithSymbolCounter({
    maxInputValueLength,
    restSymbolsForShowCounter,
    symbolCounterTestId,
    symbolCounterClassName,
    onValidStateChange,
    ...rest
  }: Props & CounterProps) {
    // What is left without the counter's members is the input's own, which the compiler cannot see of a generic.
    const inputProps = rest as unknown as Props;
    const validate = useCallback(
      (text: string) =>
        validateLength(text, { maxInputValueLength, restSymbolsForShowCounter, symbolCounterTestId }),
      [maxInputValueLength, restSymbolsForShowCounter, symbolCounterTestId],
    );
    return (
      <SymbolCounter
        value={inputProps.value}
        isEditable={inputProps.isEditable}
        validate={validate}
        onValidStateChange={onValidStateChange}
        validationMessageClassName={symbolCounterClassName}
      >
        <Component {...inputProps} />
      </SymbolCounter>
    );
  }
  WithSymbolCounter.displayName = `withSymbolCounter(${Component.displayName || Component.name || 'Component'})`;
  return WithSymbolCounter;
}
