/*
 * Drives a drawn calendar by focus, clicks and keys, and reads the result from the label of the
 * focused day.
 */
import { act } from 'react';
import { expect, it } from 'vitest';
import { draw, fire } from '../testing/draw';
import { Calendar } from './calendar';

/**
 * `aria-pressed` narrows the search to the day cells, of which one is open to Tab.
 */
const getReachable = () => document.querySelector<HTMLElement>('[tabindex="0"][aria-pressed]');
const press = (key: string) => fire(document.activeElement ?? document.body, 'keydown', { key });
const getFocused = () => document.activeElement?.getAttribute('aria-label');

it('the arrows begin at the day that Tab reaches, turn the page, and stop where nothing can be chosen', () => {
  draw(<Calendar value={new Date(2026, 2, 18)} minDate={new Date(2026, 2, 29)} />);
  act(() => getReachable()?.focus());
  expect(getFocused()).toContain('29 марта');

  fire('[class*="navigation"]:last-child', 'click');
  act(() => getReachable()?.focus());
  press('ArrowLeft');
  expect(getFocused()).toContain('17 апреля');
  // From the 17th: 10, 3, then 27 March, which is before the minimum, so the last two presses move
  // nothing.
  for (let week = 0; week < 4; week += 1) press('ArrowUp');
  expect(getFocused()).toContain('3 апреля');
});
