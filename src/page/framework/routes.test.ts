/*
 * Checks how file names become patterns, how the table is ordered and which route an address
 * finds. `createRoutes` builds the tables from bare file names and `findRoute` searches them, so
 * the two are tested together.
 */
import { describe, expect, it } from 'vitest';
import { createRoutes, findRoute, type PageMap } from './routes';

function getRoutes(...files: string[]) {
  const pages: PageMap = Object.fromEntries(files.map((file) => [file, {}]));
  return createRoutes(pages);
}

describe('route table', () => {
  const routes = getRoutes('./index.tsx', './shared/[token].tsx', './[...path].tsx', './help/index.ts');

  it('reads patterns and priorities from the files', () => {
    // Given out of order, they come back by rising priority. `/shared/[token]/` starts with 4,
    // then has 4 * 16 + 8 = 72, then 72 * 16 = 1152.
    expect(routes.map(({ pattern, priority }) => [pattern, priority])).toEqual([
      ['/', 0],
      ['/[...path]/', 32],
      ['/help/', 128],
      ['/shared/[token]/', 1152],
    ]);
  });

  // A query is cut off, but a fragment stays in the path, so `/#/agenda/...` goes to the rest
  // route and not to `/`.
  it.each([
    ['/', '/', {}],
    ['', '/', {}],
    ['https://calendar.example', '/', {}],
    ['https://calendar.example?theme=dark', '/', {}],
    ['http://localhost:8080/#/agenda/1798261115026', '/[...path]/', {}],
    ['/week/2024/1/1', '/[...path]/', {}],
    ['https://calendar.example/Shared/abc?x=1', '/shared/[token]/', { token: 'abc' }],
    ['//help//', '/help/', {}],
  ])('finds the page of "%s"', (url, pattern, params) => {
    const match = findRoute(routes, url);
    expect(match?.route.pattern).toBe(pattern);
    expect(match?.params).toEqual(params);
  });

  it('prefers the route whose later segment is exact', () => {
    // Both match; `/[a]/x/` weighs 2112 and `/x/[a]/` only 1152.
    expect(findRoute(getRoutes('./x/[a].tsx', './[a]/x.tsx'), '/x/x')?.route.pattern).toBe('/[a]/x/');
  });

  it('finds nothing for a path of no page', () => {
    expect(findRoute(getRoutes('./index.tsx'), '/week/')).toBeNull();
  });
});
