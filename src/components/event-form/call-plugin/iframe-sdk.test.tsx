/*
 * Checks that a message is answered only when its window, its origin and the configured address
 * all agree.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { sleep } from '@/foundation/async';

const PLUGIN = 'https://calls.example';

afterEach(() => void vi.unstubAllGlobals());

it.each([
  ['answers the plug-in', `${PLUGIN}/plugin`, PLUGIN, true, [[{ id: 1, value: 'dark' }, PLUGIN]]],
  ['ignores another origin', `${PLUGIN}/plugin`, 'https://evil.example', true, []],
  ['ignores another window', `${PLUGIN}/plugin`, PLUGIN, false, []],
  ['ignores everybody without an address', '', 'null', true, []],
])('%s', async (_case, address, origin, isFromFrame, answers) => {
  // The module is imported anew for each case, after the flag is set, because the address is a
  // constant of the configuration.
  const { iframeSdk, connectIframe } = await loadWithFlags(
    { 'trueconf-plugin-url': address },
    () => import('./iframe-sdk'),
  );
  const frame = document.body.appendChild(document.createElement('iframe'));
  const posted = vi.spyOn(frame.contentWindow!, 'postMessage');
  iframeSdk.handlers.getTheme.set(() => ({ value: 'dark' }));
  connectIframe(frame);

  const source = isFromFrame ? frame.contentWindow : window;
  window.dispatchEvent(new MessageEvent('message', { source, origin, data: { id: 1, method: 'getTheme' } }));
  // The answer is posted after a promise settles, so the test has to yield before it looks at the
  // calls.
  await sleep(0);
  // Removes the window listener, which would otherwise hear the next case.
  connectIframe(null);
  expect(posted.mock.calls).toEqual(answers);
});
