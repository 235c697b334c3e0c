/*
 * Sends a described REST call through the real GraphQL client and a fake network, and checks the
 * request that comes out and the data that comes back. One call description is used three times:
 * with a selection, without one, and against a refusal.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { closePage, openPage } from '@/client/testing/client-page';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { jsonAnswer } from '@/foundation/request/testing/test-network';
// Compiled before the test's time runs: it loads the modules afresh.
import './rest-mutation-client';

const flags = { 'cloud-url': 'https://cloud.test/api', 'network-status-provider': 'navigator' };

afterEach(closePage);

it('makes a REST request of a described call, and rejects when that fails', async () => {
  const page = openPage();
  page.onTokenAsked = (answer) => answer('SetOauthToken', 'token');
  vi.stubGlobal('CURRENT_USER', { email: 'anna@example.org' });
  const { RestMutationClient } = await loadWithFlags(flags, async () => {
    // The bridge has to be running before the client is loaded and used, as the token comes
    // through it.
    (await import('@/storage/bridge')).MailCoreBridge.get().initializeApp();
    return import('./rest-mutation-client');
  });
  // The name is a lone quote on purpose: input travels as a variable, so it is escaped as JSON in
  // the body and cannot break the mutation's text.
  const call = {
    mutationName: 'createFolder',
    endpoint: 'cloud',
    method: 'POST',
    pathname: '/folder',
    input: { name: '"' },
  };

  page.network.answerWith(() => jsonAnswer({ id: 7, size: 0 }));
  expect((await RestMutationClient.get().mutate({ ...call, responseSchema: 'id' })).data).toMatchObject({
    id: 7,
  });
  expect(page.network.sent).toMatchObject([
    { method: 'post', url: 'https://cloud.test/api/folder', data: '{"name":"\\""}' },
  ]);
  // Without a responseSchema the mutation selects a placeholder field that the answer lacks, and
  // the call must still resolve.
  await expect(RestMutationClient.get().mutate(call)).resolves.toBeDefined();

  // A status of 409 must reach the caller as a rejection, not as a result with errors inside.
  page.network.answerWith(() => jsonAnswer({}, 409));
  await expect(RestMutationClient.get().mutate(call)).rejects.toBeDefined();
});
