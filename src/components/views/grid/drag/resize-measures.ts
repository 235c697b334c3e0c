/*
 * Computes the pixel sizes and offsets of the resize handles, decides when their tooltip has no
 * room, and words its text. Heights depend on the duration, the edge and whether another card
 * touches it. The row's offset also feeds its height, so a change to one moves the other.
 */
import { addMinutes, endOfDay, startOfDay } from 'date-fns';
import { DURATION_15_MIN, DURATION_30_MIN, DURATION_60_MIN } from '@/components/controls';
import { type Interval, MINUTES_IN_HOUR } from '@/foundation/dates';
import { formatMessage, pluralize } from '@/foundation/messages';
import { messages } from '../messages';

/** A handle on an edge that another card touches stays off that card. */
export function getResizeRowHeight(minutes: number, isTopRow: boolean, hasNeighbour: boolean): number {
  const overhang = -getResizeRowOffset(hasNeighbour);
  if (minutes <= DURATION_15_MIN) return (isTopRow ? 2 : 4) + overhang;
  // The height does not simply grow with the duration: before the overhang, 20 minutes give 8, 30
  // to 59 give 6, and 60 or more give 8 again.
  return (minutes >= DURATION_30_MIN && minutes < DURATION_60_MIN ? 6 : 8) + overhang;
}

export function getResizeRowOffset(hasNeighbour: boolean): number {
  return hasNeighbour ? 0 : -2;
}

export function getTopResizeCircleOffset(hasTop: boolean): number {
  return hasTop ? -4 : -2;
}

export function getBottomResizeCircleOffset(hasBottom: boolean): number {
  return hasBottom ? -3 : -1;
}

/** There the tooltip would leave the grid. */
export function isResizeTooltipAtDayEdge(interval: Interval | undefined, isTop: boolean): boolean {
  if (!interval) return false;
  // endOfDay is the last millisecond of the day, so the lower limit is 23:29:59.999 and an end at
  // 23:30 is already past it. Both limits belong to the day of the start, so an end after midnight
  // is past it too.
  return isTop
    ? interval.from < addMinutes(startOfDay(interval.from), DURATION_30_MIN)
    : interval.to > addMinutes(endOfDay(interval.from), -DURATION_30_MIN);
}

export function formatDurationText(totalMinutes: number): string {
  if (totalMinutes < MINUTES_IN_HOUR) return formatMessage(messages.minutes, { minutes: totalMinutes });
  const hours = Math.floor(totalMinutes / MINUTES_IN_HOUR);
  const minutes = totalMinutes % MINUTES_IN_HOUR;
  // 90 gives 1 and 30, while 120 leaves 0 minutes and goes on to the plain count of hours.
  if (minutes) return formatMessage(messages.hoursAndMinutes, { hours, minutes });
  return `${hours} ${formatMessage(pluralize(hours, messages.hourOne, messages.hourFew, messages.hourMany))}`;
}
