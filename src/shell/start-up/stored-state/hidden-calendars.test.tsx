/*
 * Checks what initHiddenCalendars leaves in hiddenCalendarsState when the storage answers, or
 * fails for one key or for both. Uids that cannot be read become an empty list.
 */
import { expect, it, vi } from 'vitest';

const storage = vi.hoisted(() => ({ getItemOrThrow: vi.fn() }));
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

it.each([
  ['answers', 'a,b', null, { uids: ['a', 'b'], isPublicCalendarsEmpyStatePromoClosed: false }],
  ['falls silent', 'a,b', undefined, { uids: ['a', 'b'], isPublicCalendarsEmpyStatePromoClosed: true }],
  ['is silent', undefined, undefined, { uids: [], isPublicCalendarsEmpyStatePromoClosed: true }],
])('a promo comes back only if the storage %s', async (_name, uids, promoClosed, expected) => {
  const texts: Record<string, string | null | undefined> = {
    hiddenCalendars: uids,
    'public-calendars-es-promo-closed': promoClosed,
  };
  storage.getItemOrThrow.mockImplementation(async (key: string) => {
    // Undefined in the table stands for a read that fails, null for one that succeeds and finds
    // nothing.
    if (texts[key] === undefined) throw new Error('no answer');
    return texts[key];
  });
  // Each case needs modules with fresh state; both imports come after the reset and so share it.
  vi.resetModules();
  const { initHiddenCalendars } = await import('./hidden-calendars');
  const { hiddenCalendarsState } = await import('@/ui/state');
  await initHiddenCalendars();
  expect(hiddenCalendarsState.get()).toEqual(expected);
});
