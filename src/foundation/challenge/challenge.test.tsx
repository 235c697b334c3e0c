/*
 * Takes the challenge from a 429 answer to the repeated request, first through the handler alone
 * and then through axios, `fetch` and a plain request. The tests play the challenge page
 * themselves: they wait for its frame, then dispatch a window message with the page's origin.
 * Solutions are kept in `localStorage`, which the tests share, so it is emptied before each one.
 */
import axios, { type InternalAxiosRequestConfig } from 'axios';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createTestNetwork } from '../request/testing/test-network';
import {
  challenge429Storage,
  createChallenge429Fetch,
  createChallenge429XhrHook,
  handleChallenge429,
  installHttpClientChallenge429,
} from './index';

const HOST = 'api.test';
/**
 * The address carries no scheme, yet the messages that count come from the https origin of this
 * host.
 */
const BODY = { error: { error_code: 1, error_msg: 'robot?', challenge_url: `${HOST}/solve` } };
const HEADERS = { 'x-challenge': 'required' };

const frames = () => document.querySelectorAll('dialog iframe');

/** The challenge page speaks; several requests may wait for it. */
function post(data: unknown, origin = `https://${HOST}`): void {
  window.dispatchEvent(new MessageEvent('message', { data, origin }));
}

/**
 * The frame appears only after the handler has awaited the answer's body, so a message posted at
 * once would find nobody listening. Exactly one frame must be open, which also shows that earlier
 * ones are gone.
 */
async function solveNext(data: unknown = { solution429: 'S', success: true }): Promise<void> {
  await vi.waitFor(() => expect(frames()).toHaveLength(1));
  post(data);
}

beforeEach(() => {
  // A solution left by an earlier test would go out with the first request, and no challenge would
  // follow.
  localStorage.clear();
  // The test document cannot show dialogs.
  Object.assign(HTMLDialogElement.prototype, { show: vi.fn(), close: vi.fn() });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// Each row breaks one condition and keeps the others; in the third the error code is the text "1"
// instead of the number.
it.each([
  ['another status', { status: 403, headers: HEADERS, data: BODY }],
  ['no challenge header', { status: 429, headers: {}, data: BODY }],
  [
    'an unexpected body',
    { status: 429, headers: HEADERS, data: { error: { ...BODY.error, error_code: '1' } } },
  ],
  ['a body that is no JSON', { status: 429, headers: HEADERS, data: '<html>' }],
])('leaves an answer with %s alone', async (_name, answer) => {
  expect(await handleChallenge429(answer)).toBe(false);
  expect(frames()).toHaveLength(0);
});

it('solves one challenge for all requests to the host', async () => {
  const answer = { status: 429, headers: HEADERS, data: JSON.stringify(BODY) };
  const onSuccess = vi.fn();
  // Both calls start before any message, so they have to share the one frame, and one solution
  // settles both.
  const solved = Promise.all([handleChallenge429(answer, { onSuccess }), handleChallenge429(answer)]);
  await vi.waitFor(() => expect(frames()).toHaveLength(1));
  // The first message has a foreign origin, the second a `success` that is no boolean. Had either
  // been accepted, "evil" or "odd" would be stored below instead of "S".
  post({ solution429: 'evil', success: true }, 'https://evil.test');
  post({ solution429: 'odd', success: 'yes' });
  post({ solution429: 'S', success: true });
  expect(await solved).toEqual([true, true]);
  expect(onSuccess).toHaveBeenCalledWith(answer, 'S');
  expect(challenge429Storage.getItem(`solution429:${HOST}`)).toBe('S');
  expect(frames()).toHaveLength(0);
});

it('opens a new frame after a failure or a silent page', async () => {
  const answer = { status: 429, headers: HEADERS, data: BODY };
  const onFail = vi.fn();
  const failed = handleChallenge429(answer, { onFail });
  await solveNext({ success: false });
  expect(await failed).toBe(false);
  expect(frames()).toHaveLength(0);

  // The clock is faked before the second call, so that the time limit it sets is one the test can
  // advance.
  vi.useFakeTimers();
  const silent = handleChallenge429(answer, { onFail });
  // The async variant lets promises run between timers. The handler awaits the body before it
  // opens the frame, so its time limit does not exist yet when this line starts.
  await vi.advanceTimersByTimeAsync(30_000);
  expect([await silent, frames().length]).toEqual([false, 0]);
  expect(onFail).toHaveBeenCalledTimes(2);
});

it('repeats a request of the HTTP client once, with the solution', async () => {
  const network = createTestNetwork();
  const httpClientInstance = axios.create({ adapter: network.adapter, baseURL: `https://${HOST}/v1/` });
  installHttpClientChallenge429({ httpClientInstance, corsDomainsWithStalvo: [HOST] });
  const isSolved = ({ headers }: InternalAxiosRequestConfig) => headers.get('solution429') === 'S';
  network.answerWith((config) =>
    isSolved(config) ? { data: 'in' } : { status: 429, headers: HEADERS, data: JSON.stringify(BODY) },
  );
  const answer = httpClientInstance.post('events', { a: 1 });
  await solveNext();
  expect((await answer).data).toBe('in');
  // The repeat starts from the first request's config, whose data is JSON text by then; it must
  // not be encoded a second time.
  expect(network.sent[1]?.data).toBe('{"a":1}');

  // From here the server refuses even a solved request. The repeat is marked with
  // `isChallengeRepeat`, so its 429 reaches the caller instead of opening another frame: two
  // requests here and two above make four.
  network.answerWith(() => ({ status: 429, headers: HEADERS, data: JSON.stringify(BODY) }));
  // The catch is attached at once, so the rejection becomes a value to inspect and is never left
  // unhandled.
  const refused = httpClientInstance.get('events').catch((error: unknown) => error);
  await solveNext();
  expect(await refused).toMatchObject({ response: { status: 429 } });
  expect(network.sent).toHaveLength(4);
});

it('repeats a fetch once, and leaves other hosts alone', async () => {
  // Builds a new response for each call, since a response body can be read only once.
  const fetched = vi.fn(async (_url: unknown, init?: RequestInit) =>
    new Headers(init?.headers).get('solution429')
      ? new Response('in')
      : new Response(JSON.stringify(BODY), { status: 429, headers: HEADERS }),
  );
  vi.stubGlobal('fetch', fetched);
  const challengeFetch = createChallenge429Fetch({ corsDomainsWithStalvo: [HOST] });
  const answer = challengeFetch(`https://${HOST}/x`, { headers: { a: '1' } });
  await solveNext();
  expect(await (await answer).text()).toBe('in');
  // The solution is added to the caller's headers and does not replace them.
  expect(new Headers(fetched.mock.calls[1]?.[1]?.headers).get('a')).toBe('1');

  // This host gets the same 429 with the challenge header, but it is not in the list: the answer
  // comes back with its body unread.
  const other = await challengeFetch('https://other.test/x');
  expect([other.status, await other.json()]).toEqual([429, BODY]);
});

it('sends a plain request again as it was opened', async () => {
  // Has just what the handler and the hook touch; any header name yields "required".
  const answer = { status: 429, response: JSON.stringify(BODY), getResponseHeader: () => 'required' };
  const request = Object.assign(new EventTarget(), answer, {
    open: vi.fn(),
    send: vi.fn(),
    setRequestHeader: vi.fn(),
  });
  const hook = createChallenge429XhrHook({ corsDomainsWithStalvo: 'all' });
  hook({
    request: request as unknown as XMLHttpRequest,
    argsOpen: ['POST', `https://${HOST}/radar`, true],
    argsSend: ['body'],
  });
  // Nothing is stored for the host yet, so the hook adds no header before the first sending.
  expect(request.setRequestHeader).not.toHaveBeenCalled();
  request.dispatchEvent(new Event('load'));
  await solveNext();
  // The load listener drops its promise, so the test can only wait for the effect.
  await vi.waitFor(() => expect(request.send).toHaveBeenCalledWith('body'));
  expect(request.open).toHaveBeenCalledWith('POST', `https://${HOST}/radar`, true);
  expect(request.setRequestHeader).toHaveBeenCalledWith('solution429', 'S');
});
