/*
 * Checks two rules of the draft storage: nothing is written without a known user, and a slow read
 * cannot put old drafts back over newer ones. The second test forces the overlap with a local lock
 * and one delayed read.
 */
import { expect, it, vi } from 'vitest';
import { selectDrafts } from '@/components/form-services';
import { createLocalLocks } from '@/storage/db';
import { getKeyValueStorage } from '@/storage/key-value';
import { changeStoredDrafts, getDraftsFromStorage } from './draft-storage';

it('keeps no draft while nobody knows whose it is: the next person without a name would find it', async () => {
  vi.stubGlobal('CURRENT_USER', { email: '' });
  expect(await changeStoredDrafts(() => ({}))).toBe(false);
  // Null rather than an empty map shows that the refused change wrote nothing.
  expect(await getDraftsFromStorage()).toBeNull();

  vi.stubGlobal('CURRENT_USER', { email: 'anna@korvalo.example' });
  expect(await changeStoredDrafts(() => ({}))).toBe(true);
  expect(await getDraftsFromStorage()).toEqual({});
});

it('does not go back to what was there while a draft was being saved', async () => {
  const withLock = createLocalLocks();
  const request = (name: string, _options: object, work: (lock: object) => unknown) =>
    withLock(name, () => work({}));
  vi.stubGlobal('navigator', { ...navigator, locks: { request } });
  vi.stubGlobal('CURRENT_USER', { email: 'anna@korvalo.example' });
  // Stores an empty map first, so that the slow read has an older state to bring back.
  await changeStoredDrafts(() => ({}));
  const storage = await getKeyValueStorage();
  const read = storage.getItemOrThrow.bind(storage);
  // Delays only the first read by 50 ms, after it has fetched its text; the read inside the later
  // change runs at normal speed.
  vi.spyOn(storage, 'getItemOrThrow').mockImplementationOnce(async (key) => {
    const text = await read(key);
    await new Promise((resolve) => setTimeout(resolve, 50));
    return text;
  });
  const draft = { title: 'Lunch', from: '2027-03-17', to: '2027-03-17', calendar: {}, attendees: [] };
  // Not awaited, so that the change starts while this read is under way and has to wait for the
  // lock.
  const list = getDraftsFromStorage();
  await changeStoredDrafts(() => ({ lunch: draft }) as never);
  await list;
  expect(Object.keys(selectDrafts() ?? {})).toEqual(['lunch']);
});
