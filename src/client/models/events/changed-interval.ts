/*
 * Works out the stretch of time that an edit touches; an undefined end is open. ONE starts and
 * ends at the occurrence, ALL is open on both sides.
 */
import type { EventURI } from '@/client/graphql/documents';
import { RecurrenceRange } from '@/config';
import { parseDate } from '@/foundation/dates';
import type { ChangedInterval } from '@/ui/state';

export function getChangedInterval(uri: EventURI, recurrenceRange?: RecurrenceRange | null): ChangedInterval {
  // A missing range counts like FOLLOWING: a start without an end.
  const from =
    uri.recurrenceID && recurrenceRange !== RecurrenceRange.ALL ? parseDate(uri.recurrenceID) : undefined;
  return {
    uid: uri.uid,
    calendarUid: uri.calendar,
    from,
    to: recurrenceRange === RecurrenceRange.ONE ? from : undefined,
  };
}
