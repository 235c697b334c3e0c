import { keyBy } from 'es-toolkit';
import { useCallback } from 'react';
import type { ConfroomOverlaps } from '@/booking';
import { ConfroomStatus } from '@/booking/confroom-status';
import { useCanSaveUnchecked } from '../can-save-unchecked';
import { setConfroomOverlaps } from '../store/confrooms-actions';

function withoutTakenAtOtherTimes(overlaps: ConfroomOverlaps, fromMs: number): ConfroomOverlaps {
  const known = Object.values(overlaps).filter(
    ({ status, overlaps: starts }) =>
      status !== ConfroomStatus.BUSY || starts.some((start) => start.getTime() === fromMs),
  );
  return keyBy(known, ({ confroomId }) => confroomId);
}

/** Until the planner knows of a new time, it tells of an older one. Without a network that could go on for hours. */
export function useReportOverlaps(fromMs: number): (overlaps: ConfroomOverlaps) => void {
  const canSaveUnchecked = useCanSaveUnchecked();
  return useCallback(
    (overlaps) =>
      void setConfroomOverlaps(canSaveUnchecked ? withoutTakenAtOtherTimes(overlaps, fromMs) : overlaps),
    [canSaveUnchecked, fromMs],
  );
}
