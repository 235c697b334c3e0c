import type { EventUri } from '../events/event-uri';

/** An event as the schema's arguments name it. */
export interface EventUriInput {
  uid: string;
  calendar: string;
  recurrenceID?: string | null;
}

export function toEventUri({ uid, calendar, recurrenceID }: EventUriInput): EventUri {
  return { eventUID: uid, calendarUID: calendar, recurrenceID };
}
