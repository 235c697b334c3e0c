/*
 * Picks an option as a user would, then checks which object is handed on and what the form is told
 * about scrolling.
 */
import { cleanup, screen } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import { expect, it, vi } from 'vitest';
import { renderScreen } from '@/shell/testing/render-screen';

it('hands on the chosen object, and holds the form still while it is open', async () => {
  const options = [
    { label: 'минута', seconds: 60 },
    { label: 'час', seconds: 3600 },
  ];
  const [onChange, onScrollChange] = [vi.fn(), vi.fn()];
  await renderScreen(async () => {
    const { FixedObjectSelect } = await import('./fixed-object-select');
    return (
      <FixedObjectSelect
        options={options}
        value={options[0]}
        getOptionValue={({ seconds }) => seconds}
        onChange={onChange}
        handleScrollChange={onScrollChange}
      />
    );
  });
  await userEvent.click(screen.getByRole('combobox'));
  await userEvent.click(await screen.findByRole('option', { name: 'час' }));
  // The select reports the choice as the text '3600', from which the component has to find the
  // object whose seconds are 3600.
  expect(onChange).toHaveBeenCalledExactlyOnceWith(options[1]);
  expect(onScrollChange.mock.calls.flat()).toEqual([false, true]);

  // The row may be gone before its list is closed.
  await userEvent.click(screen.getByRole('combobox'));
  // Unmounting with the list open runs the effect cleanup in FixedSelect, which adds the last
  // true. Without it the form would stay locked.
  cleanup();
  expect(onScrollChange.mock.calls.flat()).toEqual([false, true, false, true]);
});
