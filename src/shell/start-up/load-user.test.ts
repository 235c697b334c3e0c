/*
 * Runs loadUser with a fetch of the test's own and checks what leaves the page: the statistics,
 * the goals counted for a sign-in and the error told to the native app. `load` imports the modules
 * afresh, initializes the bridge, starts the loading and then runs the fake timers dry, so a test
 * can check as soon as it returns. The stubs write into an array and a mock shared by the tests,
 * which have to be emptied before each one.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import type { User } from '@/client/user';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before the first test's time runs: each test loads the modules afresh.
import './load-user';

vi.mock('../messenger/init-messenger-bridge', () => ({ initMessengerBridge: vi.fn() }));
vi.mock('@/client/network', async (load) => ({
  ...(await load<object>()),
  // Fake time alone brings the next try, every ten seconds. An interval that is not cleared would
  // keep `runAllTimersAsync` going until it gives up with an error, so the tests also rely on the
  // code calling the returned function.
  onRetryTime(listener: () => void) {
    const timer = setInterval(listener, 10_000);
    return () => clearInterval(timer);
  },
}));
vi.mock('./engagement/update-surveys', () => ({ updateSurveys: vi.fn() }));

const user = { email: 'anna@korvalo.example' } as User;
const statistics: string[] = [];
const onErrorOccurred = vi.fn();

beforeEach(() => {
  statistics.length = 0;
  onErrorOccurred.mockClear();
  // This fakes the date as well: a loading takes 0 ms unless the test moves the clock itself.
  vi.useFakeTimers();
  vi.spyOn(console, 'info').mockReturnValue();
  vi.stubGlobal('vexor', { send: (name: string) => statistics.push(name) });
  vi.stubGlobal('CalendarJsBridge', { onErrorOccurred });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function load(
  fetch: () => Promise<User | undefined>,
  params: Record<string, string> = {},
): Promise<void> {
  const { loadUser, MailCoreBridge } = await loadWithFlags({}, async () => ({
    ...(await import('./load-user')),
    ...(await import('@/storage/bridge')),
  }));
  MailCoreBridge.get().initializeApp();
  loadUser({ fetch }, params);
  await vi.runAllTimersAsync();
}

// 101 ms are 1.01 tenths of a second, rounded up to 2, hence 200. 7000 is cut to 5000, and a clock
// that went back a minute gives -1.
it.each([
  [0, 0],
  [101, 200],
  [7000, 5000],
  [-60_000, -1],
])('a user after %i ms counts as %i', async (tookMs, label) => {
  await load(async () => {
    // loadUser notes its starting time before it calls fetch, so this jump is exactly the duration
    // it measures.
    vi.setSystemTime(Date.now() + tookMs);
    return user;
  });
  expect(statistics).toEqual(['user-load', `user-loadend-t${label}`]);
  expect(onErrorOccurred).not.toHaveBeenCalled();
});

it.each([
  [{ from: 'login', utm_source: 'calendar_lp', newreg: '1' }, ['calendar_registration']],
  [{ from: 'login', utm_source: 'calendar_lp', newreg: '0' }, ['calendar_login']],
  [{ from: 'login', utm_source: 'mail' }, []],
])('counts a sign-in with %o', async (params, targets) => {
  const counters: { target: string }[] = [];
  vi.stubGlobal('_topkorvalo', counters);
  await load(async () => user, params);
  expect(counters.map(({ target }) => target)).toEqual(targets);
});

it('has the native app offer another try when the user cannot be loaded', async () => {
  await load(() => Promise.reject(new Error('no client')));
  expect(onErrorOccurred).toHaveBeenCalledWith('Internet problem', 'Failed to load calendar');
});

it('leaves a page alone on which somebody types: the next try would load it anew', async () => {
  // Unlike `vi.mock`, this is not moved to the top of the file: it works only for modules imported
  // later, so it has to come before `load`.
  vi.doMock('@/navigation', async (load) => ({ ...(await load<object>()), hasWork: () => true }));
  onTestFinished(() => void vi.doUnmock('@/navigation'));
  await load(() => Promise.reject(new Error('no client')));
  expect(onErrorOccurred).not.toHaveBeenCalled();
});

it('asks until there is a user, and greets them once, whatever the native app may do meanwhile', async () => {
  const counters: { target: string }[] = [];
  vi.stubGlobal('_topkorvalo', counters);
  // The first answer goes to loadUser itself, the other two to the tries after 10 and 20 seconds.
  // The statistics end with the first answer, hence one `t0`.
  const answers = [undefined, undefined, user];
  const fetch = vi.fn(async () => answers.shift());
  await load(fetch, { from: 'login', utm_source: 'calendar_lp' });
  expect(statistics).toEqual(['user-load', 'user-loadend-t0']);
  expect([fetch.mock.calls.length, counters.length]).toEqual([3, 1]);
  expect(onErrorOccurred).not.toHaveBeenCalled();
});
