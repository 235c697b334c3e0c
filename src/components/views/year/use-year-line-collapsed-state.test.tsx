import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useYearLineCollapsedState } from './use-year-line-collapsed-state';

const storage = vi.hoisted(() => ({ getItem: vi.fn(), setItem: vi.fn(), isUnanswered: vi.fn() }));
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

const openPage = async () => (await act(async () => renderHook(useYearLineCollapsedState))).result.current;

it('keeps a folded list, on the screen and in the storage, when a read has no answer', async () => {
  storage.getItem.mockResolvedValueOnce('true').mockResolvedValueOnce(null);
  expect(await openPage()).toMatchObject({ isCollapsed: true, loading: false });
  storage.isUnanswered.mockReturnValue(true);
  expect(await openPage()).toMatchObject({ isCollapsed: true, loading: false });
  expect(storage.getItem).toHaveBeenCalledTimes(2);
  expect(storage.setItem).not.toHaveBeenCalled();
});
