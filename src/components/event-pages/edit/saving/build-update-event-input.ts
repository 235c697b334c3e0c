import type { UpdateEventInput } from '@/client/graphql/documents';
import type { EventUpdateInput } from '@/components/event-form';
import { toAttendeeInput, withoutOrganizer } from '@/components/event-services';
import {
  type EventFormField,
  type EventFormState,
  type FormAttendee,
  isAttendeesChanged,
  isCalendarChanged,
  isColorChanged,
  isRecurrenceChanged,
  isReminderChanged,
} from '@/components/form-model';
import { EVENT_NOTE_READ_ENABLED } from '@/config/constants';
import { toIsoString } from '@/foundation/dates';
import { toRecurrenceInput } from '../../to-recurrence-input';
import { followStartDay } from './follow-start-day';

type ToBody = (state: EventFormState) => UpdateEventInput;

const toTimes: ToBody = ({ from, to, fullDay }) => ({
  from: from.toISOString(),
  to: to.toISOString(),
  fullDay,
});

/** What a changed field sends as part of the event itself; null where it travels beside it. */
const BODY: Record<EventFormField, ToBody | null> = {
  from: toTimes,
  to: toTimes,
  fullDay: toTimes,
  // A rule was chosen for the date that the form shows, which need not be the first one of the series.
  recurrence: toTimes,
  title: ({ title }) => ({ title }),
  description: ({ description }) => ({ description }),
  location: ({ location }) => ({ location: { location } }),
  call: ({ call }) => ({ call: { url: call || null } }),
  attaches: ({ attaches }) => ({ attaches: [...attaches] }),
  note: ({ note }) => (EVENT_NOTE_READ_ENABLED ? { note: note ?? { uid: null } } : {}),
  attendeesCanInvite: ({ attendeesCanInvite }) => ({ attendeesCanInvite }),
  attendees: null,
  calendar: null,
  color: null,
  confrooms: null,
  organizerRole: null,
  reminder: null,
};

/**
 * What was not touched stays out. Sent back, it would overwrite more than it seems to: a formatted description with
 * its plain text, or a whole series with the title and the time of the one exception that was open.
 */
const buildBody = (state: EventFormState, changedFields: readonly EventFormField[]): UpdateEventInput =>
  Object.assign({}, ...changedFields.map((field) => BODY[field]?.(state)));

const toGuests = (attendees: readonly FormAttendee[]) => withoutOrganizer(attendees).map(toAttendeeInput);

export function buildUpdateEventInput(
  current: EventFormState,
  initial: EventFormState,
  changedFields: readonly EventFormField[],
): EventUpdateInput {
  const recurrence = isRecurrenceChanged(changedFields)
    ? toRecurrenceInput(current)
    : followStartDay(current, initial);

  return {
    uri: {
      uid: current.uid,
      calendar: initial.calendar.uid,
      recurrenceID: current.recurrenceID ? toIsoString(current.recurrenceID) : null,
    },
    event: buildBody(current, changedFields),
    calendarType: current.calendar.type,
    attendees: isAttendeesChanged(changedFields) ? toGuests(current.attendees) : [],
    initialAttendees: isAttendeesChanged(changedFields) ? toGuests(initial.attendees) : [],
    deletedAttendees: current.deletedAttendees,
    reInvitedAttendees: current.attendees.filter(({ isReInvited }) => isReInvited).map(({ email }) => email),
    organizer: current.organizer,
    initialOrganizer: initial.organizer,
    ...(isCalendarChanged(changedFields) && { newCalendar: current.calendar.uid }),
    // An empty list gives the booked rooms away, so rooms that are merely not known must not look like one.
    ...(changedFields.includes('confrooms') && current.confrooms && { confrooms: current.confrooms }),
    ...(recurrence !== undefined && { recurrence }),
    ...(isReminderChanged(changedFields) && { reminders: current.reminders ?? [] }),
    ...(isColorChanged(changedFields) && { color: current.color }),
  };
}
