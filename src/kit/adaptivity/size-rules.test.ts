/*
 * Checks how screen measures become width and height levels, and how those levels decide the
 * compact sizes and whether the device is a desktop. The levels are read through the kit's actual
 * query texts, evaluated by a small interpreter for a given width and height, so a wrong bound
 * shows up as a wrong level.
 */
import { describe, expect, it } from 'vitest';
import { MEDIA_QUERIES } from './breakpoints';
import { createMediaQueryLists, neverMatchingQuery } from './media-query-lists';
import {
  decideIsDesktop,
  decideSizeX,
  decideSizeY,
  ViewHeight,
  ViewWidth,
  viewHeightFromQueries,
  viewWidthFromQueries,
} from './size-rules';

/** Understands the queries of the kit, so that their texts are tested along with the levels. */
function evaluateAt(width: number, height: number) {
  return (query: string): MediaQueryList => {
    const holds = query.split(' and ').every((part) => {
      // '(max-width: 1279.9px)' yields max, width and 1279.9. A part of another form yields
      // undefined, compares with NaN and so does not hold.
      const [, bound, side, size] = /\((min|max)-(width|height): ([\d.]+)px\)/.exec(part) ?? [];
      const actual = side === 'width' ? width : height;
      return bound === 'min' ? actual >= Number(size) : actual <= Number(size);
    });
    return { ...neverMatchingQuery(query), matches: holds };
  };
}

// A width of 1279.95 lies between 1279.9 and 1280, so no range takes it and it drops to the lowest
// level. Heights of 414 and 415, or 719 and 720, stand on either side of a bound.
it.each([
  [1280, 720, ViewWidth.DESKTOP, ViewHeight.MEDIUM],
  [1279.95, 719, ViewWidth.BELOW_MOBILE, ViewHeight.MOBILE_LANDSCAPE],
  [1279.9, 414, ViewWidth.TABLET, ViewHeight.SHORT],
  [1023, 415, ViewWidth.SMALL_TABLET, ViewHeight.MOBILE_LANDSCAPE],
  [412, 915, ViewWidth.MOBILE, ViewHeight.MEDIUM],
  [300, 600, ViewWidth.BELOW_MOBILE, ViewHeight.MOBILE_LANDSCAPE],
])('a view of %d × %d', (width, height, viewWidth, viewHeight) => {
  const lists = createMediaQueryLists(evaluateAt(width, height));
  expect([viewWidthFromQueries(lists), viewHeightFromQueries(lists)]).toEqual([viewWidth, viewHeight]);
});

it('writes the bounds as style sheets do', () => {
  expect(MEDIA_QUERIES.TABLET).toBe('(min-width: 1024px) and (max-width: 1279.9px)');
  expect(MEDIA_QUERIES.MOBILE).toBe('(min-width: 320px) and (max-width: 767.9px)');
});

it('narrow screens are compact across, wide ones with a pointer and very low ones downwards', () => {
  expect([ViewWidth.MOBILE, ViewWidth.SMALL_TABLET].map(decideSizeX)).toEqual(['compact', 'regular']);
  expect(decideSizeY(ViewWidth.SMALL_TABLET, ViewHeight.MEDIUM, true)).toBe('compact');
  expect(decideSizeY(ViewWidth.SMALL_TABLET, ViewHeight.MEDIUM, false)).toBe('regular');
  // A very low view is compact even with no known width and no pointer.
  expect(decideSizeY(undefined, ViewHeight.SHORT, false)).toBe('compact');
});

describe('a desktop', () => {
  // Null means undecided: a tablet width with unknown height and pointer could go either way,
  // while a low one without a pointer is a clear no.
  it.each([
    [undefined, ViewHeight.MEDIUM, true, 'android', null],
    [undefined, ViewHeight.MEDIUM, true, 'tesmarcom', true],
    [ViewWidth.TABLET, undefined, undefined, 'android', null],
    [ViewWidth.TABLET, ViewHeight.SHORT, false, 'android', false],
    [ViewWidth.SMALL_TABLET, undefined, true, 'android', true],
    [ViewWidth.MOBILE, ViewHeight.MEDIUM, true, 'android', false],
  ] as const)(
    'width %s, height %s, pointer %s on %s: %s',
    (width, height, hasPointer, platform, expected) => {
      // A strict comparison, as null and false are different answers.
      expect(decideIsDesktop(width, height, hasPointer, platform)).toBe(expected);
    },
  );
});
