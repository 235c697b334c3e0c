/*
 * Checks how chained network states pass events and forced states on to their listeners, and that
 * a throwing listener does not stop the ones after it.
 */
import { describe, expect, it, vi } from 'vitest';
import { NetworkState } from './network-state';

describe('NetworkState', () => {
  it('tells of every event, and of a forced state over the real one', () => {
    const eventSource = new EventTarget();
    const stateSource = { onLine: true };
    const real = new NetworkState({ eventSource, stateSource });
    const view = new NetworkState({ eventSource: real, stateSource: real });
    const heard: boolean[] = [];
    const unsubscribe = view.on((isOnline) => heard.push(isOnline));
    eventSource.dispatchEvent(new Event('online'));
    view.setForcedState('offline');
    eventSource.dispatchEvent(new Event('online'));
    expect([real.isOnline(), view.isOnline()]).toEqual([true, false]);
    stateSource.onLine = false;
    view.setForcedState(null);
    // In order: the call on subscribing, the first event, the forcing, the second event still
    // masked by it, and the release, which reads the source that has since gone offline.
    expect(heard).toEqual([true, true, false, false, false]);
    unsubscribe();
    view.notifyListeners();
    expect(heard).toHaveLength(5);
  });

  it('reaches the listeners after one that fails', () => {
    const consoleError = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const state = new NetworkState({ stateSource: { onLine: true } });
    const replayQueue = vi.fn();
    let isStarted = false;
    state.on(() => {
      if (isStarted) throw new Error('broken listener');
    });
    state.on(replayQueue);
    // Subscribing calls a listener at once, so the first one may throw only from here on;
    // replayQueue has had one call already.
    isStarted = true;
    state.setForcedState('online');
    expect(replayQueue).toHaveBeenCalledTimes(2);
    expect(consoleError).toHaveBeenCalledOnce();
  });
});
