/*
 * Follows sync toasts through their life in the real toast state: refusals gathered until closed,
 * lost texts offered for copying, and late changes shown either in a toast or in the network bar.
 * Flags are loaded afresh for each test, and fake timers move the clock past ten seconds.
 */
import { expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

it('names a refusal that nobody has read beside the next one, and none that was closed', async () => {
  const [{ showSyncToast }, { notifyState }] = await loadWithFlags({}, () =>
    Promise.all([import('./offline-toasts'), import('@/ui/state')]),
  );
  vi.useFakeTimers();
  const refuse = (title: string) => {
    showSyncToast('refused', { titles: [title] });
    vi.advanceTimersByTime(10_000);
    const { messages } = notifyState.get();
    expect(messages).toHaveLength(1);
    return messages[0]?.data;
  };

  refuse('Чай');
  const both = refuse('Обед');
  expect(both).toMatchObject({ error: expect.stringContaining('«Чай», «Обед»') });
  // Closing is what counts as having read: it empties the gathered refusals.
  both?.onClose?.();
  expect(refuse('Ужин')).toMatchObject({ error: expect.stringContaining('изменения: «Ужин».') });
  vi.useRealTimers();
});

it('offers what was written in an event that is gone as plain text, and again when it could not be copied', async () => {
  const [{ showSyncToast }, { notifyState }] = await loadWithFlags(
    { 'formatted-event-description-enabled': true },
    () => Promise.all([import('./offline-toasts'), import('@/ui/state')]),
  );
  vi.useFakeTimers();
  const readToasts = async () => {
    await vi.advanceTimersByTimeAsync(10_000);
    return notifyState.get().messages.map(({ data }) => data);
  };
  const copied: (string | undefined)[] = [];
  document.execCommand = () => {
    copied.push(document.querySelector('textarea')?.value);
    // The first copy reports failure and the second success, which drives the toast through its
    // retry.
    return copied.length > 1;
  };

  // Two empty texts leave nothing to copy, so this toast gets no button.
  showSyncToast('gone', { titles: ['Чай'], texts: ['', ''] });
  // As plain text these are 'а', '' and 'а & б\nв'. The first two are contained in the last, so
  // only that one is offered.
  showSyncToast('gone', { titles: ['Совет'], texts: ['<p>а</p>', '', '<p>а &amp; б</p><p>в</p>'] });
  const [tea, meeting] = await readToasts();
  expect(tea?.additionalAction).toBeUndefined();
  meeting?.additionalAction?.onClick();
  // The failed copy has shown the same notice anew, at the end of the list, with its button still
  // there.
  const again = (await readToasts()).at(-1);
  expect(again).toMatchObject({ error: expect.stringContaining('«Совет»') });
  again?.additionalAction?.onClick();
  expect(copied).toEqual(['а & б\nв', 'а & б\nв']);
  vi.useRealTimers();
});

it('calls changes late until another web view has sent them, in one place at a time', async () => {
  const [{ showSyncToast }, { unsentFlag }, { notifyState }, { networkStatusState }] = await loadWithFlags(
    {},
    () =>
      Promise.all([
        import('./offline-toasts'),
        import('./unsent-flag'),
        import('@/ui/state'),
        import('@/client/network'),
      ]),
  );
  vi.useFakeTimers();
  const hearOfOthers = (isAnyUnsent: boolean) => {
    unsentFlag.set(isAnyUnsent);
    // A storage event is how a web view hears of the others; the handler then reads the flag
    // itself.
    window.dispatchEvent(new StorageEvent('storage'));
    vi.advanceTimersByTime(10_000);
    return [notifyState.get().messages.length, Boolean(networkStatusState.get().showUnsent)];
  };

  // With giveUp given, the toast does not hide by itself, and closing it hands over to the bar.
  showSyncToast('failed', { titles: ['Чай'], giveUp: () => undefined });
  expect(hearOfOthers(true)).toEqual([1, false]);
  // Only the callback is called, so the toast still counts as one while the bar takes over.
  notifyState.get().messages[0]?.data.onClose?.();
  expect(hearOfOthers(true)).toEqual([1, true]);
  // Once nothing waits any more, both the toast and the bar's notice go.
  expect(hearOfOthers(false)).toEqual([0, false]);
  vi.useRealTimers();
});
