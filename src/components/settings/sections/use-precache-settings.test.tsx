/*
 * Tests usePrecacheSettings when a save fails and when the user types before the load has ended.
 * Both tests share one mocked offline API, which reports 1 and 1 as stored. They also share the
 * offsets that the hook's module remembers after a successful save.
 */
import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { NOTIFY_COMMON_TEXTS, notifyStack } from '@/ui/toasts';
import { usePrecacheSettings } from './use-precache-settings';

/**
 * vi.mock is lifted above the imports, so the object its factory hands out is hoisted as well.
 */
const api = vi.hoisted(() => ({
  getPrecacheSettings: async () => ({ precachePastOffset: 1, precacheFutureOffset: 1 }),
  patchPrecacheSettings: vi.fn(async () => {}),
}));
vi.mock('@/offline', () => ({ whenOfflineApi: async () => api }));
vi.mock('@/telemetry/logger', () => ({ AppLogger: { get: () => ({ error: vi.fn() }) } }));

it('a failed save is told, and leaves the typed period ready for another try', async () => {
  const showError = vi.spyOn(notifyStack, 'showError');
  // Only the next call fails; later saves get the default that succeeds.
  api.patchPrecacheSettings.mockRejectedValueOnce(new Error('The disk is full'));
  const { result } = renderHook(usePrecacheSettings);
  await waitFor(() => expect(result.current.isBusy).toBe(false));

  act(() => result.current.change({ precacheFutureOffset: 3 }));
  await act(() => result.current.save());

  expect(showError).toHaveBeenCalledWith(expect.objectContaining({ error: NOTIFY_COMMON_TEXTS.Error }));
  expect(result.current).toMatchObject({ isBusy: false, offsets: { precacheFutureOffset: 3 } });
});

it('a period typed before the stored one has come stays', async () => {
  // This first round saves 1 and 1, so the second mount starts with remembered offsets and is not
  // busy.
  const first = renderHook(usePrecacheSettings);
  await waitFor(() => expect(first.result.current.isBusy).toBe(false));
  await act(() => first.result.current.save());
  first.unmount();

  const { result } = renderHook(usePrecacheSettings);
  act(() => result.current.change({ precacheFutureOffset: 5 }));
  // The timer fires after the pending promises have settled, so the loaded offsets have had their
  // chance to replace the 5.
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  expect(result.current.offsets).toEqual({ precachePastOffset: 1, precacheFutureOffset: 5 });
});
