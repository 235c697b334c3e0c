/*
 * Decides whether a text fits its limit and what the line under the input says: an error, a
 * countdown or nothing. The test id of the message is joined from the parts that are there, so a
 * missing prefix leaves no stray dash.
 */
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';

export interface ValidationResult {
  isValid: boolean;
  messageType?: 'warning' | 'error';
  messageText?: string;
  messageTestId?: string;
}

export interface LengthLimit {
  maxInputValueLength: number;
  /** The counter shows once this few symbols are left. */
  restSymbolsForShowCounter?: number;
  symbolCounterTestId?: string;
}

function getMessageTestId(prefix: string | undefined, kind: 'error' | 'counter'): string {
  return [prefix, EVENT_FORM_TEST_IDS.SYMBOL_COUNTER, kind].filter(Boolean).join('-');
}

export function getTooLongResult(testId?: string): ValidationResult {
  return {
    isValid: false,
    messageType: 'error',
    messageText: formatMessage(messages.tooLong),
    messageTestId: getMessageTestId(testId, 'error'),
  };
}

export function validateLength(
  text: string,
  { maxInputValueLength: maxSymbols, restSymbolsForShowCounter = 0, symbolCounterTestId }: LengthLimit,
): ValidationResult {
  // `length` counts UTF-16 units, so many emoji take two or more.
  const leftSymbols = maxSymbols - text.length;
  if (leftSymbols < 0) return getTooLongResult(symbolCounterTestId);
  // With a limit of 100 and a counter from 15, 84 symbols leave 16 and stay silent, while 85 leave
  // 15 and show it. By default it shows only at 0 left.
  if (leftSymbols > restSymbolsForShowCounter) return { isValid: true };
  return {
    isValid: true,
    messageType: 'warning',
    messageText: formatMessage(messages.symbolsLeft, { leftSymbols, maxSymbols }),
    messageTestId: getMessageTestId(symbolCounterTestId, 'counter'),
  };
}
