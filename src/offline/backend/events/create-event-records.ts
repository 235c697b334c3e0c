/*
 * Builds the records of an event made on the device, before the server has seen it. The target
 * calendar's owner becomes the organizer and joins the attendees, then times, recurrence and keys
 * are derived in the user's timezone. The same builder runs once for the target calendar and, for
 * a user who is a guest there, again for their default calendar; what differs follows from whose
 * calendar it is given.
 */
import type { EveryMember } from '@/foundation/plain-data';
import { Access, AttendeeRole, AttendeeStatus, DescType, EventSource } from '../api/enums';
import type {
  AttendeeInput,
  Calendar,
  EventInput,
  PublicUser,
  Recurrence,
  RecurrenceInput,
} from '../api/schema.generated';
import type { UserMoment } from '../dates/user-moment';
import { toFullDayIsoDateTime, toIsoDateTime } from '../dates/zoned-dates';
import { upsertArrayItem } from '../merge/upsert-array-item';
import { normalizeFreq, normalizeWeekdays } from '../recurrence/normalize-recurrence';
import { withEventKeys } from './event-keys';
import type { EventRecord } from './event-record';
import { componentTypeOf } from './event-tests';
import { toAttendee, toAttendeeEdge, toOrganizer } from './new-attendee';

/**
 * The spread comes first so that the normalized members replace the raw ones. An `until` is
 * converted in the same zone as the event's bounds; a missing or empty one becomes null.
 */
function toRecurrence(input: RecurrenceInput, timezone: string): Recurrence {
  return {
    ...input,
    freq: normalizeFreq(input.freq),
    weekdays: normalizeWeekdays(input.weekdays),
    until: input.until ? toIsoDateTime(input.until, timezone) : null,
  };
}

/** The organizer takes part in the event, first unless the input already lists them. */
function withOrganizer(
  attendees: readonly AttendeeInput[],
  { email, name }: PublicUser,
): (AttendeeInput & { name?: string })[] {
  return upsertArrayItem<AttendeeInput & { name?: string }>({
    array: attendees,
    newItem: { email, role: AttendeeRole.REQUIRED, ...(name ? { name } : {}) },
    // People are matched by the exact email, so a difference in letter case makes two attendees.
    isEqual: (attendee, organizer) => attendee.email === organizer.email,
    appendStrategy: 'unshift',
  });
}

interface CreateEventOptions {
  input: EventInput;
  /**
   * Its owner becomes the organizer, even when the user is somebody else.
   */
  target: Calendar;
  /**
   * Gets a record only when the user is a guest in the target calendar.
   */
  defaultCalendar: Calendar;
  user: PublicUser;
  /**
   * One moment serves both records, so their `updatedAt` is the same.
   */
  moment: UserMoment;
}

function newEventRecord(
  { input, target, user, moment }: CreateEventOptions,
  calendar: Calendar,
  access: Access,
): EveryMember<EventRecord> {
  const { now, timezone } = moment;
  const organizer = target.owner;
  const fullDay = Boolean(input.fullDay);
  // Both bounds go through the same converter, so an event never has one whole-day bound and one
  // timed bound.
  const toBound = fullDay ? toFullDayIsoDateTime : toIsoDateTime;
  const isOrganizer = organizer.email === user.email;
  // False for the target calendar's record, whose owner is the organizer: the two conditions then
  // exclude each other. True for the copy in a calendar the user owns when somebody else
  // organizes. An invitation takes its reminders from the calendar, has no color and waits for an
  // answer.
  const isInvitation = calendar.owner.email === user.email && !isOrganizer;
  // The status follows the spread and so is always set here: the organizer has accepted, everybody
  // else has yet to answer. Two guests listed without the organizer give three attendees, which is
  // also the `attendeesCount`.
  const attendees = withOrganizer(input.attendees ?? [], organizer).map((attendee) => ({
    ...attendee,
    status: attendee.email === organizer.email ? AttendeeStatus.ACCEPTED : AttendeeStatus.NEEDS_ACTION,
  }));
  const descType = input.descType ?? DescType.TEXT;

  // The keys are spread first, so a member added below must not bear the name of one, or it would
  // replace the derived value.
  return {
    ...withEventKeys({
      uid: input.uid,
      from: toBound(input.from, timezone),
      to: toBound(input.to, timezone),
      fullDay,
      calendar,
      recurrence: input.recurrence ? toRecurrence(input.recurrence, timezone) : null,
    }),
    __createdInOffline: 1,
    splitFrom: null,
    title: input.title,
    description: input.description ?? '',
    color: isInvitation ? '' : (input.color ?? ''),
    reminders: (isInvitation ? calendar.reminders : input.reminders) ?? [],
    access,
    status: isInvitation ? AttendeeStatus.NEEDS_ACTION : AttendeeStatus.ACCEPTED,
    source: input.source ?? EventSource.WEB,
    componentType: componentTypeOf(calendar),
    attendeesCount: attendees.length,
    attendees: attendees.map(toAttendee),
    attendeesConnection: {
      pageInfo: { hasNextPage: false, hasPreviousPage: false, startCursor: '', endCursor: '' },
      edges: attendees.map((attendee) => toAttendeeEdge(attendee, attendee.email === organizer.email)),
    },
    attendeesCanInvite: Boolean(input.attendeesCanInvite),
    organizer: toOrganizer(organizer),
    attaches: input.attaches ?? [],
    call: input.call ?? null,
    location: input.location ?? null,
    chat: input.chat ?? null,
    note: input.note?.uid ? { uid: input.note.uid } : null,
    updatedAt: toIsoDateTime(now, timezone),
    timeReserved: input.timeReserved ?? calendar.freebusyEnabled,
    payload: input.payload ?? null,
    isDeleted: false,
    isVirtual: false,
    isOrganizer,
    suggestsEventTime: [],
    confrooms: [],
    intersectingEvents: [],
    hasConfrooms: Boolean(input.confrooms?.length),
    descType,
    isDescriptionHTML: descType === DescType.HTML,
    durationText: '',
    ampToken: '',
    inviteMessageAttaches: null,
    inviteMessageInfo: null,
    customProps: { advent: false, intranet: {}, MLData: null, MLPhone: null, specProject: null },
  };
}

/**
 * The records of a new event. One made in somebody else's calendar with the user among the attendees also gives
 * the user a copy of their own, in the default calendar.
 */
export function createEventRecords(options: CreateEventOptions): [EventRecord, ...EventRecord[]] {
  const { target, defaultCalendar, user } = options;
  const event = newEventRecord(options, target, Access.FULL);
  // The organizer is among the attendees too, so without the first condition an owner would get a
  // second record of their own event. If A makes an event in B's calendar and lists A, the result
  // is B's record with full access, then A's invitation with write access.
  const isGuest =
    target.owner.email !== user.email && event.attendees.some(({ email }) => email === user.email);
  return isGuest ? [event, newEventRecord(options, defaultCalendar, Access.WRITE)] : [event];
}
