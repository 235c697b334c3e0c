/*
 * Small questions about an event, answered from its calendar's type or its times. The calendar
 * tests read the `calendarType` key of a record, while `componentTypeOf` takes the calendar itself
 * and so works before a record exists.
 */
import { CalendarType, ComponentType } from '../api/enums';
import type { UpdateEventInput } from '../api/schema.generated';
import { timeOfDayDiffers } from '../dates/zoned-dates';
import { getSeriesTimezone } from '../recurrence/schedule';
import type { EventRecord } from './event-record';

export function isSharedCalendarEvent({ calendarType }: Pick<EventRecord, 'calendarType'>): boolean {
  return calendarType === CalendarType.SHARED || calendarType === CalendarType.SHARED_BY_TOKEN;
}

export function isPersonalCalendarEvent({ calendarType }: Pick<EventRecord, 'calendarType'>): boolean {
  return calendarType === CalendarType.PERSONAL;
}

export function componentTypeOf({ type }: { type: CalendarType }): ComponentType {
  return type === CalendarType.TASKS ? ComponentType.TASK : ComponentType.EVENT;
}

/** Another date at the same time of day is no change; whole days in place of hours, or the reverse, are one. */
export function isTimeOfDayChanged(
  record: Pick<EventRecord, 'from' | 'to' | 'fullDay'>,
  { from, to, fullDay }: Pick<UpdateEventInput, 'from' | 'to' | 'fullDay'>,
  timezone: string,
): boolean {
  // An update that leaves `fullDay` out counts as keeping it, hence the test for a real boolean.
  if ((from || to) && typeof fullDay === 'boolean' && fullDay !== record.fullDay) return true;
  // Both bounds are compared by the clocks of one zone. There, 10:00 moved to 10:00 the next day
  // gives false, to 11:00 true. A bound missing from the update is not compared.
  const seriesTimezone = getSeriesTimezone(record, timezone);
  return (
    Boolean(from && timeOfDayDiffers(record.from, from, seriesTimezone)) ||
    Boolean(to && timeOfDayDiffers(record.to, to, seriesTimezone))
  );
}
