import { AttendeeStatus } from '../api/enums';
import type {
  AppendAttendeeInput,
  AttendeeInput,
  DeleteAttendeeInput,
  PublicUser,
  ReactEventWithStatusInput,
  ReInviteAttendeeInput,
} from '../api/schema.generated';
import { toEpochMs } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import { toAttendee, toAttendeeEdge } from '../events/new-attendee';
import { upsertArrayItem } from '../merge/upsert-array-item';
import { mapAttendees, withAttendees } from './map-attendees';

type Patch = (record: EventRecord) => EventRecord;

/** Somebody invited twice is asked again, not listed twice. */
export function appendAttendeePatch({ attendee: { email, role } }: AppendAttendeeInput): Patch {
  const invited = { email, role, status: AttendeeStatus.NEEDS_ACTION };
  return (record) =>
    withAttendees(
      record,
      upsertArrayItem({
        array: record.attendees,
        newItem: toAttendee(invited),
        isEqual: (attendee) => attendee.email === email,
      }),
      upsertArrayItem({
        array: record.attendeesConnection.edges,
        newItem: toAttendeeEdge(invited, false),
        isEqual: ({ node }) => node.email === email,
      }),
    );
}

export function deleteAttendeePatch({ attendee: email }: DeleteAttendeeInput): Patch {
  return (record) =>
    withAttendees(
      record,
      record.attendees.filter((attendee) => attendee.email !== email),
      record.attendeesConnection.edges.filter(({ node }) => node.email !== email),
    );
}

export function updateAttendeePatch({ email, role }: AttendeeInput): Patch {
  return (record) =>
    mapAttendees(record, (attendee) => (attendee.email === email ? { ...attendee, role } : attendee));
}

function withStatus(record: EventRecord, email: string, status: AttendeeStatus): EventRecord {
  return mapAttendees(record, (attendee) => (attendee.email === email ? { ...attendee, status } : attendee));
}

export function reInviteAttendeePatch({ attendee: { email } }: ReInviteAttendeeInput): Patch {
  return (record) => withStatus(record, email, AttendeeStatus.NEEDS_ACTION);
}

/** The user's answer as the other attendees see it. */
export function attendeeStatusPatch(
  { status }: Pick<ReactEventWithStatusInput, 'status'>,
  user: PublicUser,
): Patch {
  return (record) => withStatus(record, user.email, status);
}

/** The user's answer in an event of their own calendar. */
export function reactionPatch(
  { status }: Pick<ReactEventWithStatusInput, 'status'>,
  user: PublicUser,
): Patch {
  return (record) => ({ ...withStatus(record, user.email, status), status });
}

interface FirstAnswer {
  series: EventRecord | undefined;
  user: PublicUser;
  /** Of the time at which the user has answered. */
  recurrenceID?: string | null;
}

/**
 * For the first answer to a series, which is asked for without a range: what was said of other single times stays, and those
 * that take place at hours of their own go on waiting for an answer to these.
 */
export function withoutOwnAnswers(answer: Patch, { series, user, recurrenceID }: FirstAnswer): Patch {
  const getStatus = ({ attendees }: EventRecord) =>
    attendees.find(({ email }) => email === user.email)?.status ?? AttendeeStatus.NEEDS_ACTION;
  const named = recurrenceID ? toEpochMs(recurrenceID) : undefined;
  const hasOwnHours = ({ fromTs, toTs, recurrenceIdTs }: EventRecord) =>
    fromTs !== recurrenceIdTs || (series && toTs - fromTs !== series.toTs - series.fromTs);
  return (record) => {
    const { recurrenceKind, recurrenceIdTs } = record;
    const status = getStatus(record);
    const isOther = recurrenceKind === 'override' && recurrenceIdTs !== named;
    const isAsked = status === AttendeeStatus.NEEDS_ACTION;
    const isOnItsOwn = isAsked ? hasOwnHours(record) : status !== (series && getStatus(series));
    return isOther && isOnItsOwn ? record : answer(record);
  };
}
