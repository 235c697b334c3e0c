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
  both?.onClose?.();
  expect(refuse('Ужин')).toMatchObject({ error: expect.stringContaining('изменения: «Ужин».') });
  vi.useRealTimers();
});

it('calls changes late only until another web view has sent them', async () => {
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
    window.dispatchEvent(new StorageEvent('storage'));
    vi.advanceTimersByTime(10_000);
    return [notifyState.get().messages.length, Boolean(networkStatusState.get().showUnsent)];
  };

  showSyncToast('failed', { titles: ['Чай'], giveUp: () => undefined });
  expect(hearOfOthers(true)).toEqual([1, true]);
  expect(hearOfOthers(false)).toEqual([0, false]);
  vi.useRealTimers();
});
