import { act, renderHook, waitFor } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { NOTIFY_COMMON_TEXTS, notifyStack } from '@/ui/toasts';
import { usePrecacheSettings } from './use-precache-settings';

vi.mock('@/offline', () => ({
  whenOfflineApi: async () => ({
    getPrecacheSettings: async () => ({ precachePastOffset: 1, precacheFutureOffset: 1 }),
    patchPrecacheSettings: () => Promise.reject(new Error('The disk is full')),
  }),
}));
vi.mock('@/telemetry/logger', () => ({ AppLogger: { get: () => ({ error: vi.fn() }) } }));

it('a failed save is told, and leaves the typed period ready for another try', async () => {
  const showError = vi.spyOn(notifyStack, 'showError');
  const { result } = renderHook(usePrecacheSettings);
  await waitFor(() => expect(result.current.isBusy).toBe(false));

  act(() => result.current.change({ precacheFutureOffset: 3 }));
  await act(() => result.current.save());

  expect(showError).toHaveBeenCalledWith(expect.objectContaining({ error: NOTIFY_COMMON_TEXTS.Error }));
  expect(result.current).toMatchObject({ isBusy: false, offsets: { precacheFutureOffset: 3 } });
});
