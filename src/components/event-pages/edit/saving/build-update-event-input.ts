import type { UpdateEventInput } from '@/client/graphql/documents';
import type { EventUpdateInput } from '@/components/event-form';
import type { EventFormField, EventFormState, FormAttendee } from '@/components/form-model';
import { toAttendeeInput, withoutOrganizer } from '@/components/services';
import { EVENT_NOTE_READ_ENABLED } from '@/config/constants';
import { toIsoString } from '@/foundation/dates';
import { toRecurrenceInput } from '../../to-recurrence-input';
import { followStartWeekday } from './follow-start-weekday';

type IsChanged = (...fields: EventFormField[]) => boolean;

/**
 * What was not touched stays out. Sent back, it would overwrite more than it seems to: a formatted description with
 * its plain text, or a whole series with the title and the time of the one exception that was open.
 */
function buildBody(state: EventFormState, isChanged: IsChanged): UpdateEventInput {
  const { title, from, to, fullDay, description, location, call, attaches, note, attendeesCanInvite } = state;
  return {
    ...(isChanged('from', 'to', 'fullDay') && { from: from.toISOString(), to: to.toISOString(), fullDay }),
    ...(isChanged('title') && { title }),
    ...(isChanged('description') && { description }),
    ...(isChanged('location') && { location: { location } }),
    ...(isChanged('call') && { call: { url: call || null } }),
    ...(isChanged('attaches') && { attaches: [...attaches] }),
    ...(isChanged('note') && EVENT_NOTE_READ_ENABLED && { note: note ?? { uid: null } }),
    ...(isChanged('attendeesCanInvite') && { attendeesCanInvite }),
  };
}

const toGuests = (attendees: readonly FormAttendee[]) => withoutOrganizer(attendees).map(toAttendeeInput);

export function buildUpdateEventInput(
  current: EventFormState,
  initial: EventFormState,
  changedFields: readonly EventFormField[],
): EventUpdateInput {
  const isChanged: IsChanged = (...fields) => fields.some((field) => changedFields.includes(field));
  const recurrence = isChanged('recurrence') ? current.recurrence : followStartWeekday(current, initial);

  return {
    uri: {
      uid: current.uid,
      calendar: initial.calendar.uid,
      recurrenceID: current.recurrenceID ? toIsoString(current.recurrenceID) : null,
    },
    event: buildBody(current, isChanged),
    calendarType: current.calendar.type,
    attendees: isChanged('attendees') ? toGuests(current.attendees) : [],
    initialAttendees: isChanged('attendees') ? toGuests(initial.attendees) : [],
    deletedAttendees: current.deletedAttendees,
    reInvitedAttendees: current.attendees.filter(({ isReInvited }) => isReInvited).map(({ email }) => email),
    organizer: current.organizer,
    initialOrganizer: initial.organizer,
    ...(isChanged('calendar') && { newCalendar: current.calendar.uid }),
    // An empty list gives the booked rooms away, so rooms that are merely not known must not look like one.
    ...(isChanged('confrooms') && current.confrooms && { confrooms: current.confrooms }),
    ...(recurrence && { recurrence: toRecurrenceInput(recurrence) }),
    ...(isChanged('reminder') && { reminders: current.reminders ?? [] }),
    ...(isChanged('color') && { color: current.color }),
  };
}
