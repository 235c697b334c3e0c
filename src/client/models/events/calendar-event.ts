import type { FetchEventsAnswer, FetchEventsLiteAnswer } from '@/client/graphql/documents';
import type { DateValue } from '@/foundation/dates';

/** An event as the API gives it: `from` and `to` are ISO texts, for a full-day event UTC midnights. */
export type CalendarEvent = FetchEventsAnswer['events'][number];

/** Enough for a dot on a day. */
export type LiteEvent = FetchEventsLiteAnswer['events'][number];

export type EventCalendar = CalendarEvent['calendar'];
export type EventOrganizer = CalendarEvent['organizer'];
/** A node of an event's `attendeesConnection`. */
export type EventAttach = CalendarEvent['attaches'][number];

/** As much of an event as says when it is. */
export interface EventTimes {
  from: DateValue;
  to: DateValue;
  fullDay?: CalendarEvent['fullDay'] | null;
}

export type WithDates<E> = Omit<E, 'from' | 'to'> & { from: Date; to: Date };

/** An event with the dates that it is drawn with. */
export type DisplayEvent = WithDates<CalendarEvent>;

/** What follows from an event, the user and the settings. */
interface EventTraits {
  uri: string;
  call: string | null;
  isEditable: boolean;
  isConfroom: boolean;
  isAllowedToSuggestAlternativeTime: boolean;
}

export type NormalizedEvent<E = CalendarEvent> = E & EventTraits;
