/** What the calendar asks for without ever getting a local answer that says something. */
export const STUBBED_OPERATIONS = ['IntersectingEvents', 'FreebusyQuery', 'FetchAttendeesEvent'];

/** Root fields that only the server can answer for: the local answer is empty. */
export const STUBBED_FIELDS = [
  'freebusy',
  'freebusySingle',
  'intersectingEvents',
  'seriesByEvent',
  'seriesByRRule',
];

/** The operations that the local backend answers, by their names. */
export const OFFLINE_OPERATIONS = [
  'Calendar',
  'CalendarsQuery',
  'CalendarsListQuery',
  'DeleteCalendar',
  'CreateCalendar',
  'UpdateCalendar',
  'UpdateCalendarAttendees',
  'ReactCalendarMutation',
  'FetchEvents',
  'FetchEventsLite',
  'FetchEvent',
  'FetchAttendeesEvent',
  'SearchEvents',
  'FetchInbox',
  'FetchHasInboxEvents',
  'FetchHasInboxEventsWithEvents',
  'DeleteEvent',
  'CreateEvent',
  'UpdateEvent',
  'UpdateReminders',
  'ReactEvent',
  'ComplaintSpam',
  'ChangeOrganizer',
  'UserQuery',
  'HolidaysQuery',
  ...STUBBED_OPERATIONS,
];
