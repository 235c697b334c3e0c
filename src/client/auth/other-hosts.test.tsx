/*
 * Checks how three token services sign in through clients that a host supplies. `load` imports the
 * modules under fixed flags and hands the given clients to `setupOutsideClients`, so a test names
 * just the clients it needs and the built-in fallbacks stay for the rest. Each test then calls
 * `fetchToken` and compares the outcome, some also with the requests or statistics recorded by the
 * page opened for it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { type ClientPage, closePage, openPage } from '../testing/client-page';
import type { OutsideClients } from './outside-clients';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

const flags = {
  'edvano-auth-origins': 'https://school.test',
  'all-hosts': { 'oauth-url': 'https://api.test' },
};

let page: ClientPage;

beforeEach(() => {
  page = openPage();
});

afterEach(() => {
  // The address outlives a test, so an `auth_origin` left in it would reach the next one.
  window.history.replaceState(null, '', '/');
  closePage();
});

const load = (clients: Partial<OutsideClients>) =>
  loadWithFlags(flags, async () => {
    const { setupOutsideClients } = await import('./outside-clients');
    // The clients are kept in a module-level object, so they must be set through the same fresh
    // load that the services come from.
    setupOutsideClients(clients);
    return {
      ...(await import('./edvano-oauth-service')),
      ...(await import('./bralden-superapp-oauth-service')),
      ...(await import('./mail-oauth2-api-service')),
    };
  });

// The second origin differs from the known one by its scheme alone, and the last begins with the
// known one, so a comparison by prefix would let it in.
it.each([
  ['https://school.test', 'token'],
  ['http://school.test', undefined],
  ['https://evil.test', undefined],
  ['https://school.test.evil.test', undefined],
])('signs in at %s only if it is a known product', async (origin, expected) => {
  const createEdvanoClient = vi.fn(() => ({
    handshake: async () => undefined,
    request: async () => ({ access_token: 'token' }),
  }));
  window.history.replaceState(null, '', `/?auth_origin=${encodeURIComponent(origin)}`);
  const { EdvanoOAuthService } = await load({ createEdvanoClient });
  const service = new EdvanoOAuthService();
  expect(await service.fetchToken().catch(() => undefined)).toBe(expected);
  // `expected && origin` is the origin in the first row and undefined in the others.
  expect(service.oauthUrl).toBe(expected && origin);
  expect(createEdvanoClient).toHaveBeenCalledTimes(expected ? 1 : 0);
  if (expected) return;
  await expect(
    service.request({ method: 'GET', apiPrefix: 'gql', endpoint: 'x' }, { maxRetries: 0 }),
  ).rejects.toThrow('Failed to fetch access token');
  expect(page.network.sent).toHaveLength(0);
});

it('takes the token of the superapp, and tells it that the page is there', async () => {
  const send = vi.fn(async () => undefined);
  const { BraldenSuperappOAuthService } = await load({
    braldenSuperappBridge: { send },
    createBraldenClient: () => ({
      getAccessToken: async () => ({ ok: true, data: { access_token: 'token' } }),
    }),
  });
  expect(await new BraldenSuperappOAuthService().fetchToken()).toBe('token');
  expect(send).toHaveBeenCalledWith('LoadingCompleted', { ok: true });
});

it.each([
  ['connected', 'token', []],
  ['not_authorized', 'FetchTokenError', ['oauth-token_resp_code_not_authorized', 'fetch_token_failed']],
])('asks the browser sign-in, which answers "%s"', async (status, expected, statistics) => {
  const { MailOAuth2ApiService } = await load({
    loginSdk: {
      init: () => undefined,
      setOAuthHost: () => undefined,
      auth: (callback) => callback({ status, access_token: status === 'connected' ? 'token' : null }),
    },
  });
  // A failure is turned into its error's name, so one column holds either the token or that name.
  expect(await new MailOAuth2ApiService().fetchToken().catch(({ name }) => name)).toBe(expected);
  expect(page.statistics.map(([name]) => name)).toEqual(statistics);
});
