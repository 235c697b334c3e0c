/*
 * Works out what the planner's notes say about the chosen rooms. One function finds the date up to
 * which the rooms can be booked, the other picks and fills the headline from counts of room
 * statuses. The current time is not looked at, so the caller has to drop the occurrences that are
 * over.
 */
import { addHours, max, min } from 'date-fns';
import type { Confroom, RepeatInterval } from '../api/records';
import { ConfroomStatus } from '../confroom-status';
import type { BookingI18n } from '../dictionary';
import { getCountedWord } from '../texts/plural';

export interface ConfroomWithOverlaps extends Confroom {
  status?: ConfroomStatus;
  overlaps: readonly Date[];
}

function getBookedUntil(
  { daysLimit, overlaps }: ConfroomWithOverlaps,
  repeats: readonly RepeatInterval[],
): Date | null {
  // Compared as timestamps, because a `Set` would tell apart two `Date` objects of the same
  // moment.
  const taken = new Set(overlaps.map(Number));
  const free = repeats.map(({ from }) => from).filter((start) => !taken.has(start.getTime()));
  if (!daysLimit || free.length === 0) return null;
  // The limit runs from the first free start, in days of 24 hours, but not beyond the last free
  // start. Free starts on 1, 8 and 15 June with a limit of 10 give 11 June, so the result need not
  // be an occurrence.
  return min([addHours(min(free), daysLimit * 24), max(free)]);
}

/** Up to when a series gets all of its rooms. Rooms of which that cannot be said do not count. */
export function getBookingLimit(
  confrooms: readonly ConfroomWithOverlaps[],
  repeats: readonly RepeatInterval[],
): Date | null {
  if (repeats.length < 2) return null;
  // The empty array makes `flatMap` drop a room without a date; of the others the strictest wins,
  // so 11 June and 15 June give 11 June.
  const limits = confrooms.flatMap((confroom) => getBookedUntil(confroom, repeats) ?? []);
  return limits.length > 0 ? min(limits) : null;
}

/** Nothing unless a room is taken on some dates only. */
export function getOverlapsHeadline(
  confrooms: readonly ConfroomWithOverlaps[],
  i18n: BookingI18n,
): string | undefined {
  const count = (wanted: ConfroomStatus) => confrooms.filter(({ status }) => status === wanted).length;
  const [partly, busy] = [count(ConfroomStatus.PARTIALLY_FREE), count(ConfroomStatus.BUSY)];
  // Chosen rooms that are all fully busy get no headline either.
  if (partly === 0) return undefined;
  if (busy > 0) {
    return i18n('chosenConfroomsIncludeBusyAndFreeBusy', {
      busyPluralized0: getCountedWord(busy, 'busyConfroomsPluralized', i18n),
      busyPluralized1: getCountedWord(partly, 'busyConfroomsPluralized', i18n),
    });
  }
  return i18n('confroomsBusySomeDays', {
    partiallyFreeConfroomsAmount: partly,
    confroomsPluralized: getCountedWord(partly, 'confroomsPluralized', i18n),
    busyPluralized: getCountedWord(partly, 'busyPluralized', i18n),
    herPluralized: getCountedWord(partly, 'confroomAdjectivePluralized', i18n),
  });
}
