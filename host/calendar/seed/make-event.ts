import { createHash } from 'node:crypto';
import { MS_IN_DAY, MS_IN_MINUTE } from '@/foundation/dates';
import {
  type AttendeeStatus,
  attendeeStatusPatch,
  type CalendarRecord,
  type EventInput,
  type EventRecord,
  fromWallClock,
  startOfWallDay,
  toIsoDateTime,
  toWallClock,
  withEventKeys,
} from '@/offline/backend';
import { toRoomEntries } from '../rooms/event-rooms';
import type { Account } from '../world/account';
import { createMaster } from '../world/create-master';

/** When the seed is sown: its days are counted from then. */
export interface SeedMoment {
  now: number;
  timezone: string;
}

export interface SeedEvent extends Partial<Omit<EventInput, 'attendees'>> {
  title: string;
  /** From today. */
  day: number;
  /** "10:30"; a whole day without. */
  time?: string;
  /** Minutes, or whole days. */
  length?: number;
  /** E-mails and what each has answered. */
  guests?: Record<string, AttendeeStatus>;
  /** Times of a series that were taken out, by day. */
  without?: number[];
  /** Times of a series that are different. */
  exceptions?: { on: number; title?: string; time?: string; length?: number }[];
  /** What no client can set. */
  members?: Partial<EventRecord>;
}

/** The instant of a time of day, or the midnight in Greenwich that stands for a whole day. */
function toInstant(day: number, time: string | undefined, { now, timezone }: SeedMoment): number {
  const date = startOfWallDay(toWallClock(now, timezone)) + day * MS_IN_DAY;
  if (!time) return date;
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return fromWallClock(date + (hours * 60 + minutes) * MS_IN_MINUTE, timezone);
}

export function toInterval(
  { day, time, length }: Pick<SeedEvent, 'day' | 'time' | 'length'>,
  moment: SeedMoment,
) {
  const from = toInstant(day, time, moment);
  const to = time ? from + (length ?? 60) * MS_IN_MINUTE : from + (length ?? 1) * MS_IN_DAY;
  return { from: toIsoDateTime(from, moment.timezone), to: toIsoDateTime(to, moment.timezone) };
}

function toUid(calendarUid: string, { title, day }: SeedEvent): string {
  return createHash('sha1').update(`${calendarUid} ${title} ${day}`).digest('hex').slice(0, 32).toUpperCase();
}

function toRecords(event: SeedEvent, calendar: CalendarRecord, moment: SeedMoment): EventRecord[] {
  const { title, guests = {}, without = [], exceptions = [], members } = event;
  const attendees = Object.keys(guests).map((email) => ({ email, role: 'REQUIRED' as const }));
  const input: EventInput = {
    attendeesCanInvite: true,
    ...event,
    uid: event.uid ?? toUid(calendar.uid, event),
    description: event.description ?? '',
    ...toInterval(event, moment),
    fullDay: !event.time,
    attendees,
  };
  const exdates = without.map((day) => new Date(toInstant(day, event.time, moment)).toISOString());
  const created = createMaster({ input, exdates, calendar, user: calendar.owner, moment });
  const answered = Object.entries(guests).reduce(
    (record, [email, status]) => attendeeStatusPatch({ status }, { email })(record),
    created,
  );
  const master: EventRecord = { ...answered, confrooms: toRoomEntries(event.confrooms ?? [], 0), ...members };
  const changed = exceptions.map(({ on, ...change }) =>
    withEventKeys({
      ...master,
      title: change.title ?? title,
      ...toInterval({ ...event, ...change, day: on }, moment),
      recurrenceID: new Date(toInstant(on, event.time, moment)).toISOString(),
    }),
  );
  return [master, ...changed];
}

/** Puts events into a calendar as if they had long been there. */
export async function sowEvents(
  { backend }: Account,
  calendarUid: string,
  events: readonly SeedEvent[],
  moment: SeedMoment,
): Promise<void> {
  const calendar = await backend.eventToCalendarService.getCalendarUnsafe(calendarUid);
  const records = events.flatMap((event) => toRecords(event, calendar, moment));
  await backend.eventService.edit((transaction) => transaction.put(records));
}
