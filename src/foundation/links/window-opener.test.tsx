/*
 * Runs the opener against replaced browser calls and compares which means was used, with what
 * address and target. `watch` starts a fresh record for a case, and the opener under test then
 * writes to it through `window.open`, an anchor's click or the bridge. The last test gives the
 * bridge directly and watches the log instead.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { pageConsole } from '@/foundation/page';
import { createWindowOpener, type WindowOpenFeatures } from './window-opener';

afterEach(() => {
  vi.unstubAllGlobals();
});

/** Records by which of its means the opener opened the link. */
function watch() {
  const opened: unknown[] = [];
  const other = { focus: vi.fn(), opener: window };
  // Two strategies end in `window.open`; only "window" passes a feature list, so its presence
  // tells them apart.
  vi.spyOn(window, 'open').mockImplementation((url, target, features) => {
    opened.push([features ? 'window' : 'window-focus', url, target]);
    return other as unknown as Window;
  });
  // An arrow function would not receive the clicked anchor as `this`.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    opened.push(['element-click', this.href, this.target, this.rel]);
  });
  const webviewBridge = (url: string, target: string) => opened.push(['bridge', url, target]);
  return { opened, other, webviewBridge };
}

const ADDRESS = 'http://localhost:3000/a';

it.each([
  ['element-click', [['element-click', ADDRESS, '_blank', 'noopener noreferrer']]],
  ['zuntal-bridge', [['bridge', ADDRESS, '_blank']]],
  ['window', [['window', ADDRESS, '_blank']]],
  ['window-focus', [['window-focus', ADDRESS, '_blank']]],
  ['else', []],
])('opens an absolute address by the strategy "%s"', (strategy, expected) => {
  const { opened, webviewBridge } = watch();
  const { windowOpen } = createWindowOpener({
    settings: () => ({ strategy, targetSelfAsLocationReassign: true }),
    webviewBridge,
    // The formatter turns "a" into "/a", which the opener then resolves against the page's origin,
    // giving ADDRESS.
    format: (url, target) => ({ url: `/${url}`, target }),
  });
  windowOpen('a');
  expect(opened).toEqual(expected);
});

it('leaves a window that it opened no way back', () => {
  const { other } = watch();
  createWindowOpener({ settings: { strategy: 'window-focus' } }).windowOpen('/a');
  expect(other).toMatchObject({ focus: expect.any(Function), opener: null });
});

it.each([
  [{ IS_IOS: true, IS_TESMAR_MINI_APP: true }, 'element-click'],
  [{ IS_IOS: true, IS_WEBVIEW: true }, 'bridge'],
  [{ IS_CHROME: true }, 'window'],
  [{}, 'window-focus'],
])('finds the strategy for %o', (flags, expected) => {
  const { opened, webviewBridge } = watch();
  const none: WindowOpenFeatures = {
    IS_IOS: false,
    IS_TESMAR_MINI_APP: false,
    IS_WEBVIEW: false,
    IS_CHROME: false,
  };
  createWindowOpener({ features: { ...none, ...flags }, webviewBridge }).windowOpen('/a');
  // Records differ in length, as an anchor click also notes its `rel`, so only the means and the
  // address are compared.
  expect(opened).toEqual([expect.arrayContaining([expected, ADDRESS])]);
});

it('survives a bridge that fails or is missing', async () => {
  const error = vi.spyOn(pageConsole, 'error').mockReturnValue();
  const send = vi.fn().mockRejectedValue('no answer');
  createWindowOpener({ settings: { strategy: 'zuntal-bridge' }, webviewBridge: { send } }).windowOpen(
    '/a',
    '_top',
  );
  expect(send).toHaveBeenCalledWith('OpenLink', { url: ADDRESS, target: '_top' });
  // `windowOpen` does not wait for the bridge, so the rejection reaches the log only later.
  await vi.waitFor(() => expect(error).toHaveBeenCalledWith('ZuntalBridge windowOpen error:', 'no answer'));

  createWindowOpener({ settings: { strategy: 'zuntal-bridge' } }).windowOpen('/a');
  // No waiting here: the missing bridge throws before the first `await`, so the error is logged
  // within the call.
  expect(error).toHaveBeenLastCalledWith('ZuntalBridge windowOpen error:', expect.any(Error));
});
