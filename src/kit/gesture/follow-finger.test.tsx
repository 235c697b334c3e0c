/*
 * Plays a whole touch against followSideways and checks that onEnd comes exactly once, with the
 * right travel and the right word on whether the finger was lifted. The cases share their
 * beginning and their last two events; what happens in between decides which of those still count.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { followSideways } from './follow-finger';

afterEach(() => vi.unstubAllGlobals());

type Place = [x: number, y: number];

/**
 * Defines the fields on the event itself, where they hide the read-only ones of its prototype. So
 * a case can also set the time: 0 lies before the start and marks a move as late.
 */
function touch(type: string, [clientX, clientY]: Place, timeStamp = performance.now()): TouchEvent {
  const point = { identifier: 0, clientX, clientY };
  const fields = { touches: [point], changedTouches: [point], timeStamp };
  const event = new TouchEvent(type, { bubbles: true });
  for (const [name, value] of Object.entries(fields)) Object.defineProperty(event, name, { value });
  return event;
}

const turnScreen = () => {
  // A resize event alone would end nothing, as followFinger compares the width with that at the
  // start.
  vi.stubGlobal('innerWidth', window.innerWidth + 400);
  window.dispatchEvent(new Event('resize'));
};

/** The finger has come 60 px to the left by then, and goes on to 90. */
it.each<[string, (day: HTMLElement, view: HTMLElement) => void, Place, boolean]>([
  ['is lifted', () => {}, [-90, 0], true],
  ['is on a day that is drawn anew', (day) => day.remove(), [-90, 0], true],
  [
    'hears late of the finger before it',
    (day) => day.dispatchEvent(touch('touchmove', [300, 900], 0)),
    [-90, 0],
    true,
  ],
  ['is taken away', (day) => day.dispatchEvent(touch('touchcancel', [240, 100])), [-60, 0], false],
  [
    'is joined by a second one',
    () => document.body.dispatchEvent(touch('touchstart', [9, 9])),
    [-60, 0],
    false,
  ],
  ['sees the screen turn', turnScreen, [-60, 0], false],
  ['loses the view', (_day, view) => view.remove(), [-90, 0], false],
  ['goes on to scroll', (day) => day.dispatchEvent(touch('touchmove', [230, 190])), [-70, 90], false],
])('a finger that %s ends once', (_name, happen, [x, y], isLifted) => {
  const [view, day] = [document.createElement('div'), document.createElement('button')];
  view.append(day);
  document.body.append(view);
  const onEnd = vi.fn();
  view.addEventListener('touchstart', (event) => followSideways(event, { onEnd }));

  day.dispatchEvent(touch('touchstart', [300, 100]));
  // Going 60 px sideways passes the 10 px threshold and starts the following; without that, onEnd
  // would not be called at all.
  day.dispatchEvent(touch('touchmove', [240, 100]));
  happen(day, view);
  day.dispatchEvent(touch('touchmove', [210, 100]));
  day.dispatchEvent(touch('touchend', [210, 100]));
  // The time differs from run to run and is left out. The outer list holds one call, so a second
  // end would fail here.
  expect(onEnd.mock.calls).toEqual([[expect.objectContaining({ x, y }), isLifted]]);
});
