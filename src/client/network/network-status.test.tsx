import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
// Compiled before any test's time runs: each loads the modules afresh.
import './index';

let isBrowserOnline: boolean;

beforeEach(() => {
  vi.useFakeTimers();
  isBrowserOnline = true;
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isBrowserOnline);
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response()),
  );
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function start(provider: string, settings = {}, appConfig = {}) {
  const { networkStatus } = await loadWithFlags(
    { 'network-status-provider': provider, 'all-hosts': { 'oauth-url': 'https://api.test' } },
    () => import('./index'),
    { appConfig },
  );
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
  networkStatus.reportNetworkOk();
  expect([networkStatus.isOffline(), networkStatus.isRealOffline()]).toEqual([true, true]);
});

it('follows the probes after a while, unless an answer arrives', async () => {
  const { networkStatus } = await start('xhr');
  expect(fetch).toHaveBeenCalledWith('https://api.test', expect.objectContaining({ method: 'HEAD' }));
  await vi.advanceTimersByTimeAsync(0);
  networkStatus.reportNetworkError();
  await vi.advanceTimersByTimeAsync(4999);
  expect(networkStatus.isOnline()).toBe(true);
  networkStatus.reportNetworkOk();
  await vi.advanceTimersByTimeAsync(5000);
  expect(networkStatus.isOnline()).toBe(true);
  networkStatus.reportNetworkError();
  await vi.advanceTimersByTimeAsync(5000);
  expect(networkStatus.isOnline()).toBe(false);
});

it('tells of each return of the network, whether the browser or a probe finds out', async () => {
  const { networkStatus } = await start('xhr');
  const { onReconnect } = await import('./index');
  const listener = vi.fn();
  const unsubscribe = onReconnect(listener);
  networkStatus.reportNetworkError();
  await vi.advanceTimersByTimeAsync(5000);
  expect(listener).not.toHaveBeenCalled();
  networkStatus.reportNetworkOk();
  await vi.advanceTimersByTimeAsync(5000);
  expect(listener).toHaveBeenCalledTimes(1);
  window.dispatchEvent(new Event('online'));
  expect(listener).toHaveBeenCalledTimes(2);
  unsubscribe();
  window.dispatchEvent(new Event('online'));
  expect(listener).toHaveBeenCalledTimes(2);
});

it.each(['xhr', 'navigator'])(
  'believes the app that there is no network until somebody knows better: %s',
  async (provider) => {
    vi.stubGlobal('CalendarJsBridge', {});
    const { networkStatus } = await start(provider, {}, { networkEnabled: false });
    await vi.advanceTimersByTimeAsync(4000);
    expect(networkStatus.isRealOnline()).toBe(false);
    // The app may never say anything again.
    await vi.advanceTimersByTimeAsync(1000);
    expect(networkStatus.isRealOnline()).toBe(true);

    const next = await start(provider, {}, { networkEnabled: false });
    globalThis.ExternalRouter?.Poll?.();
    expect(next.networkStatus.isRealOnline()).toBe(true);
  },
);

it('can be shown offline while the network is back', async () => {
  const { networkStatus, heard } = await start('navigator');
  networkStatus.forceViewStatus('offline');
  expect([networkStatus.isOnline(), networkStatus.isRealOnline()]).toEqual([false, true]);
  networkStatus.resetForcedViewStatus();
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
    setupForcedOffline: ({ realStatus }: { realStatus: { setForcedState: (state: 'offline') => void } }) =>
      realStatus.setForcedState('offline'),
  });
  expect(networkStatus.isOnline()).toBe(false);
  networkStatus.realStatus.setForcedState(null);
  expect(networkStatus.isOnline()).toBe(true);
  tell({ status: 'NONE' });
  expect(networkStatus.isOnline()).toBe(false);
});
