/*
 * Checks where the placement functions put a 100 by 20 tooltip in a 400 by 300 viewport, first
 * beside a target and then on a page scrolled down by 1000.
 */
import { expect, it } from 'vitest';
import { type Layout, placeBeside, placeOnPage, toSides } from './placement';

/**
 * The gap is 4 above and below and 6 at the sides; the edge is 8 all round.
 */
const layout: Layout = {
  tooltip: { width: 100, height: 20 },
  viewport: { width: 400, height: 300 },
  scroll: { x: 0, y: 1000 },
  gap: toSides([4, 6]),
  edge: toSides(8),
};
const box = (left: number, top: number) => ({ left, top, right: left + 40, bottom: top + 30 });

// In the first row, x is (180 + 220 - 100) / 2 = 150 and y is 130 + 4 = 134. In the second, 330 is
// cut to 400 - 100 - 8 = 292.
it.each([
  ['centred below', 'bottom', box(180, 100), { x: 150, y: 134 }],
  ['pulled back from the right edge', 'bottom', box(360, 100), { x: 292, y: 134 }],
  ['above, without room below', 'bottom', box(0, 250), { x: 8, y: 226 }],
  ['above', 'top', box(180, 100), { x: 150, y: 76 }],
  ['below, where it would only just fit above', 'top', box(180, 50), { x: 150, y: 84 }],
  ['right, even past the edge', 'right', box(360, 100), { x: 406, y: 105 }],
  ['left', 'left', box(180, 100), { x: 74, y: 105 }],
])('%s', (_name, type, target, expected) => {
  expect(placeBeside(type, target, layout)).toEqual(expected);
});

it.each([
  ['stays inside its container', { x: 110, y: 110 }, { x: 50, y: 50 }, { x: 110, y: 1110 }],
  ['outside it, goes to the mouse', { x: 110, y: 140 }, { x: 50, y: 50 }, { x: 56, y: 1054 }],
  ['and to its other side in a corner', { x: 110, y: 140 }, { x: 390, y: 290 }, { x: 284, y: 1266 }],
])('on a scrolled page it %s', (_name, place, mouse, expected) => {
  expect(placeOnPage(place, box(100, 100), mouse, layout)).toEqual(expected);
});

// Even to the right it needs 8 + 6 + 100 + 8 = 122 of 90.
it('has no place in a viewport smaller than itself', () => {
  const tiny = { ...layout, viewport: { width: 90, height: 20 }, scroll: { x: 0, y: 0 } };
  expect(placeOnPage({ x: 8, y: 8 }, undefined, { x: 0, y: 0 }, tiny)).toBeUndefined();
});
