import type { Locale } from 'date-fns';
import refuse from './unasked';

/* The words for distances between dates, and for reading dates. */

export const formatDistance: Locale['formatDistance'] = refuse;
export const formatRelative: Locale['formatRelative'] = refuse;
export const match: Locale['match'] = {
  ordinalNumber: refuse,
  era: refuse,
  quarter: refuse,
  month: refuse,
  day: refuse,
  dayPeriod: refuse,
};
