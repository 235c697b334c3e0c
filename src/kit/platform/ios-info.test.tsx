/*
 * Feeds user agent strings to `readIosInfo` and compares the facts it reads from them. Touch is
 * taken from the document and not from the string, so the tests remove or add `ontouchend` there.
 */
import { afterEach, expect, it } from 'vitest';
import { readIosInfo } from './ios-info';

const iphone = (version: string) =>
  `Mozilla/5.0 (iPhone; CPU iPhone OS ${version} like Mac OS X) AppleWebKit/605`;
const MAC = 'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605';

// The page of the tests can be touched; most cases are about one that cannot.
Reflect.deleteProperty(Document.prototype, 'ontouchend');

// Takes back what the Mac test puts on the document, so that no other case sees a page with touch.
afterEach(() => {
  Reflect.deleteProperty(document, 'ontouchend');
});

// The expected values stand in the order iPad, iPadOS, major, minor, scroll-based viewport.
it.each([
  ['a named iPad', 'Mozilla/5.0 (iPad; CPU OS 12_2 like Mac OS X)', [true, false, 12, 2, true]],
  ['the exception of 11.2', iphone('11_2'), [false, false, 11, 2, false]],
  ['no exception for 11.3', iphone('11_3'), [false, false, 11, 3, true]],
  ['no minor version', iphone('11'), [false, false, 11, undefined, true]],
  ['a new one', iphone('13_0'), [false, false, 13, 0, false]],
  ['a Mac', MAC, [false, false, 0, 0, true]],
  ['Android', 'Mozilla/5.0 (Linux; Android 14) Mobile', [false, false, 0, 0, true]],
])('%s', (_name, agent, expected) => {
  const { isIPad, isIPadOS, iosMajor, iosMinor, isScrollBasedViewport } = readIosInfo(agent);
  expect([isIPad, isIPadOS, iosMajor, iosMinor, isScrollBasedViewport]).toEqual(expected);
});

it('takes a Mac that is touched for an iPad', () => {
  // The key alone counts, so null will do as its value.
  Object.assign(document, { ontouchend: null });
  expect(readIosInfo(MAC)).toMatchObject({
    isIPad: true,
    isIPadOS: true,
    isIOS: true,
    iosMajor: 13,
    iosMinor: 0,
  });
});
