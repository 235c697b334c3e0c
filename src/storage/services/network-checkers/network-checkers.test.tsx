/*
 * Runs both checkers on fake timers and records what their `networkStatus` says. `startChecker`
 * feeds the XHR checker scripted answers in place of real probes, and the tests then move the
 * clock to the exact moment at which a wait should end or be dropped. The messenger's checker is
 * driven by calling the callback it has subscribed.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BridgeNetworkStatusChecker, XhrNetworkStatusChecker } from './index';

const xhr = { checkUrl: '/api', checkInterval: 2000, debounceDelay: 5000, requestTimeout: 1000 };

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** Every probe takes the next answer; the last one stays. */
function startChecker(answers: (boolean | 'hangs' | 'fails')[], settings = {}) {
  const request = vi.fn(async () => {
    const answer = answers.length > 1 ? answers.shift() : answers[0];
    if (answer === 'fails') throw new Error('no route');
    // Never settles, so that only `requestTimeout` can end this probe.
    return answer === 'hangs' ? new Promise<boolean>(() => undefined) : answer === true;
  });
  const checker = new XhrNetworkStatusChecker({
    xhr: { ...xhr, ...settings },
    request,
    initialState: true,
  });
  const heard: boolean[] = [];
  // The listener hears the present state at once, which is why every expected list begins with
  // true.
  checker.networkStatus.on((isOnline) => heard.push(isOnline));
  checker.start();
  return { checker, request, heard };
}

// The wait of 5000 ms starts with the first failed result. A hanging probe fails only after its
// 1000 ms time-out, hence 6000; the failures that follow do not move the end.
it.each([
  ['keeps failing', [false as const], 5000],
  ['cannot be sent', ['fails' as const], 5000],
  ['takes too long', ['hangs' as const], 6000],
])('turns offline a while after the first probe that %s', async (_name, answers, turnsAfterMs) => {
  const { checker, heard } = startChecker(answers);
  await vi.advanceTimersByTimeAsync(turnsAfterMs - 1);
  expect(heard).toEqual([true]);
  await vi.advanceTimersByTimeAsync(1);
  expect(heard).toEqual([true, false]);
  checker.stop();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(heard).toEqual([true, false]);
});

it('stays online when a probe or somebody else has an answer in time', async () => {
  // Probes go out every 2 s: the failure at 0 s is taken back at 2 s, the one at 6 s at 8 s, both
  // within the 5 s wait.
  const { checker, heard } = startChecker([false, true, true, false, true]);
  await vi.advanceTimersByTimeAsync(20_000);
  checker.reportNetworkError();
  await vi.advanceTimersByTimeAsync(1500);
  // Comes at 21.5 s, before the probe due at 22 s, so it is this report that cancels the pending
  // change.
  checker.reportNetworkOk();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(heard).toEqual([true]);
  checker.stop();
});

it('does not go by what failed before the phone slept', async () => {
  // The long interval keeps regular probes out of the test: what asks again is the overdue wait
  // itself.
  const { checker, heard } = startChecker([true], { checkInterval: 600_000 });
  await vi.advanceTimersByTimeAsync(0);
  checker.reportNetworkError();
  // Timers stand still until it wakes, and are overdue then.
  vi.setSystemTime(Date.now() + 60_000);
  vi.advanceTimersToNextTimer();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(heard).toEqual([true]);
  checker.stop();
});

it('turns offline while requests fail faster than the wait', async () => {
  const { checker, request, heard } = startChecker([true], { disabled: true });
  // Errors come at 0, 1, 2, 3 and 4 s, and the wait ends at 5 s. If each one restarted it, it
  // would last until 9 s.
  for (let second = 0; second < 5; second += 1) {
    checker.reportNetworkError();
    await vi.advanceTimersByTimeAsync(1000);
  }
  expect(heard).toEqual([true, false]);
  expect(request).not.toHaveBeenCalled();
  checker.stop();
});

it('asks at once when the page becomes visible, until it is stopped', () => {
  const { checker, request } = startChecker([true]);
  document.dispatchEvent(new Event('visibilitychange'));
  // One probe from `start` and one from the event.
  expect(request).toHaveBeenCalledTimes(2);
  checker.stop();
  document.dispatchEvent(new Event('visibilitychange'));
  expect(request).toHaveBeenCalledTimes(2);
});

it('takes any status for a sign of a network', async () => {
  const fetch = vi.fn(async () => new Response(null, { status: 500 }));
  vi.stubGlobal('fetch', fetch);
  const checker = new XhrNetworkStatusChecker({ xhr, initialState: false });
  await checker.checkNetwork();
  await vi.advanceTimersByTimeAsync(5000);
  expect(checker.networkStatus.isOnline()).toBe(true);
  expect(fetch).toHaveBeenCalledWith('/api', expect.objectContaining({ method: 'HEAD' }));
});

it('believes the messenger, and leaves it when stopped', async () => {
  const unsubscribe = vi.fn();
  const subscribe = vi.fn(async (_event: string, _callback: (payload: unknown) => void) => ({ unsubscribe }));
  const checker = new BridgeNetworkStatusChecker({ bridge: { subscribe }, initialState: true });
  checker.start();
  // `start` subscribes before it returns, so the callback can be taken from the mock right away.
  // Its states hold at once, with no wait.
  const [event, tell] = subscribe.mock.calls[0] ?? [];
  const states = [{ status: 'LOW_QUALITY' }, { status: 'HIGH_QUALITY' }, {}].map((payload) => {
    tell?.(payload);
    return checker.networkStatus.isOnline();
  });
  expect([event, ...states]).toEqual(['NetworkStatus', false, true, false]);
  await checker.stop();
  expect(unsubscribe).toHaveBeenCalledOnce();
});
