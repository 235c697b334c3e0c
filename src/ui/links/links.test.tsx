/*
 * Checks which addresses `openLink` opens, how the composer's link is encoded, and which origins
 * the parent transport listens to. Browser calls are replaced by spies, so no window opens.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { buildComposeMailLink, openLink } from './index';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it.each([
  ['https://example.com/', undefined, 'opened'],
  ['javascript:alert(1)', undefined, 'unsafe'],
  ['/relative', undefined, 'unsafe'],
  ['tel:123', { checkProtocol: false }, 'opened'],
])('%s', (url, options, outcome) => {
  // Stops a real window from opening and records the arguments.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  expect(openLink(url, options)).toBe(outcome);
  // Only address and target are compared; further arguments to `window.open` are left free. An
  // unsafe address must cause no call at all.
  expect(open.mock.calls.map((call) => call.slice(0, 2))).toEqual(
    outcome === 'opened' ? [[url, '_blank']] : [],
  );
});

it('opens an address that was written without its scheme', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  expect(openLink('www.example.com/room')).toBe('opened');
  expect(open.mock.calls[0]?.[0]).toBe('https://www.example.com/room');
});

// The `&` of the subject becomes `%26`, or it would start another parameter.
it('writes recipients and subject into the link of the composer', () => {
  expect(buildComposeMailLink(['a@x.ru', 'b@x.ru'], 'a&b')).toBe(
    'https://mail.korvalo.example/compose/?to=a%40x.ru%2Cb%40x.ru&subject=a%26b',
  );
});

it.each([
  ['the parent that the pattern names', '^https://parent\\.example$', 1],
  ['nobody under an empty pattern', '', 0],
])('hears %s, even after a listener that throws', async (_who, pattern, count) => {
  // Makes the page look framed; outside a frame `subscribe` registers nothing.
  vi.stubGlobal('top', {});
  const flags = { 'is-embedded': true, 'allowed-parent-domains-regex': pattern };
  const transport = (await loadWithFlags(flags, () => import('./pm-transport'))).getPMTransport();
  const listener = vi.fn();
  // Subscribed first, so it also runs first, and its error must not keep the message from the next
  // listener.
  transport?.subscribe(() => {
    throw new Error('broken');
  });
  transport?.subscribe(listener);
  // The second origin only begins like the permitted one; the closing `$` of the pattern rejects
  // it, so the count is 1 and not 2.
  for (const origin of ['https://parent.example', 'https://parent.example.evil.example']) {
    window.dispatchEvent(new MessageEvent('message', { origin, data: { handler: 'updateEvents', data: 1 } }));
  }
  expect(listener.mock.calls).toEqual(Array(count).fill([{ type: 'updateEvents', payload: 1 }]));
});
