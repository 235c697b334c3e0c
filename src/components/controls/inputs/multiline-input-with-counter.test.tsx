/*
 * Checks the counter under a text area, and what the area does with edits and with the caret.
 * `counted` makes a field with a limit of 100 whose counter starts at 15 left; tests about a
 * change rerender the same field.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { MultilineInput } from './multiline-input';
import { MultilineInputWithCounter } from './multiline-input-with-counter';

afterEach(cleanup);

const counted = (length: number, more: object = {}) => (
  <MultilineInputWithCounter
    value={'я'.repeat(length)}
    maxInputValueLength={100}
    restSymbolsForShowCounter={15}
    {...more}
  />
);

// At 84 symbols 16 are left, one more than 15, so nothing shows; at 101 the count is -1. A field
// that can't be edited isn't checked.
it.each([
  [84, true, ''],
  [85, true, 'осталось 15/100 символов'],
  [100, true, 'осталось 0/100 символов'],
  [101, true, 'Превышено количество символов'],
  [101, false, ''],
])('%i symbols, editable: %s', (length, isEditable, message) => {
  const { container } = render(counted(length, { isEditable }));
  expect(container.querySelector('[role]')?.textContent ?? '').toBe(message);
});

it('reports the validity of every text but the first', () => {
  const onValidStateChange = vi.fn();
  const { rerender } = render(counted(101, { onValidStateChange }));
  // The second 102 gives an equal text, hence the same result object, and isn't reported again.
  for (const length of [102, 102, 100]) rerender(counted(length, { onValidStateChange }));
  expect(onValidStateChange.mock.calls).toEqual([[false], [true]]);
});

it('tidies a text on leaving only when it was edited', () => {
  const onChange = vi.fn();
  render(<MultilineInput value=" план " formatOnBlur={(text) => text.trim()} onChange={onChange} />);
  const field = screen.getByRole('textbox');
  fireEvent.blur(field);
  expect(onChange).not.toHaveBeenCalled();

  fireEvent.change(field, { target: { value: ' планы ' } });
  fireEvent.blur(field);
  // The owner didn't take the typed text as its value, so the field holds ` план ` again when it
  // is left.
  expect(onChange).toHaveBeenLastCalledWith('план');
});

// The numbers are the caret before and after. In the first row `ан` still ends the text, so the
// caret lands two letters before the end: 11 - 2 = 9.
it.each([
  ['a text that comes before it', 'план', 'звонок план', 2, 9],
  ['one that comes behind it', 'план', 'план и звонок', 2, 2],
  ['another text altogether', 'план', 'я', 4, 1],
])('keeps the caret beside its letter: %s', (_name, before, after, caret, expected) => {
  const { rerender } = render(<MultilineInput value={before} />);
  const field = screen.getByRole<HTMLTextAreaElement>('textbox');
  field.focus();
  field.setSelectionRange(caret, caret);
  fireEvent.select(field);
  rerender(<MultilineInput value={after} />);
  expect(field.selectionStart).toBe(expected);
});

it('leaves the caret alone in a text that came before the focus', () => {
  const { rerender } = render(<MultilineInput />);
  rerender(<MultilineInput value="план" />);
  const field = screen.getByRole<HTMLTextAreaElement>('textbox');
  act(() => field.focus());
  field.setSelectionRange(4, 4);
  rerender(<MultilineInput value="план" />);
  expect(field.selectionStart).toBe(4);
});
