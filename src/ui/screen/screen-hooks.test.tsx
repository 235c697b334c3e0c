/*
 * Exercises the screen hooks and the scroll queue under a fake clock, so that waits of seconds
 * pass at once and their limits can be checked to the millisecond. The hooks run without a page of
 * their own; where DOM elements matter, the tests make them by hand.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { HashRouter } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { noop } from '@/foundation/functions';
import { locationService, VisitProvider } from '@/navigation';
import {
  queueScroll,
  useActiveOption,
  useCurrentTime,
  useDebouncedValue,
  useOutsideClick,
  useSkipFirstEffect,
  useWhileMounted,
} from './index';

/**
 * The async variant also lets promises settle between timers, which the scroll queue needs to move
 * on.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

// Half a minute past ten, so the next full minute is 30 seconds away.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 17, 10, 0, 30) }));
afterEach(() => {
  // Unmounting comes first, while the timers that the hooks clear are still the fake ones.
  cleanup();
  vi.useRealTimers();
});

it('lets a leading change through at once, and the last one after the wait', async () => {
  const { result, rerender } = renderHook((value) => useDebouncedValue(value, { leading: true })[0], {
    initialProps: 0,
  });
  // 1 passes as the leading call; 2 is overtaken by 3, which arrives after the default wait of 100
  // ms.
  for (const value of [1, 2, 3]) rerender(value);
  expect(result.current).toBe(1);
  await pass(100);
  expect(result.current).toBe(3);
});

it('reads the time at each full minute', async () => {
  const { result } = renderHook(() => useCurrentTime());
  await pass(30_000);
  expect(result.current).toEqual(new Date(2027, 2, 17, 10, 1));
  // The clock now stands at 10:02:29, but the last reading was at 10:02:00.
  await pass(89_000);
  expect(result.current).toEqual(new Date(2027, 2, 17, 10, 2));
});

it('runs an effect only after the render in which all was ready', () => {
  const runs: number[] = [];
  const { rerender } = renderHook(
    (step) => useSkipFirstEffect(() => void runs.push(step), [step], [step >= 3]),
    {
      initialProps: 1,
    },
  );
  // Step 3 only makes the hook ready; step 4 is the first change after that.
  for (const step of [2, 3, 4]) rerender(step);
  expect(runs).toEqual([4]);
});

it('falls back to the first option when the active one is gone', () => {
  const { result, rerender } = renderHook((options) => useActiveOption({ options }), {
    initialProps: ['a', 'b', 'c'],
  });
  act(() => result.current.setActiveOption(2));
  expect(result.current.activeOption).toBe('c');
  // Index 2 no longer exists in a list of two.
  rerender(['a', 'b']);
  expect(result.current.activeOption).toBe('a');
});

it('tells clicks outside from those in the container and in ignored roots', () => {
  document.body.innerHTML =
    '<div id="own"></div><div id="ignored"><i id="forced"></i></div><p id="outside"></p>';
  const ref = (id: string) => ({ current: document.querySelector<HTMLDivElement>(`#${id}`) });
  const heard: unknown[] = [];
  const { result } = renderHook(() =>
    useOutsideClick({
      onOutsideClick: ({ target }) => heard.push(target),
      ignoredRootsRefs: [ref('ignored')],
      forceIncludedRootRefs: [ref('forced')],
    }),
  );
  // No container is rendered, so the ref is filled by hand; the hook must read it at the click,
  // not before.
  result.current[0].current = ref('own').current;
  for (const id of ['own', 'ignored', 'forced', 'outside']) ref(id).current?.click();
  expect(heard).toEqual([ref('forced').current, ref('outside').current]);
});

it('starts a scroll only when the one before has come to rest, or failed', async () => {
  const element = document.createElement('div');
  // The first scroll throws, and must not keep the second waiting.
  const scrollTo = vi.fn().mockImplementationOnce(() => {
    throw new Error('detached');
  });
  scrollTo.mockImplementation(() => {
    element.scrollTop += 100;
  });
  element.scrollTo = scrollTo;
  for (let count = 0; count < 3; count++) void queueScroll({ element, method: 'scrollTo' });
  // The second scroll moves by 100, so the check at 40 ms sees a change and the one at 80 ms sees
  // rest. The third may start only then.
  await pass(79);
  expect(scrollTo).toHaveBeenCalledTimes(2);
  await pass(2);
  expect(scrollTo).toHaveBeenCalledTimes(3);
});

it('a late step leaves a screen that shows, not one that is being left or has gone', () => {
  const leave = vi.fn();
  window.history.pushState({ idx: 1 }, '', '#/form');
  const { result, unmount } = renderHook(() => useWhileMounted(leave), {
    wrapper: ({ children }) => (
      <HashRouter>
        <VisitProvider>{children}</VisitProvider>
      </HashRouter>
    ),
  });
  // The count adds up over the test, so a call that was held back leaves it unchanged.
  const answer = () => {
    result.current();
    return leave.mock.calls.length;
  };
  expect(answer()).toBe(1);
  // The stub swallows one `go`, so the step back is begun but the page stays.
  vi.spyOn(window.history, 'go').mockImplementationOnce(noop);
  locationService.history.back();
  expect(answer()).toBe(1);
  vi.advanceTimersByTime(1000);
  expect(answer()).toBe(2);
  unmount();
  expect(answer()).toBe(2);
});
