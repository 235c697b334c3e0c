/*
 * Cuts meetings to the shown hours, compares them with the edited event and words their times.
 * `cutToWindow` has to run first, because `getIntersection` and `describeBusyTime` rely on a cut
 * `start` beside `startTime` and `endTime` as booked.
 */
import { max, min } from 'date-fns';
import type { RepeatInterval } from '../api/records';
import type { BookingI18n } from '../dictionary';
import { getDayWindow } from '../time/day-window';
import { formatClock } from '../time/zone';
import type { NewBooking, TimelineMeeting } from './timeline-records';

export function cutToWindow(
  meetings: readonly TimelineMeeting[],
  { from, to }: RepeatInterval,
): TimelineMeeting[] {
  // Both comparisons include the edge, so a meeting that ends exactly at `from` stays, with no
  // length.
  return meetings
    .filter(({ start, end }) => start <= to && end >= from)
    .map((meeting) => ({ ...meeting, start: max([meeting.start, from]), end: min([meeting.end, to]) }));
}

/**
 * A new event without an id matches no meeting, since a number never equals undefined.
 */
export function isSameBooking(meeting: TimelineMeeting, newBooking: NewBooking | undefined): boolean {
  return meeting.id === newBooking?.id;
}

/** Intervals that only touch give one of no length. */
export function getIntersection(
  meeting: TimelineMeeting,
  newBooking: NewBooking | undefined,
): RepeatInterval | null {
  if (!newBooking || isSameBooking(meeting, newBooking)) return null;
  const from = max([meeting.start, newBooking.start]);
  const to = min([meeting.endTime, newBooking.endTime]);
  return from <= to ? { from, to } : null;
}

export function describeBusyTime(
  { start, startTime, endTime }: TimelineMeeting,
  timezone: string | undefined,
  i18n: BookingI18n,
) {
  // The cut `start` picks the day; an uncut one from the day before would pick that day's window.
  const shown = getDayWindow(start, timezone);
  if (startTime < shown.from && endTime > shown.to) return i18n('wholeDay');
  return `${formatClock(start, timezone)} — ${formatClock(endTime, timezone)}`;
}
