/*
 * Builds a complete event from little more than a uid, a calendar and two dates, so that code made
 * for normalized events can draw it before there is a real one. The time range serves as its
 * title, and the uri is put together as for real events, so equal uids and recurrence give an
 * equal uri.
 */
import { Access, AttendeeRole, AttendeeStatus, CalendarType, EventSource } from '@/config';
import { CALENDAR_DEFAULT_COLOR } from '@/config/constants';
import type { DisplayEvent, EventOrganizer, NormalizedEvent } from './calendar-event';
import { formatEventTimeRange } from './format-event-time-range';
import { getEventUri } from './normalize-event';

/**
 * One object shared by all placeholders as their organizer: a change to it would show in each of
 * them.
 */
export const MOCK_ATTENDEE: EventOrganizer = {
  email: 'email',
  name: '',
  role: AttendeeRole.REQUIRED,
  status: AttendeeStatus.NEEDS_ACTION,
};

interface PlaceholderFields {
  uid: string;
  calendar: { uid: string };
  recurrenceID?: string | null;
  /**
   * The title formats these dates in the device's zone, so they must already carry the wall clock
   * to show.
   */
  from: Date;
  to: Date;
  fullDay?: boolean;
}

/** Stands in for an event that is new or still loading. */
export function createPlaceholderEvent({
  uid,
  calendar,
  recurrenceID = null,
  from,
  to,
  fullDay = false,
}: PlaceholderFields): NormalizedEvent<DisplayEvent> {
  // The flags are set here by hand, since normalizeEvent is not run.
  return {
    uid,
    recurrenceID,
    from,
    to,
    fullDay,
    calendar: {
      isMLCostil: false,
      ...calendar,
      color: CALENDAR_DEFAULT_COLOR,
      type: CalendarType.PERSONAL,
      title: '',
      owner: { email: '', name: null },
    },
    uri: getEventUri(uid, calendar.uid, recurrenceID),
    title: formatEventTimeRange(from, to, fullDay),
    status: AttendeeStatus.ACCEPTED,
    access: Access.READ,
    source: EventSource.WEB,
    description: '',
    color: '',
    updatedAt: '',
    location: null,
    call: null,
    reminders: null,
    recurrence: null,
    customProps: null,
    inviteMessageInfo: null,
    inviteMessageAttaches: null,
    attaches: [],
    suggestsEventTime: [],
    organizer: MOCK_ATTENDEE,
    attendeesCount: 0,
    attendeesConnection: { edges: [], pageInfo: { hasNextPage: false } },
    attendeesCanInvite: false,
    isVirtual: false,
    isOrganizer: false,
    isDeleted: false,
    isEditable: false,
    isConfroom: false,
    isAllowedToSuggestAlternativeTime: false,
  };
}
