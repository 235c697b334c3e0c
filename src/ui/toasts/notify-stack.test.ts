import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

async function start() {
  const [{ notifyStack }, { notifyState }] = await loadWithFlags({}, () =>
    Promise.all([import('./notify-stack'), import('@/ui/state')]),
  );
  vi.useFakeTimers();
  const shownAfter = (ms: number) => {
    vi.advanceTimersByTime(ms);
    return notifyState.get().messages.map(({ id }) => id);
  };
  return { notifyStack, notifyState, shownAfter };
}

beforeEach(() => void vi.useRealTimers());
afterEach(() => void vi.unstubAllGlobals());

it('shows two of three at once, and gives the third its full time', async () => {
  const { notifyStack, shownAfter } = await start();
  for (const comment of ['a', 'b', 'c']) notifyStack.showSuccess({ comment });
  expect(shownAfter(599)).toEqual([1]);
  expect(shownAfter(1)).toEqual([1, 2]);
  expect(shownAfter(5799)).toEqual([1, 2]);
  expect(shownAfter(1)).toEqual([2, 3]);
  expect(shownAfter(6399)).toEqual([3]);
  expect(shownAfter(1)).toEqual([]);
});

it('never shows a toast that was removed while it waited, and keeps one that must stay', async () => {
  const { notifyStack, shownAfter } = await start();
  notifyStack.showError({ error: 'stays', autohide: false });
  notifyStack.removeNotify(notifyStack.showCustom({ text: 'spinner', autohide: false }));
  expect(shownAfter(60_000)).toEqual([1]);
});

it('tells of what happens under toasts that nobody takes away', async () => {
  const { notifyStack, shownAfter } = await start();
  for (const error of ['a', 'b']) notifyStack.showError({ error, autohide: false });
  for (const comment of ['c', 'd']) notifyStack.showSuccess({ comment });
  expect(shownAfter(1800)).toEqual([1, 2, 3]);
  expect(shownAfter(6000)).toEqual([1, 2, 4]);
  expect(shownAfter(60_000)).toEqual([1, 2]);
});

it('takes a second removal, or one of an unknown toast, for nothing', async () => {
  const { notifyStack, notifyState, shownAfter } = await start();
  const id = notifyStack.showSuccess({ comment: 'a' });
  shownAfter(600);
  for (const removed of [id, id, 99]) notifyStack.removeNotify(removed);
  expect(notifyState.get().actionQueue).toEqual([]);
  expect(shownAfter(400)).toEqual([]);
});
