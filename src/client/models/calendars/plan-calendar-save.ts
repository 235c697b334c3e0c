import { type DocumentNode, gql } from '@apollo/client/core';
import { CALENDAR_ATTENDEES } from '@/config/constants';
import {
  buildCalendarAttendeeMutations,
  type CalendarAccessEntry,
  toCurrentAttendees,
} from './calendar-attendee-mutations';
import { diffObjects, hasDefinedValues } from './calendar-changes';

export interface EditedCalendar {
  attendees?: readonly CalendarAccessEntry[];
}

interface CalendarSavePlan {
  mutation: DocumentNode;
  variables: Record<string, unknown>;
  attendeesToAdd: CalendarAccessEntry[];
}

/**
 * The one mutation for all that an edit has changed; nothing when it has changed nothing. The server may hold any of the
 * old calendars: what differs from one of them is sent. Attendees are compared with those whom it has `stored`, if given.
 */
export function planCalendarSave(
  uid: string,
  oldCalendars: readonly EditedCalendar[],
  newCalendar: EditedCalendar,
  stored?: readonly CalendarAccessEntry[],
): CalendarSavePlan | undefined {
  const { attendees: _attendees, ...changes } = Object.assign(
    {},
    ...oldCalendars.map((oldCalendar) => diffObjects(oldCalendar, newCalendar)),
  );
  const oldLists = oldCalendars.map(({ attendees = [] }) => attendees);
  const { deleteMutations, addMutations, changeMutations, attendeesToAdd } = buildCalendarAttendeeMutations(
    uid,
    stored ? toCurrentAttendees(stored, oldLists, newCalendar.attendees ?? []) : oldLists[0],
    newCalendar.attendees,
  );
  const attendeeFields = CALENDAR_ATTENDEES
    ? [...deleteMutations, ...addMutations, ...changeMutations].join('\n')
    : '';
  if (!hasDefinedValues(changes)) {
    return attendeeFields
      ? {
          mutation: gql(`mutation UpdateCalendarAttendees {\n${attendeeFields}\n}`),
          variables: {},
          attendeesToAdd,
        }
      : undefined;
  }
  const text = `mutation UpdateCalendar($uid: UID!, $calendar: UpdateCalendarInput!) {
updateCalendar(uid: $uid, calendar: $calendar) {
  uid title description color freebusyEnabled shareReminders receiveSharedReminders
}
${attendeeFields}
}`;
  return { mutation: gql(text), variables: { uid, calendar: changes }, attendeesToAdd };
}
