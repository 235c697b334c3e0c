/*
 * Tells up to which date the chosen rooms will be booked for a series, or draws nothing when
 * `getBookingLimit` finds no such date.
 */
import { Footnote } from '@/kit';
import type { RepeatInterval } from '../api/records';
import { useBookingI18n } from '../texts/booking-i18n';
import { formatShortDate } from '../texts/format-dates';
import styles from './notes.module.css';
import { type ConfroomWithOverlaps, getBookingLimit } from './room-notes';

interface BookingLimitTextProps {
  confroomsWithOverlaps: readonly ConfroomWithOverlaps[];
  repeats: readonly RepeatInterval[];
  timezone?: string;
}

export function BookingLimitText({ confroomsWithOverlaps, repeats, timezone }: BookingLimitTextProps) {
  const { i18n } = useBookingI18n();
  // The series may be open at a time that is over.
  const comingRepeats = repeats.filter(({ to }) => to > new Date());
  // Two coming occurrences are needed at least: a series of ten with nine of them over gives null.
  const limit = getBookingLimit(confroomsWithOverlaps, comingRepeats);
  if (!limit) return null;
  // The wording follows the number of chosen rooms, including those without a limit of their own.
  const key = confroomsWithOverlaps.length > 1 ? 'confroomsWillBeBooked' : 'confroomWillBeBooked';
  return (
    <Footnote className={styles.secondary}>
      {i18n(key, { date: formatShortDate(limit, i18n, timezone) })}
    </Footnote>
  );
}
