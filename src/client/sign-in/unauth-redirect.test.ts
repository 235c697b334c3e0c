/*
 * Checks where a visitor who is not signed in is sent, and under which statistic. The cases follow
 * the order of the choices in the code: messenger sign-in first, then the landing page, then the
 * account page.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

const flags = {
  'use-zuntal-web-auth': true,
  'all-hosts': { 'email-url': 'mail.test', 'landing-url-for-unauth': 'https://landing.test/' },
};
/**
 * Has a msgsid, without which the messenger hosts would not get their own sign-in, and a second
 * parameter to show that the query is carried over.
 */
const destination = 'https://clnd.test/week/?msgsid=1&x=2';

afterEach(() => {
  vi.unstubAllGlobals();
});

// The nolanding mark in the address skips the landing page. In the last case more than 5000
// characters exceed the limit, so just the origin of the account page is left.
it.each([
  [
    'the messenger on a phone',
    { source: 'rozir-touch', destination },
    'https://mail.test/api/v1/user/webauth/zuntal?msgsid=1&x=2&path=%2Fweek%2F&from=calendar-mobile',
    'zuntal_web_auth_tch_redirect',
  ],
  [
    'the messenger on a desk',
    { source: 'zuntal_desktop', destination },
    'https://mail.test/api/v1/user/webauth/zuntal?msgsid=1&x=2&path=%2Fweek%2F&from=calendar',
    'zuntal_web_auth_dsktp_redirect',
  ],
  ['a browser', { source: 'web', destination }, 'https://landing.test/', 'landing_redirect'],
  [
    'somebody who has seen the landing page',
    { destination: `${destination}&nolanding=1` },
    'https://account.test/login?page=x',
    'account_redirect',
  ],
  [
    'an address that is too long',
    {
      destination: `${destination}&nolanding=1`,
      accountUrl: `https://account.test/login?page=${'x'.repeat(5000)}`,
    },
    'https://account.test',
    'account_redirect',
  ],
])('sends %s to the right place', async (_name, visit, url, statistic) => {
  const { getUnauthRedirect } = await loadWithFlags(flags, () => import('./index'));
  expect(getUnauthRedirect({ accountUrl: 'https://account.test/login?page=x', ...visit })).toEqual([
    url,
    statistic,
  ]);
});
