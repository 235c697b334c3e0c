/*
 * Checks the region and intranet clients on a fake page, from start-up to the requests they send.
 * The start helper loads the modules with the given flags, starts the bridge and fetches a token,
 * so that one is at hand before any request. A test must then call the client's init function
 * itself, which is what lets it look at calls made before that moment.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { jsonAnswer } from '@/foundation/request/testing/test-network';
import { type ClientPage, closePage, openPage } from '../testing/client-page';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

let page: ClientPage;

beforeEach(() => {
  page = openPage();
  page.onTokenAsked = (answer) => answer('SetOauthToken', 'token');
});

afterEach(closePage);

async function start(flags = {}) {
  return loadWithFlags(flags, async () => {
    const { MailCoreBridge } = await import('@/storage/bridge');
    MailCoreBridge.get().initializeApp();
    const { getOAuthApiService } = await import('../auth');
    // Fetched in advance, so the first request already carries a token and a later change of
    // onTokenAsked affects renewals alone.
    await getOAuthApiService().fetchToken();
    return import('./index');
  });
}

it('holds calls until start-up has made the client', async () => {
  const { initRegionApi, fetchRegionLookup, fetchRegionSuggest } = await start({
    'portal-url': 'https://portal.test/x',
  });
  page.network.answerWith(() => jsonAnswer({ data: { regions: [] } }));
  // Nothing is awaited here: these promises stay open until init is called, and awaiting them now
  // would hang the test.
  const answers = [fetchRegionLookup([1, 'b']), fetchRegionLookup([]), fetchRegionSuggest({ q: 'Мос' })];
  // The calls are held back, not sent to some default address.
  expect(page.network.sent).toHaveLength(0);
  initRegionApi();
  expect((await Promise.all(answers)).map(({ body }) => body)).toHaveLength(3);
  // The held calls go out in the order they were made. The ids are written straight into the
  // address, so [1, 'b'] becomes [1,b] and an empty list becomes [].
  expect(page.network.sent.map(({ url, params }) => [url, params])).toEqual([
    ['https://portal.test/x/RegionLookup?ids=[1,b]', {}],
    ['https://portal.test/x/RegionLookup?ids=[]', {}],
    ['https://portal.test/x/RegionSuggest', { q: 'Мос' }],
  ]);
});

it.each([
  ['oauth', 'Bearer token'],
  ['cookie', undefined],
])('opens the intranet by %s', async (type, authorization) => {
  const { initIntranetApi, fetchEventInfo } = await start({ 'intranet-api-auth-type': type });
  initIntranetApi();
  page.network.answerWith(() => jsonAnswer({ detail: 'unknown' }, 404));
  // This client rejects with the response itself, unlike the mail API service, which returns
  // failures as results.
  await expect(fetchEventInfo({ calendar_uid: 'U' })).rejects.toMatchObject({
    status: 404,
    body: { detail: 'unknown' },
  });
  const [request] = page.network.sent;
  expect(request).toMatchObject({ url: '/intranet/calendars/event/info/', params: { calendar_uid: 'U' } });
  // With cookies no Authorization header is set, though a token has been fetched.
  expect(request?.headers.get('Authorization')).toBe(authorization);
});

it('asks the intranet once more, with a new token, when the old one has ended', async () => {
  const { initIntranetApi, fetchEventInfo } = await start({ 'intranet-api-auth-type': 'oauth' });
  initIntranetApi();
  page.onTokenAsked = (answer) => answer('SetOauthToken', 'new');
  const readToken = () => page.network.sent.at(-1)?.headers.get('Authorization');
  // Accepts the new token alone, so the call succeeds just when the repeated request carries it.
  page.network.answerWith(() => jsonAnswer({ id: 1 }, readToken() === 'Bearer new' ? 200 : 401));
  expect(await fetchEventInfo({ calendar_uid: 'U' })).toMatchObject({ body: { id: 1 } });

  page.network.answerWith(() => jsonAnswer({}, 401));
  await expect(fetchEventInfo({ calendar_uid: 'U' })).rejects.toMatchObject({ status: 401 });
  // Two requests per call: the first call is refused with the old token and accepted with the new
  // one; the second is refused twice and then gives up, so a lasting 401 cannot loop.
  expect(page.network.sent).toHaveLength(4);
});
