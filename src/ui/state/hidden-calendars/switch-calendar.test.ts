/*
 * Checks hiding and showing calendars against a fake storage whose text lives in `disk`. One test
 * makes taps overtake slow writes, the other makes the first read fail.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { sleep } from '@/foundation/async';

/**
 * Calls to `vi.mock` are moved above the imports, so the object its factory uses has to be hoisted
 * too.
 */
const storage = vi.hoisted(() => ({ getItemOrThrow: vi.fn(), setItem: vi.fn() }));
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

async function start(stored: string) {
  const disk = { text: stored };
  // The first write is the slowest.
  let delayMs = 30;
  storage.getItemOrThrow.mockReset().mockImplementation(async () => disk.text);
  storage.setItem.mockReset().mockImplementation(async (_key: string, text: string) => {
    // The writes take 20, 10 and 0 ms in turn. Started side by side, the first would finish last
    // and leave its old text on the disk.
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
  await sleep(1);
  // The list goes from a to a,b to a,b,c, and showing b leaves a,c.
  await Promise.all([
    first,
    hideCalendar({ uid: 'b' }),
    hideCalendar({ uid: 'c' }),
    showCalendar({ uid: 'b' }),
  ]);
  expect(hiddenCalendarsState.get().uids).toEqual(['a', 'c']);
  expect(disk.text).toBe('a,c');

  storage.setItem.mockClear();
  // Calendar a is hidden already, so the switch returns before it reaches the storage.
  await hideCalendar({ uid: 'a' });
  expect(storage.setItem).not.toHaveBeenCalled();
});

it('does not write over a list whose read failed, and merges once it can', async () => {
  const { disk, hideCalendar, showCalendar, hiddenCalendarsState } = await start('old,a');
  // Makes the first read fail, which is the one that hiding needs before it may write.
  storage.getItemOrThrow.mockRejectedValueOnce(new Error('no answer'));
  await hideCalendar({ uid: 'a' });
  expect(hiddenCalendarsState.get().uids).toEqual(['a']);
  expect(disk.text).toBe('old,a');

  // This read succeeds with "old,a". Both pending changes are replayed on it: hiding a keeps old,a
  // and showing it leaves old.
  await showCalendar({ uid: 'a' });
  expect(hiddenCalendarsState.get().uids).toEqual(['old']);
  expect(disk.text).toBe('old');
});
