/*
 * Builds the record for a calendar made on this device, with defaults for much of what the input
 * leaves out. The owner is first merged into the invited people, and the merged list is then
 * turned into attendees with their statuses. Nothing is stored here; the caller gets the plain
 * record.
 */
import { Access, AttendeeStatus, CalendarInviteType, CalendarType } from '../api/enums';
import type {
  CalendarAttendee,
  CalendarAttendeeInput,
  CalendarInput,
  PublicUser,
} from '../api/schema.generated';
import type { CalendarRecord } from '../database/calendar-db';
import { upsertArrayItem } from '../merge/upsert-array-item';

interface Invited extends CalendarAttendeeInput {
  name?: string;
  isOwner?: boolean;
}

export function toCalendarAttendee({ email, name, access, isOwner }: Invited): CalendarAttendee {
  return {
    user: { email, name: name ?? '' },
    access,
    status: isOwner ? AttendeeStatus.ACCEPTED : AttendeeStatus.NEEDS_ACTION,
    inviteType: CalendarInviteType.DIRECT,
  };
}

function toAttendees(invited: readonly Invited[], { email, name }: PublicUser): CalendarAttendee[] {
  // The merge comes before the mapping, because isOwner decides the status and is not carried over
  // into the attendee.
  return upsertArrayItem<Invited>({
    array: invited,
    newItem: { email, name: name ?? '', access: Access.FULL, isOwner: true },
    // Compared exactly, so 'Ann@x' and 'ann@x' count as two people.
    isEqual: (attendee, owner) => attendee.email === owner.email,
    appendStrategy: 'unshift',
  }).map(toCalendarAttendee);
}

/** The calendar that a user makes for themselves and those whom they invite to it. */
export function newCalendar(input: CalendarInput, owner: PublicUser, defaultColor: string): CalendarRecord {
  const { uid, title, description, reminders, sortWeight } = input;
  // isDefault and isDefaultKey have to agree, since the default calendar is looked up by the key.
  return {
    uid,
    title,
    description,
    reminders,
    sortWeight,
    isDefault: false,
    isDefaultKey: 0,
    access: Access.FULL,
    status: AttendeeStatus.ACCEPTED,
    type: input.calendarType ?? CalendarType.PERSONAL,
    owner: { email: owner.email, name: owner.name },
    color: input.color ?? defaultColor,
    attendees: toAttendees(input.attendees ?? [], owner),
    freebusyEnabled: input.freebusyEnabled ?? false,
    shareReminders: input.shareReminders ?? false,
    receiveSharedReminders: true,
    etag: '',
    catalogPath: '',
    hiddenStatus: {},
    isMLCostil: false,
    isUnsubscribable: false,
    image: null,
    sharingToken: null,
    sync: null,
    __createdInOffline: 1,
  };
}
