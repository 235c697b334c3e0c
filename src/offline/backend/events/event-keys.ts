/*
 * Derives the store's keys from an event's ids, times and recurrence. The recurrence kind comes
 * first because it decides which length counts: that of the series rule for a master, end minus
 * start for the rest. The length then picks the span class.
 */
import type { Event } from '../api/schema.generated';
import { toEpochMs, toIsoUtcSeconds } from '../dates/zoned-dates';
import { getLongestSeriesMs } from '../recurrence/series-length';
import type { EventCalendar, EventKeys, RecurrenceKind } from './event-record';
import { makeOid, makeShid } from './event-uri';
import { toSpanClass } from './span-class';

type KeyedEvent = Pick<Event, 'uid' | 'from' | 'to' | 'recurrence' | 'recurrenceID'> &
  Partial<Pick<Event, 'fullDay'>> & { calendar: EventCalendar };

/**
 * A `recurrenceID` without a `recurrence` still gives "no"; an override has to carry both.
 */
function toRecurrenceKind({ recurrence, recurrenceID }: KeyedEvent): RecurrenceKind {
  if (!recurrence) return 'no';
  return recurrenceID ? 'override' : 'master';
}

/** The event with everything that the store looks it up by. Whatever changes an event ends with this. */
export function withEventKeys<T extends KeyedEvent>(event: T): Omit<T, keyof EventKeys> & EventKeys {
  const { uid, calendar, recurrenceID, fullDay = false } = event;
  const recurrenceKind = toRecurrenceKind(event);
  const fromTs = toEpochMs(event.from);
  const toTs = toEpochMs(event.to);
  const lengthMs = recurrenceKind === 'master' ? getLongestSeriesMs({ ...event, fullDay }) : toTs - fromTs;
  // Stored without its place in time, the event would never be found again.
  if (Number.isNaN(lengthMs)) throw new RangeError('Invalid time value');
  // The derived members follow the spread to replace old keys the event may carry. Three days
  // exceed the 2-day limit but not the 32-day one, so `spanClass` is 1; an infinite length gets 3.
  return {
    ...event,
    oid: makeOid(uid, calendar.uid, recurrenceID),
    shid: makeShid(uid, calendar.type, recurrenceID),
    calendarID: calendar.uid,
    calendarType: calendar.type,
    recurrenceID: recurrenceID ? toIsoUtcSeconds(recurrenceID) : null,
    fromTs,
    toTs,
    recurrenceIdTs: recurrenceID ? toEpochMs(recurrenceID) : -1,
    recurrenceKind,
    spanClass: toSpanClass(lengthMs),
  };
}
