/*
 * Answers questions about time: when people are busy, which events overlap a given one, and when a
 * series comes round. Busy times and overlaps both start from findTimes for one account and keep
 * only events in calendars which that account owns, then filter them by their own rules. The
 * series questions do not use findTimes: one searches a calendar through the event service, the
 * other expands a rule that need not belong to a stored event.
 */
import {
  AttendeeStatus,
  type EventArguments,
  type EventRecord,
  type EventWithCalendar,
  expandOccurrences,
  type RootArguments,
  toEventUri,
} from '@/offline/backend';
import type { Account } from '../world/account';
import { type EventTime, findTimes } from '../world/find-times';
import { toInstants } from '../world/to-instants';
import type { ApiResolvers } from './api-call';
import { findIfAny } from './find-if-any';

type FreebusyArguments = Omit<RootArguments['freebusy'], 'forUsers'>;

/** What others do in calendars that they share takes none of the user's time. */
const isOwn =
  ({ email }: Account) =>
  ({ event }: EventTime) =>
    event.calendar.owner.email === email;

function isExcluded(
  { uid, recurrenceID }: EventRecord | EventWithCalendar,
  { excludeUID, excludeRecurrenceDate }: FreebusyArguments,
): boolean {
  // Without excludeUID nothing is left out, as no uid equals undefined.
  if (uid !== excludeUID) return false;
  // With no recurrence date the whole series is left out, otherwise only the time that starts at
  // the same instant: 12:00+02:00 and 10:00Z match. A record without recurrenceID parses to NaN,
  // which equals nothing, so it still counts as busy.
  return !excludeRecurrenceDate || Date.parse(recurrenceID ?? '') === Date.parse(excludeRecurrenceDate);
}

const toText = (instant: number) => new Date(instant).toISOString();

/** When a person has no time. Of people who do not use this calendar nothing is known. */
async function findBusy(account: Account | undefined, user: string, args: FreebusyArguments) {
  const busy: Record<'freebusy' | 'tentative', { from: string; to: string }[]> = {
    freebusy: [],
    tentative: [],
  };
  // The answer has the same shape as for somebody who is free all the time.
  if (!account) return { user, ...busy };
  const times = await findTimes(account, { from: Date.parse(args.from), to: Date.parse(args.to) });
  for (const { event, from, to } of times.filter(isOwn(account))) {
    if (!event.timeReserved || !event.calendar.freebusyEnabled || isExcluded(event, args)) continue;
    const isCertain = event.status === AttendeeStatus.ACCEPTED;
    // Every status other than ACCEPTED that gets this far counts as tentative.
    busy[isCertain ? 'freebusy' : 'tentative'].push({ from: toText(from), to: toText(to) });
  }
  return { user, ...busy };
}

/** What else the user has at the time of an event. */
export async function findIntersecting(
  account: Account,
  asked: Pick<EventRecord, 'uid' | 'from' | 'to' | 'fullDay'>,
  { onlyTimeReserved }: EventArguments['intersectingEvents'],
) {
  const times = await findTimes(account, toInstants(asked, account.timezone));
  // The comparison is by uid, so other times of the same series do not count as overlapping.
  return times
    .filter(isOwn(account))
    .map(({ event }) => event)
    .filter(({ uid, timeReserved }) => uid !== asked.uid && (timeReserved || !onlyTimeReserved));
}

/** Questions about time: whose is taken, what overlaps, when a series comes round. */
export const busyResolvers: ApiResolvers = {
  // Answers keep the order of forUsers. One that fails makes the whole field fail.
  freebusy: ({ forUsers, ...args }, { world }) =>
    Promise.all(forUsers.map(async (user) => findBusy(await world.findAccount(user), user, args))),

  freebusySingle: async ({ forUser, ...args }, { world }) =>
    findBusy(await world.findAccount(forUser), forUser, args),

  intersectingEvents: ({ events, onlyTimeReserved }, { account }) =>
    Promise.all(
      events.map(async (uri) => {
        const event = await findIfAny(account, toEventUri(uri));
        // An event that is gone gives an empty list, so answers still match the asked events by
        // position.
        return event ? findIntersecting(account, event, { onlyTimeReserved }) : [];
      }),
    ),

  seriesByEvent: async ({ eventUID, calendarUID, start, end }, { account }) => {
    const events = await account.backend.eventService.findEvents({
      interval: { from: start, to: end },
      calendars: [calendarUID],
      buildVirtual: true,
      showDeclined: true,
    });
    // The service is asked for the whole calendar in the interval, with each time of a series as
    // an event of its own; the series is picked out here.
    return events.filter(({ uid }) => uid === eventUID);
  },

  seriesByRRule: ({ recurrence, start, end }, { account: { timezone } }) => {
    // Only the starts are wanted, so the series gets no length: it ends when it begins.
    const series = { from: start, to: start, fullDay: false, recurrence };
    const transform = (occurrence: number) => new Date(occurrence).toISOString();
    return expandOccurrences(series, { interval: { from: start, to: end }, transform, timezone });
  },
};
