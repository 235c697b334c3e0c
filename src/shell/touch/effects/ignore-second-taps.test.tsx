/*
 * Clicks at chosen times and heights show which ones ignoreSecondTaps lets through to the body.
 */
import { expect, it, vi } from 'vitest';
import { ignoreSecondTaps } from './ignore-second-taps';

it('a second tap presses what the first has, and nothing that came under the finger since', () => {
  document.body.innerHTML =
    '<button><b>+</b><i>1</i></button><p>…</p><label>Да<input type="checkbox"></label>';
  ignoreSecondTaps();
  const onClick = vi.fn();
  document.body.addEventListener('click', onClick);
  const isHeard = (selector: string, time: number, clientY = 800, detail = 1) => {
    onClick.mockClear();
    const event = new MouseEvent('click', { bubbles: true, clientY, detail });
    // The browser sets timeStamp itself, so the chosen time has to be defined over it.
    Object.defineProperty(event, 'timeStamp', { value: time });
    document.querySelector(selector)?.dispatchEvent(event);
    return onClick.mock.calls.length > 0;
  };

  expect([isHeard('b', 1000), isHeard('i', 1200)]).toEqual([true, true]);
  // After the tap at 1200, one 200 ms later and 5 px away is stopped. With detail 0, or 100 px
  // away, it passes.
  expect([isHeard('p', 1400, 805), isHeard('p', 1400, 805, 0), isHeard('p', 1400, 700)]).toEqual([
    false,
    true,
    true,
  ]);
  // 400 ms after the last tap let through, it is a tap of its own.
  expect(isHeard('b', 1800, 705)).toBe(true);
  expect([isHeard('label', 3000), isHeard('input', 3001)]).toEqual([true, true]);
});
