import type { EventURI } from '../api/schema.generated';
import type { EventUri } from '../events/event-uri';

/** An event as the schema's arguments name it. */
export type EventUriInput = EventURI;

export function toEventUri({ uid, calendar, recurrenceID }: EventUriInput): EventUri {
  return { eventUID: uid, calendarUID: calendar, recurrenceID };
}
