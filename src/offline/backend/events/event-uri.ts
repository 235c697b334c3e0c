import { CalendarType } from '../api/enums';
import { type Instant, toEpochMs } from '../dates/zoned-dates';

/** Names a stored event; with a `recurrenceID`, one occurrence of a series by its original start. */
export interface EventUri {
  eventUID: string;
  calendarUID: string;
  recurrenceID?: Instant | null;
}

function joinKey(parts: readonly (string | number | null | undefined)[]): string {
  return parts.filter((part) => part !== undefined && part !== null && part !== '').join(':');
}

function toOccurrencePart(recurrenceID: Instant | null | undefined): number | null {
  return recurrenceID ? toEpochMs(recurrenceID) : null;
}

/** The primary key of an event: one event in two calendars is two records. */
export function makeOid(eventUID: string, calendarUID: string, recurrenceID?: Instant | null): string {
  return joinKey([eventUID, calendarUID, toOccurrencePart(recurrenceID)]);
}

export function uriToOid({ eventUID, calendarUID, recurrenceID }: EventUri): string {
  return makeOid(eventUID, calendarUID, recurrenceID);
}

/** The key of the series that the uri's occurrence belongs to. */
export function uriToMasterOid({ eventUID, calendarUID }: EventUri): string {
  return makeOid(eventUID, calendarUID);
}

/** Ties together the copies of one event that lie in calendars of one type. */
export function makeShid(eventUID: string, calendarType: string, recurrenceID?: Instant | null): string {
  return joinKey([eventUID, calendarType, toOccurrencePart(recurrenceID)]);
}

/** Finds the copy that the user keeps in a personal calendar of an event shared with them. */
export function uriToPersonalShid({ eventUID, recurrenceID }: EventUri): string {
  return makeShid(eventUID, CalendarType.PERSONAL, recurrenceID);
}

export function uriToPersonalMasterShid({ eventUID }: EventUri): string {
  return makeShid(eventUID, CalendarType.PERSONAL);
}
