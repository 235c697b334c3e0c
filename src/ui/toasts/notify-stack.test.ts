/*
 * Checks the queue of toasts against a fake clock, by the ids on the screen at given moments. The
 * numbers follow from three spans: a toast settles 600 ms after it appears, asks to leave after
 * 6000 ms, and is gone 400 ms after its removal begins. Only one toast comes or goes at a time, so
 * these spans also delay whatever waits behind.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

async function start() {
  // Each test counts on ids that start at 1, so the modules are loaded here and not at the top.
  const [{ notifyStack }, { notifyState, windowSizeState }] = await loadWithFlags({}, () =>
    Promise.all([import('./notify-stack'), import('@/ui/state')]),
  );
  // Faked only after the imports have been awaited, and made real again before the next test.
  vi.useFakeTimers();
  // The time counts from the previous call, not from the start of the test.
  const shownAfter = (ms: number) => {
    vi.advanceTimersByTime(ms);
    return notifyState.get().messages.map(({ id }) => id);
  };
  return { notifyStack, notifyState, windowSizeState, shownAfter };
}

beforeEach(() => void vi.useRealTimers());
afterEach(() => void vi.unstubAllGlobals());

it('shows two of three at once, and gives the third its full time', async () => {
  const { notifyStack, shownAfter } = await start();
  for (const comment of ['a', 'b', 'c']) notifyStack.showSuccess({ comment });
  expect(shownAfter(599)).toEqual([1]);
  expect(shownAfter(1)).toEqual([1, 2]);
  // The first toast asks to leave at 6000 and is gone at 6400, which is when the third gets its
  // place. The third then has its own 6000 + 400 ms and is gone at 12800.
  expect(shownAfter(5799)).toEqual([1, 2]);
  expect(shownAfter(1)).toEqual([2, 3]);
  expect(shownAfter(6399)).toEqual([3]);
  expect(shownAfter(1)).toEqual([]);
});

it('shows one at a time where two would cover the page', async () => {
  const { notifyStack, windowSizeState, shownAfter } = await start();
  // Below 500 px there is room for one, but a toast that stays does not count against it: the
  // first success joins the error at 600, and the second waits until 7000.
  windowSizeState.set(() => ({ height: 420 }));
  notifyStack.showError({ error: 'stays', autohide: false });
  for (const comment of ['a', 'b']) notifyStack.showSuccess({ comment });
  expect(shownAfter(6000)).toEqual([1, 2]);
  expect(shownAfter(6000)).toEqual([1, 3]);
  expect(shownAfter(6000)).toEqual([1]);
});

it('never shows a toast that was removed while it waited, and keeps one that must stay', async () => {
  const { notifyStack, shownAfter } = await start();
  notifyStack.showError({ error: 'stays', autohide: false });
  // The first toast is still settling, so the spinner is only queued when it is removed.
  notifyStack.removeNotify(notifyStack.showCustom({ text: 'spinner', autohide: false }));
  expect(shownAfter(60_000)).toEqual([1]);
});

it('lets news go only when somebody has been there to read it', async () => {
  const { notifyStack, shownAfter } = await start();
  // Must be in place before the error appears, since that is when the `pointerdown` listener is
  // added.
  vi.stubGlobal('document', new EventTarget());
  notifyStack.showError({ error: 'moved by others', autohide: false, goesWhenRead: true });
  expect(shownAfter(60_000)).toEqual([1]);
  // The 6000 ms start with this press, however long the toast has been there. It is gone 6400
  // after it, between the checks at 5900 and 6500.
  document.dispatchEvent(new Event('pointerdown'));
  expect(shownAfter(5900)).toEqual([1]);
  expect(shownAfter(600)).toEqual([]);
});

it('says the same once at a time, but keeps each with something to do', async () => {
  const { notifyStack, shownAfter } = await start();
  const saveOften = (times: number) => {
    for (let time = 0; time < times; time += 1) notifyStack.showSuccess({ comment: 'saved' });
  };
  saveOften(1);
  expect(shownAfter(600)).toEqual([1]);
  // The first call sends toast 1 away; 2 and 3 are dropped from the queue by their successors, so
  // only 4 appears.
  saveOften(3);
  expect(shownAfter(1000)).toEqual([4]);
  notifyStack.removeNotify(4);
  const additionalAction = { text: 'undo', onClick: () => undefined };
  for (let time = 0; time < 2; time += 1) notifyStack.showSuccess({ comment: 'deleted', additionalAction });
  expect(shownAfter(2000)).toEqual([5, 6]);
});

it('tells of what happens under toasts that nobody takes away', async () => {
  const { notifyStack, shownAfter } = await start();
  for (const error of ['a', 'b']) notifyStack.showError({ error, autohide: false });
  for (const comment of ['c', 'd']) notifyStack.showSuccess({ comment });
  // Toasts 1 and 2 stay, so 3 may join them as a third. Toast 4 has to wait, as 3 will go by
  // itself, at 7600.
  expect(shownAfter(1800)).toEqual([1, 2, 3]);
  expect(shownAfter(6000)).toEqual([1, 2, 4]);
  expect(shownAfter(60_000)).toEqual([1, 2]);
});

it('takes a second removal, or one of an unknown toast, for nothing', async () => {
  const { notifyStack, notifyState, shownAfter } = await start();
  const id = notifyStack.showSuccess({ comment: 'a' });
  shownAfter(600);
  // The first call starts the removal, the second finds it under way, and 99 matches nothing.
  for (const removed of [id, id, 99]) notifyStack.removeNotify(removed);
  expect(notifyState.get().actionQueue).toEqual([]);
  expect(shownAfter(400)).toEqual([]);
});
