import {
  Access,
  AttendeeStatus,
  type Calendar,
  type EventRecord,
  isSharedCalendarEvent,
  makeOid,
  readInZone,
  withEventKeys,
} from '@/offline/backend';
import type { Account } from '../world/account';
import { isSameRecord, type StoredRecords } from './event-chain';

interface Reader {
  account: Account;
  /** Where the event is read from. */
  source: Account;
  calendar: Calendar;
  /** What they have of it so far, by oid. */
  stored: StoredRecords;
  /** The same of the series that it was split off. */
  former?: StoredRecords;
}

/** The event as a guest has it: colour, reminders and the answer are their own. */
function toCopy(
  record: EventRecord,
  { account, source, calendar, stored, former = stored }: Reader,
): EventRecord {
  const { uid, type } = calendar;
  const { email, timezone } = account;
  const read = readInZone(record, source.timezone, timezone);
  const copy = withEventKeys({ ...read, calendar: { uid, type } });
  const { recurrenceID } = record;
  const splitFrom = record.splitFrom ?? '';
  // A time of a series that is changed by itself begins as the guest has the series.
  const previous =
    stored.get(copy.oid) ??
    stored.get(makeOid(record.uid, uid)) ??
    former.get(makeOid(splitFrom, uid, recurrenceID)) ??
    former.get(makeOid(splitFrom, uid));
  const isOrganizer = record.organizer.email === email;
  const answer = record.attendees.find((attendee) => attendee.email === email)?.status;
  return {
    ...copy,
    isOrganizer,
    access: isOrganizer ? Access.FULL : Access.WRITE,
    status: answer ?? AttendeeStatus.ACCEPTED,
    color: previous?.color ?? '',
    reminders: previous?.reminders ?? calendar.reminders ?? [],
    timeReserved: previous?.timeReserved ?? true,
  };
}

/** The event as somebody has it with whom its calendar is shared, or, changed by one of those, as the owner has it. */
export function toMemberCopy(record: EventRecord, member: Reader): EventRecord {
  const copy = toCopy(record, member);
  const previous = member.stored.get(copy.oid);
  if (!isSharedCalendarEvent(copy)) return { ...copy, access: previous?.access ?? Access.FULL };
  return {
    ...copy,
    // An invitation is nobody's to change here, and the owner's alone to answer.
    access:
      record.access === Access.FULL && member.calendar.access !== Access.READ ? Access.FULL : Access.READ,
    // Those who are invited themselves answer in a calendar of their own.
    status: previous?.status ?? AttendeeStatus.ACCEPTED,
  };
}

/** The organizer's event as a guest has it, who may be invited to some times of a series only. */
export function toGuestCopies(chain: readonly EventRecord[], guest: Reader): EventRecord[] {
  const isInvited = ({ attendees }: EventRecord) =>
    attendees.some(({ email }) => email === guest.account.email);
  const copies = chain.filter(isInvited).map((record) => toCopy(record, guest));
  // Whoever has thrown a declined invitation away does not get it again.
  const isDeclined = copies.every(({ status }) => status === AttendeeStatus.DECLINED);
  if (guest.stored.size === 0 && isDeclined) return [];

  const without = chain.flatMap((record) => (isInvited(record) ? [] : (record.recurrenceID ?? [])));
  const withExdates = copies.map((copy) => {
    const { recurrence, recurrenceKind } = copy;
    if (recurrenceKind !== 'master' || !recurrence || without.length === 0) return copy;
    return { ...copy, recurrence: { ...recurrence, exdates: [...(recurrence.exdates ?? []), ...without] } };
  });
  return [...withExdates, ...getOwnExceptions(withExdates, guest.stored)];
}

/** Reminders or a colour of one time of a series, which last as long as the series stays as it is. */
function getOwnExceptions(copies: readonly EventRecord[], stored: StoredRecords): EventRecord[] {
  const master = copies.find(({ recurrenceKind }) => recurrenceKind === 'master');
  if (!master || !isSameRecord(master, stored.get(master.oid))) return [];
  const known = new Set(copies.map(({ oid }) => oid));
  return [...stored.values()].filter(({ oid }) => !known.has(oid));
}
