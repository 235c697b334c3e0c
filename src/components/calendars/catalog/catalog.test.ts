/*
 * Tests the catalogue's pure functions: building the tree, finding a node by its path, and keeping
 * account of ticks. The helper build makes one calendar for each path and uses the path as its
 * uid, so an expected uid also tells where the calendar must lie.
 */
import { describe, expect, it } from 'vitest';
import { buildCatalogTree } from './build-catalog-tree';
import { type CatalogNode, findCatalogNode, joinCatalogPath } from './catalog-node';
import { getTickedUids, NO_TICKS, setTick } from './pending-ticks';

const build = (...paths: string[]) =>
  buildCatalogTree(
    paths.map((catalogPath) => ({ uid: catalogPath, title: catalogPath, color: '', catalogPath })),
  );

const find = (root: CatalogNode, path: string) => findCatalogNode(root, path.split('|'));
/**
 * Gives undefined, not an empty list, for a node where no calendar's path ends.
 */
const uidsAt = (root: CatalogNode, path: string) => find(root, path).data?.calendars?.map(({ uid }) => uid);

describe('the tree', () => {
  // A top-level name and a single letter at the end are chapters. "Шахматы" has no picture of its
  // own and gets the star, while "Клубы" lies too deep for any.
  it.each([
    ['Спорт', 'CHAPTER', undefined],
    ['Спорт|Футбол', 'FOLDER', 'soccer_ball.png'],
    ['Спорт|Футбол|Клубы', 'FOLDER', undefined],
    ['Спорт|Шахматы', 'FOLDER', 'star.png'],
    ['Имена|А', 'CHAPTER', undefined],
  ])('%s is a %s', (path, type, icon) => {
    const node = find(build('Спорт|Футбол|Клубы', 'Спорт|Шахматы', 'Имена|А'), path);
    expect([node.type, node.data?.iconUrl?.split('/').pop()]).toEqual([type, icon]);
  });

  // The inner array is the single argument of a case. Both orders are tried, since "bb" may be
  // created as the end of a path or on the way to "cc".
  it.each([[['a|bb|cc', 'a|bb']], [['a|bb', 'a|bb|cc']]])('lists every calendar of %j', (paths) => {
    const root = build(...paths);
    expect([uidsAt(root, 'a'), uidsAt(root, 'a|bb'), uidsAt(root, 'a|bb|cc')]).toEqual([
      undefined,
      ['a|bb'],
      ['a|bb|cc'],
    ]);
  });

  it('takes any name, and puts numbers first', () => {
    // Object.keys puts integer-like names first and the others in order of insertion. "__proto__"
    // is an ordinary key only because children has no prototype.
    const root = build('a|constructor', 'a|__proto__', 'a|2027');
    expect(Object.keys(find(root, 'a').children)).toEqual(['2027', 'constructor', '__proto__']);
    expect(uidsAt(root, 'a|__proto__')).toEqual(['a|__proto__']);
    expect(find(root, 'a|constructor').data?.iconUrl).toMatch(/star\.png$/);
  });

  // The second path breaks off at "a", which is a chapter, so the search climbs on to the root,
  // whose path joins to an empty string.
  it.each([
    ['a|bb|gone|deeper', 'a|bb'],
    ['a|gone', ''],
  ])('a broken path %s leads to "%s"', (path, expected) => {
    expect(joinCatalogPath(find(build('a|bb|cc'), path).path)).toBe(expected);
  });
});

// Starting from ['had'], unticking "had" or ticking "new" leaves one pending change. Repeating the
// tick adds nothing, and the opposite one removes it.
it.each([
  ['had', false, []],
  ['new', true, ['had', 'new']],
])('a tick of "%s" that is taken back leaves nothing to save', (uid, isTicked, shown) => {
  const changed = setTick(NO_TICKS, ['had'], uid, isTicked);
  expect(getTickedUids(changed, ['had'])).toEqual(shown);
  expect(setTick(changed, ['had'], uid, isTicked)).toEqual(changed);
  expect(setTick(changed, ['had'], uid, !isTicked)).toEqual(NO_TICKS);
});
