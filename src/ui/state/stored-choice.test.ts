/*
 * Checks how a stored choice behaves when the storage is slow, silent, failing or changed by
 * another page. Each test builds its own choice over a fake storage that by default answers
 * 'large' and accepts writes.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { createStoredChoice } from './stored-choice';

const storage = vi.hoisted(() => ({ getItemOrThrow: vi.fn(), setItem: vi.fn() }));
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

/**
 * The fallback 'medium' is deliberately not among the sizes that parse knows, so a result of
 * 'medium' shows that the fallback was used.
 */
const sizes = ['small', 'large'];
const createSize = (options?: { storesFallback: boolean }) =>
  createStoredChoice('size', (text) => sizes.find((size) => size === text), 'medium', options);

beforeEach(() => {
  storage.getItemOrThrow.mockReset().mockResolvedValue('large');
  storage.setItem.mockReset().mockResolvedValue(undefined);
});

// For 'huge' the search finds nothing, and null is parsed as empty text with the same result.
// Neither is written back, because `storesFallback` is off here.
it.each([
  ['what is stored', 'large', 'large'],
  ['the fallback for what it does not know', 'huge', 'medium'],
  ['the fallback when nothing is stored', null, 'medium'],
])('is %s', async (_name, stored, expected) => {
  storage.getItemOrThrow.mockResolvedValue(stored);
  const size = createSize();
  expect(await size.read()).toBe(expected);
  expect(size.state.get()).toEqual({ value: expected, loading: false });
  expect(storage.setItem).not.toHaveBeenCalled();
});

it('stores a fallback that is to stay, but not over what could not be read', async () => {
  storage.getItemOrThrow.mockRejectedValueOnce(new Error('no answer')).mockResolvedValue(null);
  const size = createSize({ storesFallback: true });
  // A failed read does not say that nothing is stored, so the fallback must not be written yet.
  await expect(size.read()).rejects.toThrow('no answer');
  expect(size.state.get()).toEqual({ value: 'medium', loading: false });
  expect(storage.setItem).not.toHaveBeenCalled();
  await size.read();
  // The second read got null, which does mean nothing is stored. Reading does not wait for the
  // write that follows, hence the polling.
  await vi.waitFor(() => expect(storage.setItem.mock.calls).toEqual([['size', 'medium']]));
});

it('counts what the storage tells late, and asks again only after a while without a word', async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const open = async () => {
    storage.getItemOrThrow.mockClear().mockRejectedValueOnce(new Error('no answer'));
    const size = createSize();
    await expect(size.read()).rejects.toThrow('no answer');
    expect(size.state.get()).toEqual({ value: 'medium', loading: false });
    // Half of the 6000 ms retry pause, so the storage has still been asked once.
    await vi.advanceTimersByTimeAsync(3000);
    expect(storage.getItemOrThrow).toHaveBeenCalledOnce();
    return size;
  };
  const slow = await open();
  // The second argument of `getItemOrThrow` is the callback for a late answer. Calling it settles
  // the choice and cancels the retry, so a further minute adds no request.
  storage.getItemOrThrow.mock.lastCall?.[1]('small');
  expect(slow.state.get().value).toBe('small');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(storage.getItemOrThrow).toHaveBeenCalledOnce();

  const silent = await open();
  // Without a late answer the retry comes after the pause and gets 'large', which makes two
  // requests. Having succeeded, it plans no other.
  await vi.advanceTimersByTimeAsync(60_000);
  expect(silent.state.get().value).toBe('large');
  expect(storage.getItemOrThrow).toHaveBeenCalledTimes(2);
  expect(storage.setItem).not.toHaveBeenCalled();
});

it('lets a choice win that was made before the stored one was read', async () => {
  const size = createSize();
  const reading = size.read();
  // Choosing drops the pending merge, so the 'large' that arrives afterwards is ignored and the
  // read gives 'small'.
  await size.choose('small');
  expect(await reading).toBe('small');
  expect(storage.setItem.mock.calls).toEqual([['size', 'small']]);
});

it('holds for the page when it cannot be stored', async () => {
  storage.setItem.mockRejectedValue(new Error('full'));
  const size = createSize();
  await expect(size.choose('small')).rejects.toThrow('full');
  // The value was set before the write was tried, and the choice counts as known, so this read
  // does not ask the storage.
  expect(await size.read()).toBe('small');
});

it('stores what was changed while the storage was silent, once it answers', async () => {
  storage.getItemOrThrow.mockRejectedValueOnce(new Error('no answer'));
  const size = createSize();
  // On the fallback 'medium' this update changes nothing. It is kept and run again on the stored
  // 'large', which gives 'small'.
  await expect(size.change((value) => (value === 'large' ? 'small' : value))).rejects.toThrow('no answer');
  expect(await size.read()).toBe('small');
  await vi.waitFor(() => expect(storage.setItem.mock.calls).toEqual([['size', 'small']]));
});

it('takes over what another page has chosen, but not against a choice of its own', async () => {
  const size = createSize();
  await size.read();
  storage.getItemOrThrow.mockResolvedValue('small');
  await size.refresh();
  expect(size.state.get().value).toBe('small');

  storage.getItemOrThrow.mockResolvedValue('huge');
  const refreshing = size.refresh();
  // The refresh has noted the state before `choose` replaces it. Although the value is 'large'
  // both times, the state is a new object, so the late 'huge' is dropped instead of turning into
  // 'medium'.
  await Promise.all([size.choose('large'), refreshing]);
  expect(size.state.get().value).toBe('large');
});
