import { descriptionFormat, type FetchEventsVariables } from '@/client/graphql/documents';
import { ATTENDEES_PAGINATION, MAX_FIRST_EVENTS } from '@/config/constants';
import type { Interval } from '@/foundation/dates';

/** How many attendees come with an event. */
export const FIRST_ATTENDEES_DEFAULT = ATTENDEES_PAGINATION ? 3 : 100;

interface EventsQuestion extends Interval {
  /** Uids; all calendars without them. */
  calendars?: readonly string[];
  first?: number;
  firstAttendees?: number;
}

/** What a view asks the server for its events. */
export function getEventsVariables({
  from,
  to,
  calendars,
  first = MAX_FIRST_EVENTS,
  firstAttendees = FIRST_ATTENDEES_DEFAULT,
}: EventsQuestion): FetchEventsVariables {
  return {
    from: from.toISOString(),
    to: to.toISOString(),
    ...(calendars && { calendars: [...calendars] }),
    firstAttendees,
    ...(first && { first }),
    ...descriptionFormat,
  };
}
