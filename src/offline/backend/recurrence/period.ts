import { DAYS_IN_WEEK, MONTHS_IN_YEAR, MS_IN_DAY } from '@/foundation/dates';
import { RecurrenceFreq } from '../api/enums';
import type { WallClock } from '../dates/wall-clock';

/*
 * A rule repeats by periods: every second week is each other Monday-to-Sunday. Numbering the periods through
 * makes "how many later" a subtraction, however many years lie between.
 */

const EPOCH_YEAR = 1970;
/** The epoch was a Thursday, the third day after a Monday. */
const EPOCH_WEEKDAY = 3;

export const LONGEST_PERIOD_DAYS: Record<RecurrenceFreq, number> = {
  DAILY: 1,
  WEEKLY: DAYS_IN_WEEK,
  MONTHLY: 31,
  YEARLY: 366,
};

export function toPeriod(wallClock: WallClock, freq: RecurrenceFreq): number {
  const date = new Date(wallClock);
  const day = Math.floor(wallClock / MS_IN_DAY);
  switch (freq) {
    case RecurrenceFreq.DAILY:
      return day;
    case RecurrenceFreq.WEEKLY:
      return Math.floor((day + EPOCH_WEEKDAY) / DAYS_IN_WEEK);
    case RecurrenceFreq.MONTHLY:
      return (date.getUTCFullYear() - EPOCH_YEAR) * MONTHS_IN_YEAR + date.getUTCMonth();
    case RecurrenceFreq.YEARLY:
      return date.getUTCFullYear();
  }
}

/** Midnight of the period's first day. */
export function getPeriodStart(period: number, freq: RecurrenceFreq): WallClock {
  switch (freq) {
    case RecurrenceFreq.DAILY:
      return period * MS_IN_DAY;
    case RecurrenceFreq.WEEKLY:
      return (period * DAYS_IN_WEEK - EPOCH_WEEKDAY) * MS_IN_DAY;
    case RecurrenceFreq.MONTHLY:
      return Date.UTC(EPOCH_YEAR, period);
    case RecurrenceFreq.YEARLY:
      return Date.UTC(period, 0);
  }
}
