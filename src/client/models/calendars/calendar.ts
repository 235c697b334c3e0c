import type {
  CalendarAnswer,
  CalendarsListQueryAnswer,
  CalendarsQueryAnswer,
} from '@/client/graphql/documents';

/** A calendar of the base list. */
export type ListedCalendar = CalendarsListQueryAnswer['calendars'][number];

/** A calendar of the detailed list; it has all that a listed one has. */
export type DetailedCalendar = CalendarsQueryAnswer['calendars'][number];

/** A calendar that was asked for by itself: without `status` and `sortWeight`. */
export type SingleCalendar = CalendarAnswer['calendar'];

export type CalendarAttendee = DetailedCalendar['attendees'][number];
