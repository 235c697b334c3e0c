/*
 * Checks that refusals pile up in a single toast until the person closes it. Each is shown through
 * the real toast state, with fake timers moving the clock.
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
    // Ten seconds on, the toast still stands, and a second refusal has replaced it, not joined it.
    expect(messages).toHaveLength(1);
    return messages[0]?.data;
  };

  refuse('Чай');
  const both = refuse('Обед');
  expect(both).toMatchObject({ error: expect.stringContaining('«Чай», «Обед»') });
  // Closing forgets the gathered titles, so the next refusal names «Ужин» alone.
  both?.onClose?.();
  expect(refuse('Ужин')).toMatchObject({ error: expect.stringContaining('изменения: «Ужин».') });
  vi.useRealTimers();
});
