/*
 * Tests hiding and showing calendars against a fake storage that can be slow, fail or stay silent.
 * The variable disk stands for what is stored, and the tests compare it with the state in memory
 * after a series of choices.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { sleep } from '@/foundation/async';

/**
 * Hoisted because vi.mock is moved above the imports, and its factory needs this object by then.
 */
const storage = vi.hoisted(() => ({ getItem: vi.fn(), setItem: vi.fn(), isUnanswered: vi.fn() }));
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

async function start(stored: string) {
  const disk = { text: stored };
  // The first write is the slowest.
  let delayMs = 30;
  storage.getItem.mockReset().mockImplementation(async () => disk.text);
  storage.setItem.mockReset().mockImplementation(async (_key: string, text: string) => {
    // The writes take 20 ms, then 10, then none. If they ran side by side, the oldest would land
    // last and overwrite the newer lists.
    delayMs -= 10;
    await sleep(delayMs);
    disk.text = text;
  });
  return { disk, ...(await loadWithFlags({}, () => import('../index'))) };
}

afterEach(() => void vi.unstubAllGlobals());

it('keeps every choice of taps that come faster than the storage', async () => {
  const { disk, hideCalendar, showCalendar, hiddenCalendarsState } = await start('');
  const first = hideCalendar({ uid: 'a' });
  // Gives the first choice time to get under way, so the others arrive while it is still being
  // stored.
  await sleep(1);
  await Promise.all([
    first,
    hideCalendar({ uid: 'b' }),
    hideCalendar({ uid: 'c' }),
    showCalendar({ uid: 'b' }),
  ]);
  expect(hiddenCalendarsState.get().uids).toEqual(['a', 'c']);
  expect(disk.text).toBe('a,c');

  // Clears the recorded calls but keeps the slow write. Hiding a calendar that is already hidden
  // changes nothing, so nothing may be written.
  storage.setItem.mockClear();
  await hideCalendar({ uid: 'a' });
  expect(storage.setItem).not.toHaveBeenCalled();
});

it.each([
  ['failed', () => storage.getItem.mockRejectedValueOnce(new Error('locked'))],
  [
    'had no answer',
    () => [storage.getItem.mockResolvedValueOnce(null), storage.isUnanswered.mockReturnValueOnce(true)],
  ],
])('does not write over a list whose read %s, and merges once it can', async (_name, spoilRead) => {
  const { disk, hideCalendar, showCalendar, hiddenCalendarsState, markHiddenCalendarsUnread } =
    await start('old,a');
  // Makes the next choice read the storage again, and that read is the one spoiled below.
  markHiddenCalendarsUnread();
  spoilRead();
  await hideCalendar({ uid: 'a' });
  expect(hiddenCalendarsState.get().uids).toEqual(['a']);
  // The choice counts in memory, but writing it now would lose "old", which could not be read.
  expect(disk.text).toBe('old,a');

  await showCalendar({ uid: 'a' });
  // This read works: "old" from the storage is joined with the choices made meanwhile, and "a" is
  // gone because it was shown last.
  expect(hiddenCalendarsState.get().uids).toEqual(['old']);
  expect(disk.text).toBe('old');
});
