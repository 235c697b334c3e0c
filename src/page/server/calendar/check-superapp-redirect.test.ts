/*
 * Checks, for an address and its cookies, whether a visit is redirected, left alone or given a
 * script.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

afterEach(() => void vi.unstubAllGlobals());

// The first row drops `drop` but keeps `a=1`. The cookie is also found behind another one. A
// result of `{}` also matches an undefined destination, because toEqual ignores undefined keys.
it.each([
  ['/day?a=1&drop=2', '', { destination: 'https://app.korvalo.example/calendar/day?a=1' }],
  ['/day?guard', '', {}],
  ['/day', 'a=1; no_superapp=1', {}],
  ['/day?no_superapp=1', '', { script: expect.stringContaining('no_superapp=1; path=/; max-age=86400') }],
])('a visit to %s with the cookies "%s"', async (path, cookie, expected) => {
  const flags = {
    'superapp-redirect-allowed': true,
    'superapp-redirect-block': true,
    'superapp-redirect-config': { queryGuards: ['guard'], ignoreQueries: ['drop'] },
  };
  const { checkSuperappRedirect } = await loadWithFlags(flags, () => import('./check-superapp-redirect'));
  expect(checkSuperappRedirect(`https://calendar.korvalo.example${path}`, cookie)).toEqual(expected);
});
