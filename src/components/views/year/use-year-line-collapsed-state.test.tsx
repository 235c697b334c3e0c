import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useYearLineCollapsedState } from './use-year-line-collapsed-state';

const storage = vi.hoisted(() => ({ getItemOrThrow: vi.fn(), setItem: vi.fn() }));
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

const openPage = async () => (await act(async () => renderHook(useYearLineCollapsedState))).result.current;

it('keeps a folded list, on the screen and in the storage, when a read has no answer', async () => {
  storage.getItemOrThrow.mockResolvedValueOnce('true').mockRejectedValueOnce(new Error('no answer'));
  expect(await openPage()).toMatchObject({ isCollapsed: true, loading: false });
  expect(await openPage()).toMatchObject({ isCollapsed: true, loading: false });
  expect(storage.getItemOrThrow).toHaveBeenCalledTimes(2);
  expect(storage.setItem).not.toHaveBeenCalled();
});
