import { Access, type EventRecord, isSharedCalendarEvent } from '@/offline/backend';
import type { Account } from '../world/account';
import type { Change } from '../world/change-log';
import { findRecords, replaceRecords, toStoredRecords } from './event-chain';
import { toCopy, toGuestCopies } from './event-copies';
import { findOthers, type People } from './people';

type EventChange = Change & { event: string };

export async function deliverEvent(people: People, account: Account, change: EventChange): Promise<void> {
  const records = await findRecords(account, change.event);
  const chain = records.filter(({ calendarID }) => calendarID === change.calendar);
  await tellMembers(people, account, change, chain);

  if (!change.leaders.includes(account.email)) return;
  // The event may only have moved to another calendar of the organizer.
  const current = chain.length > 0 ? chain : records.filter((record) => !isSharedCalendarEvent(record));
  const guests = await findOthers(people, [...change.leaders, ...change.people], account);
  if (guests.length === 0) return;
  await people.quietly(async () => {
    for (const guest of guests) await tellGuest(guest, change.event, current);
  });
}

/** Those who share the calendar have the event in it. */
async function tellMembers(
  people: People,
  account: Account,
  { calendar: calendarUid, event: uid, leaders }: EventChange,
  chain: readonly EventRecord[],
): Promise<void> {
  const calendar = await account.backend.calendarService.findCalendar({ uid: calendarUid });
  if (!calendar || calendar.access === Access.READ) return;
  const emails = [calendar.owner.email, ...calendar.attendees.map(({ user }) => user.email)];
  for (const member of await findOthers(people, emails, account)) {
    const tell = () => tellMember(member, calendarUid, uid, chain);
    // Only the organizer has others to tell: the guests.
    await (leaders.includes(member.email) ? tell() : people.quietly(tell));
  }
}

async function tellMember(
  member: Account,
  calendarUid: string,
  uid: string,
  chain: readonly EventRecord[],
): Promise<void> {
  const calendar = await member.backend.calendarService.findCalendar({ uid: calendarUid });
  if (!calendar) return;
  const records = await findRecords(member, uid);
  const stored = toStoredRecords(records.filter(({ calendarID }) => calendarID === calendarUid));
  const access = calendar.access === Access.READ ? Access.READ : Access.FULL;
  const reader = { email: member.email, calendar, access, stored };
  const copies = chain.map((record) => toCopy(record, reader));
  await replaceRecords(member, stored, copies);
}

/** A guest has the event in a calendar of their own, at first in the default one. */
async function tellGuest(guest: Account, uid: string, chain: readonly EventRecord[]): Promise<void> {
  const { eventToCalendarService } = guest.backend;
  const own = (await findRecords(guest, uid)).filter((record) => !isSharedCalendarEvent(record));
  const stored = toStoredRecords(own);
  const calendar = own[0]
    ? await eventToCalendarService.getCalendarUnsafe(own[0].calendarID)
    : await eventToCalendarService.getDefaultCalendarUnsafe();
  const copies = toGuestCopies(chain, { email: guest.email, calendar, access: Access.WRITE, stored });
  await replaceRecords(guest, stored, copies);
}
