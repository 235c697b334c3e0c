/*
 * Checks that a change in a trap's content pulls the focus back from a field outside only while
 * `mount` is true.
 */
import { act, render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { FocusTrapArea } from './focus-trap-area';

test.each([
  { isOpen: true, holder: 'Красный' },
  { isOpen: false, holder: 'Описание' },
])('a change inside a popup calls the focus back only until it closes: %o', async ({ isOpen, holder }) => {
  // With both focus options off, only the content change can move the focus to the button.
  const draw = (mount: boolean, mark?: string) => (
    <>
      <input aria-label="Описание" />
      <FocusTrapArea mount={mount} autoFocus={false} restoreFocus={false}>
        <button type="button" aria-label="Красный" />
        {mark && <span>{mark}</span>}
      </FocusTrapArea>
    </>
  );
  const { rerender } = render(draw(true));
  rerender(draw(isOpen));
  screen.getByRole('textbox').focus();
  // The async `act` lets the mutation observer run before the check.
  await act(async () => rerender(draw(isOpen, 'выбран')));
  expect(document.activeElement).toBe(screen.getByLabelText(holder));
});
