import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

let isBrowserOnline: boolean;
let isReachable: boolean;

beforeEach(() => {
  vi.useFakeTimers();
  isBrowserOnline = true;
  isReachable = true;
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isBrowserOnline);
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => {
      if (!isReachable) throw new TypeError('Failed to fetch');
      // Also a server in trouble has been reached.
      return new Response(null, { status: 500 });
    }),
  );
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Listeners hear the present status on subscribing, so heard begins with one view and one real
 * entry; tests interested in later changes skip them with slice(2).
 */
async function start(provider: string, settings = {}, appConfig = {}, features = {}) {
  const { networkStatus } = await loadWithFlags(
    { 'network-status-provider': provider, 'all-hosts': { 'oauth-url': 'https://api.test' }, ...features },
    () => import('./index'),
    { appConfig },
  );
  // Has to come before the first on: any earlier question would start the service without these
  // settings, and a later start would ignore them.
  networkStatus.start(settings);
  const heard: [string, boolean][] = [];
  networkStatus.on((isOnline) => heard.push(['view', isOnline]));
  networkStatus.onReal((isOnline) => heard.push(['real', isOnline]));
  return { networkStatus, heard };
}

it('follows the browser at once', async () => {
  const { networkStatus, heard } = await start('navigator');
  isBrowserOnline = false;
  window.dispatchEvent(new Event('offline'));
  expect(heard.slice(2)).toEqual([
    ['view', false],
    ['real', false],
  ]);
  // The browser's provider has no reportNetworkOk, so the report is dropped and both statuses stay
  // offline.
  networkStatus.reportNetworkOk();
  expect([networkStatus.isOffline(), networkStatus.isRealOffline()]).toEqual([true, true]);
});

it('takes a failure for a missing network after a while, unless an answer arrives', async () => {
  const { networkStatus } = await start('xhr');
  expect(fetch).toHaveBeenCalledWith('https://api.test', expect.objectContaining({ method: 'HEAD' }));
  // Moves no time, but lets the pending promises of the first question settle.
  await vi.advanceTimersByTimeAsync(0);
  const onDoubt = vi.fn();
  networkStatus.onDoubt(onDoubt);
  // The server has dropped one request, and is well.
  networkStatus.reportNetworkError();
  // The report starts the wait and a question of its own. The answer to that question ends the
  // wait, and no doubt is raised, because the previous question was answered too.
  await vi.advanceTimersByTimeAsync(0);
  expect(onDoubt).not.toHaveBeenCalled();
  isReachable = false;
  networkStatus.reportNetworkError();
  await vi.advanceTimersByTimeAsync(0);
  // This one call comes from the failed question, not from the report: isUnanswered was still
  // false when the report came in.
  expect(onDoubt).toHaveBeenCalledOnce();
  networkStatus.reportNetworkError();
  // Now the last question is known to be unanswered, so a report raises doubt at once, without
  // waiting for another question.
  expect(onDoubt).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(4999);
  expect(networkStatus.isOnline()).toBe(true);
  // Arrives 1 ms before the wait of 5000 ms ends and cancels it. The next failure has to start a
  // full wait again.
  networkStatus.reportNetworkOk();
  await vi.advanceTimersByTimeAsync(5000);
  expect(networkStatus.isOnline()).toBe(true);
  networkStatus.reportNetworkError();
  await vi.advanceTimersByTimeAsync(5000);
  expect(networkStatus.isOnline()).toBe(false);

  // The server has dropped one request, and is well.
  networkStatus.reportNetworkOk();
  isReachable = true;
  networkStatus.reportNetworkError();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(networkStatus.isOnline()).toBe(true);
});

it('turns offline also when nobody answers, and while requests fail faster than the wait', async () => {
  vi.mocked(fetch).mockReturnValue(new Promise(() => undefined));
  const silent = await start('xhr');
  // Silence takes longer than a failure: the question must first time out, and only then does the
  // 5000 ms wait begin. Together that makes 15,000 ms.
  await vi.advanceTimersByTimeAsync(14_999);
  expect(silent.networkStatus.isOnline()).toBe(true);
  await vi.advanceTimersByTimeAsync(1);
  expect(silent.networkStatus.isOnline()).toBe(false);

  // With questions disabled, only the reports count. They come at 0, 1000, 2000, 3000 and 4000 ms,
  // and the wait begun by the first ends at 5000. If each report restarted it, it would still be
  // running then, due at 9000.
  const { networkStatus } = await start('xhr', {}, {}, { 'xhr-network-status-disabled': true });
  vi.mocked(fetch).mockClear();
  for (let second = 0; second < 5; second += 1) {
    expect(networkStatus.isOnline()).toBe(true);
    networkStatus.reportNetworkError();
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect(networkStatus.isOnline()).toBe(false);
});

it('does not go by what failed before the phone slept', async () => {
  const { networkStatus, heard } = await start('xhr');
  await vi.advanceTimersByTimeAsync(0);
  isReachable = false;
  networkStatus.reportNetworkError();
  await vi.advanceTimersByTimeAsync(0);
  // Timers stand still until it wakes, and are overdue then, before the first answer is there.
  vi.setSystemTime(Date.now() + 60_000);
  // The wait ends after 5000 ms, while the question asked at 4000 is answered only at 7000. By
  // then the clock is 60,000 ms past the due time, far over the 2000 allowed, so the checker asks
  // again instead of turning offline.
  vi.mocked(fetch).mockImplementation(
    () => new Promise((answer) => setTimeout(answer, 3000, new Response())),
  );
  await vi.advanceTimersByTimeAsync(20_000);
  expect(heard.filter(([, isOnline]) => !isOnline)).toEqual([]);
});

it.each<[string, (networkStatus: { reportNetworkOk: () => void }) => unknown]>([
  ['an answer', (networkStatus) => networkStatus.reportNetworkOk()],
  ['the browser', () => window.dispatchEvent(new Event('online'))],
  ['a tap, and what is asked then', () => document.body.click()],
  ['nobody, for some seconds', () => vi.advanceTimersByTimeAsync(4000)],
])('opens the way at once, and tells those who have failed, on the word of %s', async (_name, testify) => {
  // Set before the modules load, because the checker takes its first status from the browser's
  // flag. It therefore begins offline, and the listener has no reconnection to hear of yet.
  isBrowserOnline = false;
  isReachable = false;
  const { networkStatus } = await start('xhr');
  const { onReconnect } = await import('./index');
  const listener = vi.fn();
  const unsubscribe = onReconnect(listener);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([networkStatus.isRealOnline(), listener.mock.calls.length]).toEqual([false, 0]);
  isReachable = true;
  await testify(networkStatus);
  await vi.advanceTimersByTimeAsync(0);
  // Exactly one call, even for the browser's event, which reports good news itself and then asks
  // the server: the second good news finds neither doubt nor an offline status.
  expect([networkStatus.isRealOnline(), listener.mock.calls.length]).toEqual([true, 1]);
  unsubscribe();
  window.dispatchEvent(new Event('online'));
  expect(listener).toHaveBeenCalledOnce();
});

it('tells of a silence that was too short to count as a missing network', async () => {
  const { networkStatus, heard } = await start('xhr');
  const { onReconnect } = await import('./index');
  const listener = vi.fn();
  onReconnect(listener);
  await vi.advanceTimersByTimeAsync(0);
  // mockReturnValue replaces the implementation, so the answering one is kept to be put back after
  // a single silent question.
  const answer = vi.mocked(fetch).getMockImplementation();
  vi.mocked(fetch).mockReturnValue(new Promise(() => undefined));
  document.dispatchEvent(new Event('visibilitychange'));
  if (answer) vi.mocked(fetch).mockImplementation(answer);
  // At 4000 ms the silent question has not timed out, so no wait has begun. The follow-up check
  // marks the doubt and gets an answer, and the status is set to online again, which the listener
  // hears.
  await vi.advanceTimersByTimeAsync(4000);
  expect(listener).toHaveBeenCalledOnce();
  expect(heard.filter(([, isOnline]) => !isOnline)).toEqual([]);
  expect(networkStatus.isOnline()).toBe(true);
});

it('keeps the connections free of questions that nobody answers', async () => {
  vi.mocked(fetch).mockReturnValue(new Promise(() => undefined));
  await start('xhr');
  // A new question goes out every 4000 ms, about 30 in this time. Only aborting each one at its
  // timeout keeps the number of open ones small.
  await vi.advanceTimersByTimeAsync(120_000);
  const open = vi.mocked(fetch).mock.calls.filter(([, init]) => !init?.signal?.aborted);
  // A browser has six for each server.
  expect(open.length).toBeLessThan(6);
});

it.each(['xhr', 'navigator'])(
  'believes the app that there is no network until somebody knows better: %s',
  async (provider) => {
    vi.stubGlobal('CalendarJsBridge', {});
    isBrowserOnline = false;
    isReachable = false;
    const { networkStatus } = await start(provider, {}, { networkEnabled: false });
    // Stays below the 5000 ms after which the app's word lapses by itself, so only the Poll can
    // change anything here.
    await vi.advanceTimersByTimeAsync(4000);
    // The app also sends this when one of its pop-ups has closed.
    globalThis.ExternalRouter?.Poll?.();
    await vi.advanceTimersByTimeAsync(0);
    expect(networkStatus.isRealOnline()).toBe(false);
    isBrowserOnline = true;
    isReachable = true;
    globalThis.ExternalRouter?.Poll?.();
    await vi.advanceTimersByTimeAsync(0);
    expect(networkStatus.isRealOnline()).toBe(true);

    // It may never say anything again.
    isReachable = false;
    // The browser's flag is still true from before, yet the app's word outweighs it at first.
    const next = await start(provider, {}, { networkEnabled: false });
    expect(next.networkStatus.isRealOnline()).toBe(false);
    isReachable = true;
    // The navigator provider drops the app's word at 5000 ms and reads the browser's flag; the xhr
    // provider has already asked again at 4000.
    await vi.advanceTimersByTimeAsync(5000);
    expect(next.networkStatus.isRealOnline()).toBe(true);
  },
);

it('can be shown offline while the network is back', async () => {
  const { networkStatus, heard } = await start('navigator');
  networkStatus.forceViewStatus('offline');
  expect([networkStatus.isOnline(), networkStatus.isRealOnline()]).toEqual([false, true]);
  networkStatus.resetForcedViewStatus();
  // No real entries: the view follows the real status, never the other way round.
  expect(heard.slice(2)).toEqual([
    ['view', false],
    ['view', true],
  ]);
});

it('believes the messenger, and whoever may force the real status', async () => {
  let tell = (_payload: unknown): void => undefined;
  const messengerBridge = {
    subscribe: async (_event: string, callback: typeof tell) => {
      tell = callback;
      return { unsubscribe: () => undefined };
    },
  };
  const { networkStatus } = await start('zuntal-bridge', {
    messengerBridge,
    // Runs inside start, once the provider has started. Forcing the real status turns the view
    // offline as well, since the view follows it.
    setupForcedOffline: ({ realStatus }: { realStatus: { setForcedState: (state: 'offline') => void } }) =>
      realStatus.setForcedState('offline'),
  });
  expect(networkStatus.isOnline()).toBe(false);
  networkStatus.realStatus.setForcedState(null);
  expect(networkStatus.isOnline()).toBe(true);
  tell({ status: 'LOW_QUALITY' });
  expect(networkStatus.isOnline()).toBe(false);
  tell({ status: 'HIGH_QUALITY' });
  expect(networkStatus.isOnline()).toBe(true);
});
