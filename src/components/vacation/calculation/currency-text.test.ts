/*
 * Runs single edits through `applyCurrencyEdit` and compares the regrouped text and caret. A `|`
 * marks the caret in both the typed and the expected text.
 */
import { expect, it } from 'vitest';
import { applyCurrencyEdit, formatGroupedNumber } from './currency-text';

it.each([
  ['erasing a blank backwards', '40000', '40|000 ₽', 'deleteContentBackward', '4| 000'],
  ['erasing a blank forwards', '41230', '41|230 ₽', 'deleteContentForward', '4 1|30'],
  ['a digit that regroups', '4000', '4 0005| ₽', 'insertText', '40 005|'],
  ['a seventh digit', '999999', '9991| 999 ₽', 'insertText', '999| 999'],
  ['the last digit going', '4', '| ₽', 'deleteContentBackward', '|'],
])('%s', (_name, previous, typed, inputType, expected) => {
  // For `4 0005| ₽` this gives the text `4 0005 ₽` and the caret 6.
  const edit = { text: typed.replace('|', ''), caret: typed.indexOf('|'), inputType };
  const { digits, caret } = applyCurrencyEdit(previous, edit, 6);
  const text = formatGroupedNumber(digits);
  expect(`${text.slice(0, caret)}|${text.slice(caret)}`).toBe(expected);
});
