/*
 * Finds the pending change with the same event and calendar uid, then tests the occurrence's start
 * against its range.
 */
import type { ChangedInterval } from '@/ui/state';

/** Whether a change that is being saved touches this occurrence. */
export function isEventInUpdateIntervals(
  event: { uid: string; from: Date; calendar: { uid: string } },
  updateIntervals: readonly ChangedInterval[] = [],
): boolean {
  const interval = updateIntervals.find(
    ({ uid, calendarUid }) => uid === event.uid && calendarUid === event.calendar.uid,
  );
  if (!interval) return false;
  // Both ends are inclusive, and a missing end leaves that side open.
  return (!interval.from || interval.from <= event.from) && (!interval.to || interval.to >= event.from);
}
