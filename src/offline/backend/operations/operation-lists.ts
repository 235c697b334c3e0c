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

/** Those about calendars themselves, with what is changed or asked for: changes of one calendar are sent in their order. */
export const CALENDAR_OPERATIONS: Readonly<Record<string, 'settings' | 'existence'>> = {
  CreateCalendar: 'existence',
  DeleteCalendar: 'existence',
  // A calendar that is declined goes with all its events.
  ReactCalendarMutation: 'existence',
  UpdateCalendar: 'settings',
  UpdateCalendarAttendees: 'settings',
  Calendar: 'settings',
};

/** The operations that the local backend answers, by their names. */
export const OFFLINE_OPERATIONS = [
  ...Object.keys(CALENDAR_OPERATIONS),
  'CalendarsQuery',
  'CalendarsListQuery',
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
