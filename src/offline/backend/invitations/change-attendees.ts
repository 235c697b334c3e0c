import { RecurrenceRange } from '../api/enums';
import type { AppendAttendeeInput, Calendar, DeleteAttendeeInput, PublicUser } from '../api/schema.generated';
import type { RangeRequest } from '../editing/choose-range';
import { deleteEvent } from '../editing/delete-event';
import type { EventTransaction } from '../editing/event-transaction';
import { type ExtraPatches, updateEvent } from '../editing/update-event';
import type { EventRecord } from '../events/event-record';
import { isPersonalCalendarEvent, isSharedCalendarEvent } from '../events/event-tests';
import type { EventUri } from '../events/event-uri';
import { appendAttendeePatch, deleteAttendeePatch } from '../patches/attendee-patches';
import { copyRecurrentEventAsInvite } from './copy-as-invite';

export interface AttendeeRequest<I> extends RangeRequest {
  input: I;
}

/** Changes who comes, and nothing else of the event. */
export function updateAttendees(
  events: EventTransaction,
  { uri, recurrenceRange }: RangeRequest,
  attendee: ExtraPatches['attendee'],
): Promise<EventRecord> {
  return updateEvent(events, { uri, recurrenceRange, input: {} }, { attendee });
}

/** The later part of a series became a series of its own, all of which is meant from then on. */
function getRangeAfterSplit(range: RecurrenceRange | null | undefined): RecurrenceRange | null | undefined {
  return range === RecurrenceRange.FOLLOWING ? RecurrenceRange.ALL : range;
}

function toUri({ uid, calendarID }: EventRecord, { recurrenceID }: EventUri): EventUri {
  return { eventUID: uid, calendarUID: calendarID, recurrenceID };
}

/** Those who add themselves to an event of a shared calendar get an invitation in their own, if that is given. */
export async function appendAttendee(
  events: EventTransaction,
  request: AttendeeRequest<AppendAttendeeInput>,
  ownCalendar?: Calendar,
): Promise<EventRecord> {
  const { uri, recurrenceRange, input } = request;
  const patch = appendAttendeePatch(input);
  const changed = await updateAttendees(events, request, patch);
  const changedUri = toUri(changed, uri);

  if (changed.attendeesCanInvite && isPersonalCalendarEvent(changed)) {
    // The others see the event in a calendar that is shared with them.
    const shared = await events.getMaybeSharedEvent(changedUri);
    if (shared) await updateAttendees(events, { uri: toUri(shared, uri), recurrenceRange }, patch);
  }
  if (ownCalendar && isSharedCalendarEvent(changed)) {
    await copyRecurrentEventAsInvite(events, changedUri, getRangeAfterSplit(recurrenceRange), ownCalendar);
  }
  return changed;
}

/** Those who leave an event of a shared calendar lose their own copy, too. */
export async function deleteAttendee(
  events: EventTransaction,
  request: AttendeeRequest<DeleteAttendeeInput>,
  user: PublicUser,
): Promise<EventRecord> {
  const { uri, recurrenceRange, input } = request;
  const changed = await updateAttendees(events, request, deleteAttendeePatch(input));
  if (!isSharedCalendarEvent(changed) || input.attendee !== user.email) return changed;

  const copy = await events.findPersonalCopy(toUri(changed, uri));
  if (copy) {
    await deleteEvent(events, {
      uri: toUri(copy, uri),
      recurrenceRange: getRangeAfterSplit(recurrenceRange),
    });
  }
  return changed;
}
