/*
 * Checks against a mocked storage that a failed read is repeated and a good answer kept.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useYearLineCollapsedState } from './use-year-line-collapsed-state';

/**
 * Hoisted because vi.mock is lifted above ordinary declarations.
 */
const storage = vi.hoisted(() => ({ getItemOrThrow: vi.fn(), setItem: vi.fn() }));
vi.mock('@/storage/key-value', () => ({ getKeyValueStorage: async () => storage }));

const openPage = async () => (await act(async () => renderHook(useYearLineCollapsedState))).result.current;

it('asks again for a folded list when a read had no answer, and then keeps it', async () => {
  // One failure, then one answer: a further read would give undefined, so the last opening passes
  // on the kept value.
  storage.getItemOrThrow.mockRejectedValueOnce(new Error('no answer')).mockResolvedValueOnce('true');
  await openPage();
  await vi.waitFor(async () => expect(await openPage()).toMatchObject({ isCollapsed: true, loading: false }));
  expect(await openPage()).toMatchObject({ isCollapsed: true, loading: false });
  expect(storage.setItem).not.toHaveBeenCalled();
});
