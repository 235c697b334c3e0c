/*
 * Drives the mail API service against a fake page and network, so that its requests and results
 * are checked without a server. The hook before a test opens a page whose token provider hands out
 * numbered tokens, and start loads the modules with test flags. A test then sets the network's
 * answer, calls the service, and compares the result or the recorded requests.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { jsonAnswer } from '@/foundation/request/testing/test-network';
import { type ClientPage, closePage, loseAnswer, openPage } from '../testing/client-page';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

let page: ClientPage;
let token = 0;

beforeEach(() => {
  page = openPage();
  token = 0;
  page.onTokenAsked = (answer) => {
    // Counting makes renewals visible: the first token asked for is token-1, the next token-2, so
    // a test can tell which one a request carried.
    token += 1;
    answer('SetOauthToken', `token-${token}`);
  };
});

afterEach(closePage);

function start() {
  return loadWithFlags(
    { 'all-hosts': { 'oauth-url': 'https://api.test' } },
    async () => {
      const { MailCoreBridge } = await import('@/storage/bridge');
      // The bridge is started before the service is used, since tokens come through it.
      MailCoreBridge.get().initializeApp();
      const { MailApiService } = await import('./index');
      return { api: MailApiService.get(), MailApiService };
    },
    { appConfig: { userEmail: 'a@b.ru' } },
  );
}

/** What a request carried, whether in its body or in its query. */
const readSent = () =>
  page.network.sent.map(({ url, data, params }) => ({
    url,
    fields: Object.fromEntries(new URLSearchParams(typeof data === 'string' ? data : params)),
  }));

it('takes a new token when the one at hand is refused, and asks again', async () => {
  const { api } = await start();
  page.network.answerWith(() => {
    // Looks at the latest recorded request, so the answer depends on the token that this very
    // attempt carried.
    const { access_token: sent } = readSent().at(-1)?.fields ?? {};
    return jsonAnswer(
      sent === 'token-2' ? { status: 200, body: { emails: ['x@y.ru'] } } : { status: 403, body: 'token' },
    );
  });
  expect(await api.checkHasExternalEmails({ emails: ['x@y.ru', 'a@b.ru'] })).toMatchObject({ data: true });
  // Three requests for one call: the first goes without a token and is refused, token-1 is refused
  // too, and token-2 gets the answer.
  expect(readSent().map(({ fields }) => fields.access_token)).toEqual([undefined, 'token-1', 'token-2']);
  expect(readSent()[0]).toMatchObject({
    url: 'https://api.test/api/v1/users/not_exists',
    fields: { emails: '["x@y.ru","a@b.ru"]' },
  });
});

it('asks for the address of a file', async () => {
  const { api } = await start();
  page.network.answerWith(() => jsonAnswer({ status: 200, body: 'https://files.test/1' }));
  expect(await api.getAttachDownloadUrl({ path: '16/0;1', type: 'attach' })).toMatchObject({
    ok: true,
    data: { downloadUrl: 'https://files.test/1' },
  });
  // The id has to be encoded: in 16/0;1 the slash becomes %2F and the semicolon %3B, so neither
  // can be taken for part of the address.
  expect(page.network.sent[0]?.url).toBe(
    'https://api.test/api/v1/messages/attaches/get?id=16%2F0%3B1&type=attach&email=a%40b.ru&no_redirect=true',
  );
});

it.each([
  ['a time', { status: 200, body: { time: 5 } }, { ok: true, data: { time: 5 } }],
  ['no visit', { status: 404, body: 'usage not found' }, { ok: true, data: { time: 0 } }],
  ['nonsense', { status: 200, body: 'soon' }, { ok: false, error: { kind: 'MAILAPI/RESPONSE_PARSE' } }],
  ['a failure', { status: 500, body: 'oops' }, { ok: false, error: { kind: 'MAILAPI/RPC_ERROR' } }],
])('reads %s as the previous visit', async (_name, answer, expected) => {
  const { api } = await start();
  // The 404 with this exact body counts as an answer of 0, while the 500 stays an error.
  page.network.answerWith(() => jsonAnswer(answer));
  expect(await api.getPreviousSession()).toMatchObject(expected);
});

it('gives failures as results, with what the server said', async () => {
  const { api, MailApiService } = await start();
  page.network.answerWith(() => jsonAnswer({ status: 507, body: 'full' }));
  const { error } = await api.completeGamificationPromoTask({ taskId: 7 });
  // The error is wrapped once more to show that the search goes through the chain of causes.
  expect(MailApiService.findErrorResponse(new Error('outer', { cause: error }))).toMatchObject({
    status: 507,
    body: 'full',
  });
  page.network.answerWith(loseAnswer);
  expect(await api.editUserTheme({ theme: 'dark' })).toMatchObject({ ok: false });
  // The same lost answer that fails the theme call gives a plain false here, because this method
  // drops the failure.
  expect(await api.checkHasExternalEmails({ emails: ['x@y.ru'] })).toMatchObject({ ok: true, data: false });
});

it("takes somebody else's page with a status of success for a failure", async () => {
  const { api } = await start();
  page.network.answerWith(() => ({ data: '<html><body>Wi-Fi</body></html>' }));
  expect(await api.completeGamificationPromoTask({ taskId: 1 })).toMatchObject({ ok: false });
});
