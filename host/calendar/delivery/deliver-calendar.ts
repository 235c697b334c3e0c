/*
 * Carries a changed calendar between its owner and the people it is shared with. A change by
 * somebody who is not among the leaders sends only their status up to the leaders; a change by a
 * leader sends the calendar down to the others as copies. Both ways compare with what the receiver
 * has stored and write nothing when it is the same.
 */
import deepEqual from 'fast-deep-equal';
import {
  AttendeeStatus,
  type CalendarAttendee,
  CalendarInviteType,
  type CalendarRecord,
  CalendarType,
} from '@/offline/backend';
import type { Account } from '../world/account';
import type { Change } from '../world/change-log';
import { replaceRecords, toStoredRecords } from './event-chain';
import { toMemberCopy } from './event-copies';
import { findOthers, type People } from './people';

export async function deliverCalendar(people: People, account: Account, change: Change): Promise<void> {
  const { calendar: uid, leaders } = change;
  // Undefined once the calendar is deleted, which still has to be delivered: the owner then sees a
  // refusal, and members lose their copy.
  const calendar = await account.backend.calendarService.findCalendar({ uid });
  if (!leaders.includes(account.email)) {
    for (const owner of await findOthers(people, leaders, account))
      await tellOwner(owner, account, uid, calendar);
    return;
  }
  const others = await findOthers(people, change.people, account);
  if (others.length === 0) return;
  await people.quietly(async () => {
    for (const member of others) await tellMember(member, account, uid, calendar);
  });
}

function findAttendee(
  calendar: CalendarRecord | undefined,
  { email }: Account,
): CalendarAttendee | undefined {
  return calendar?.attendees.find(({ user }) => user.email === email);
}

/** The owner sees who has taken the calendar; to throw it away is to decline it. */
async function tellOwner(
  owner: Account,
  member: Account,
  uid: string,
  calendar: CalendarRecord | undefined,
): Promise<void> {
  const status = calendar?.status ?? AttendeeStatus.DECLINED;
  const owned = await owner.backend.calendarService.findCalendar({ uid });
  const attendee = findAttendee(owned, member);
  // Somebody who is not on the owner's list is not added by this, and a status already known
  // causes no write.
  if (!attendee || attendee.status === status) return;
  // The patch works on the attendees as stored at that moment and replaces one status, so the
  // entries of the others stay as they are.
  await owner.backend.calendarService.patchCalendar(uid, [
    (stored) => ({
      ...stored,
      attendees: stored.attendees.map((other) =>
        other.user.email === member.email ? { ...other, status } : other,
      ),
    }),
  ]);
}

/** The calendar as somebody has it with whom it is shared: its colour and reminders are their own. */
function toSharedCalendar(
  calendar: CalendarRecord,
  attendee: CalendarAttendee,
  previous: CalendarRecord | undefined,
): CalendarRecord {
  const isByLink = attendee.inviteType === CalendarInviteType.TOKEN;
  // The order matters: the owner's record is spread first, and the fields below it override what
  // must not carry over, such as the sharing tokens and the default mark. On the first delivery
  // there is no previous copy, so the colour is the owner's and the reminders are empty.
  return {
    ...calendar,
    type: isByLink ? CalendarType.SHARED_BY_TOKEN : CalendarType.SHARED,
    access: attendee.access,
    status: attendee.status,
    isDefault: false,
    isDefaultKey: 0,
    sharingToken: null,
    publicAccessToken: null,
    color: previous?.color ?? calendar.color,
    reminders: previous?.reminders ?? [],
    sortWeight: previous?.sortWeight ?? calendar.sortWeight,
    hiddenStatus: previous?.hiddenStatus ?? {},
    receiveSharedReminders: previous?.receiveSharedReminders ?? true,
    freebusyEnabled: previous?.freebusyEnabled ?? false,
  };
}

function isSameCalendar(first: CalendarRecord, second: CalendarRecord | undefined): boolean {
  // Going through JSON drops fields that are undefined, so a record that has such a field equals
  // one that lacks it. The etag is blanked because it alone is no difference worth a write. A
  // missing record stays undefined and so differs from any calendar.
  const toComparable = (record?: CalendarRecord) =>
    record && JSON.parse(JSON.stringify({ ...record, etag: '' }));
  return deepEqual(toComparable(first), toComparable(second));
}

async function tellMember(
  member: Account,
  owner: Account,
  uid: string,
  calendar: CalendarRecord | undefined,
): Promise<void> {
  const { calendarDb, calendarService } = member.backend;
  const previous = await calendarService.findCalendar({ uid });
  // Somebody else's calendar that happens to have the same id.
  if (previous && previous.owner.email !== owner.email) return;
  const attendee = findAttendee(calendar, member);
  // Covers both a deleted calendar and a member taken off the list. The owner was compared before
  // this, so a calendar of the member's own with the same id is not deleted.
  if (!calendar || !attendee) {
    if (previous) await calendarService.deleteCalendar({ uid });
    return;
  }
  // Whoever has thrown it away does not get it again, unless they are invited anew.
  if (!previous && attendee.status === AttendeeStatus.DECLINED) return;

  const shared = toSharedCalendar(calendar, attendee, previous);
  if (isSameCalendar(shared, previous)) return;
  // Stored ahead of the events, which are copied on the first delivery too, as there is no
  // previous access to match.
  await calendarDb.use('calendar').put([shared]);
  // Whether they may change the events depends on the calendar.
  if (previous?.access !== shared.access) await copyEvents(member, owner, shared);
}

/**
 * Rebuilds all the member's events of this calendar from the owner's, using the calendar as the
 * member has it, with their access. What the member had is read first, since it serves both in
 * making the copies and as the set they replace.
 */
async function copyEvents(member: Account, owner: Account, calendar: CalendarRecord): Promise<void> {
  const findEvents = ({ backend }: Account) =>
    backend.eventService.eventStore.find({ index: 'calendarIndex', keys: [calendar.uid] });
  const stored = toStoredRecords(await findEvents(member));
  const reader = { account: member, source: owner, calendar, stored };
  const copies = (await findEvents(owner)).map((event) => toMemberCopy(event, reader));
  await replaceRecords(member, stored, copies);
}
