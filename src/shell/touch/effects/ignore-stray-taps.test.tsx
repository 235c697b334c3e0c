import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { ignoreStrayTaps } from './ignore-stray-taps';

const onClick = vi.fn();
let now = 0;
/** Frames that a busy phone has yet to draw; one that is not draws at once. */
let frames: (() => void)[] | undefined;
const find = (selector: string) => document.querySelector(selector);

function send(type: string, selector: string, time: number, clientY = 800, detail = 1): void {
  now = time;
  const event = new MouseEvent(type, { bubbles: true, clientY, detail });
  Object.defineProperty(event, 'timeStamp', { value: time });
  find(selector)?.dispatchEvent(event);
}

function isHeard(selector: string, time: number, clientY?: number, detail = 1): boolean {
  onClick.mockClear();
  if (detail > 0) send('mousedown', selector, time, clientY);
  send('click', selector, time, clientY, detail);
  return onClick.mock.calls.length > 0;
}

beforeAll(() => {
  ignoreStrayTaps();
  document.body.addEventListener('click', onClick);
});

beforeEach(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => (frames ? frames.push(draw) : draw()));
  document.body.innerHTML =
    '<button><b>+</b><i>1</i></button><li><p>…</p></li><label>Да<input type="checkbox"></label>';
});

it('a second tap presses what the first has, and nothing that came under the finger since', () => {
  expect([isHeard('b', 1000), isHeard('i', 1200)]).toEqual([true, true]);
  expect([isHeard('p', 1400, 805), isHeard('p', 1400, 805, 0), isHeard('p', 1400, 700)]).toEqual([
    false,
    true,
    true,
  ]);
  expect(isHeard('b', 1800, 705)).toBe(true);
  expect([isHeard('label', 3000), isHeard('input', 3001)]).toEqual([true, true]);
});

it('nor does one whose finger came down before a slow phone had shown what the first has done', () => {
  frames = [];
  expect([isHeard('b', 4000), isHeard('p', 4400)]).toEqual([true, false]);
  send('pointerdown', 'p', 4450);
  now = 4500;
  for (const draw of frames) draw();
  frames = undefined;
  expect(isHeard('p', 4900)).toBe(false);
  send('pointerdown', 'p', 4900);
  expect(isHeard('p', 4900)).toBe(true);
});

it.each([
  ['a list has moved under the finger', 5000, 'p', 'p', 'p', 0],
  ['the finger has rolled over an edge', 6000, 'i', 'p', 'p', 1],
  ['the focus has opened something', 7000, 'b', 'b', 'p', 1],
])('a click when %s', (_case, time, nowAtPlace, press, click, heard) => {
  onClick.mockClear();
  document.elementFromPoint = () => find(nowAtPlace);
  send('pointerdown', 'b', time);
  send('mousedown', press, time);
  send('click', click, time);
  expect(onClick).toHaveBeenCalledTimes(heard);
});
