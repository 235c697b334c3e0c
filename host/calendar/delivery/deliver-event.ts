import { Access, type Calendar, type EventRecord, isSharedCalendarEvent } from '@/offline/backend';
import type { Account } from '../world/account';
import type { Change } from '../world/change-log';
import { findFormer, findRecords, replaceRecords, toStoredRecords } from './event-chain';
import { toGuestCopies, toMemberCopy } from './event-copies';
import { findOthers, type People } from './people';

type EventChange = Change & { event: string };

export async function deliverEvent(people: People, account: Account, change: EventChange): Promise<void> {
  const records = await findRecords(account, change.event);
  const chain = records.filter(({ calendarID }) => calendarID === change.calendar);
  await tellMembers(people, account, change, chain);

  if (!change.leaders.includes(account.email)) return;
  // What a guest shares of the event does not count.
  const own = records.filter((record) => !isSharedCalendarEvent(record));
  const changed = own.filter(({ calendarID }) => calendarID === change.calendar);
  // It may only have moved to another calendar of the organizer.
  const original = changed.length > 0 ? changed : own;
  // Whoever was taken out of one time of a series is a guest of the others only.
  const invited = original.flatMap(({ attendees }) => attendees.map(({ email }) => email));
  for (const guest of await findOthers(people, [...change.leaders, ...change.people, ...invited], account)) {
    const tell = () => tellGuest(guest, account, change, original);
    if (!change.leaders.includes(guest.email)) await tell();
    else {
      // Whoever takes the event over has nothing new for the guests yet, but for those who share the calendar.
      const taken = await people.quietly(tell);
      if (taken[0]) await tellMembers(people, guest, { ...change, calendar: taken[0].calendarID }, taken);
    }
  }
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
    const tell = () => tellMember(member, account, { calendar, uid, chain });
    // Only the organizer has others to tell: the guests.
    await (leaders.includes(member.email) ? tell() : people.quietly(tell));
  }
}

async function tellMember(
  member: Account,
  source: Account,
  { calendar: changed, uid, chain }: { calendar: Calendar; uid: string; chain: readonly EventRecord[] },
): Promise<void> {
  const calendar = await member.backend.calendarService.findCalendar({ uid: changed.uid });
  if (calendar?.owner.email !== changed.owner.email) return;
  const records = await findRecords(member, uid);
  const stored = toStoredRecords(records.filter(({ calendarID }) => calendarID === calendar.uid));
  const former = toStoredRecords(await findFormer(member, chain));
  const reader = { account: member, source, calendar, stored, former };
  const copies = chain.map((record) => toMemberCopy(record, reader));
  await replaceRecords(member, stored, copies);
}

/** A guest has the event in a calendar of their own, at first in the default one. */
async function tellGuest(
  guest: Account,
  source: Account,
  { event: uid, leaders }: EventChange,
  original: readonly EventRecord[],
): Promise<EventRecord[]> {
  const { eventToCalendarService } = guest.backend;
  const own = (await findRecords(guest, uid)).filter((record) => !isSharedCalendarEvent(record));
  // Whoever knows the id of somebody's event must not write over it by making one of the same id.
  if (own.some(({ organizer }) => !leaders.includes(organizer.email))) return [];
  const stored = toStoredRecords(own);
  const before = (await findFormer(guest, original)).filter((record) => !isSharedCalendarEvent(record));
  const [known] = [...own, ...before];
  const calendar = known
    ? await eventToCalendarService.getCalendarUnsafe(known.calendarID)
    : await eventToCalendarService.getDefaultCalendarUnsafe();
  const former = toStoredRecords(before);
  const copies = toGuestCopies(original, { account: guest, source, calendar, stored, former });
  await replaceRecords(guest, stored, copies);
  return copies;
}
