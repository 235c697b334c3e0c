/*
 * Writes dates for reading, by the clocks of a zone and with month names from i18n.
 */
import { isValid } from 'date-fns';
import type { BookingI18n } from '../dictionary';
import { getWallDate } from '../time/zone';

/**
 * Each is the start of a dictionary key, such as senGenitive, and stands at its getUTCMonth index:
 * keep the spelling and the order.
 */
const MONTHS = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sen', 'oct', 'nov', 'dec'] as const;
const MAX_LISTED_DATES = 10;

/** "5 мая", or "12 янв 2027" in another year. */
export function formatShortDate(date: Date, i18n: BookingI18n, timezone?: string): string {
  // Intl formatting throws on an invalid date.
  if (!isValid(date)) return '';
  const wall = getWallDate(date, timezone);
  const month = MONTHS[wall.getUTCMonth()];
  const year = wall.getUTCFullYear();
  const isThisYear = year === getWallDate(new Date(), timezone).getUTCFullYear();
  return [wall.getUTCDate(), month && i18n(`${month}Genitive`), !isThisYear && year]
    .filter(Boolean)
    .join(' ');
}

export function formatDatesList(dates: readonly Date[], i18n: BookingI18n, timezone?: string): string {
  // Invalid dates are removed before the count, so that they take none of the ten places: 12 valid
  // ones give ten and the closing words.
  const valid = dates.filter((date) => isValid(date));
  const listed = valid
    .slice(0, MAX_LISTED_DATES)
    .map((date) => formatShortDate(date, i18n, timezone))
    .join(', ');
  return valid.length > MAX_LISTED_DATES ? `${listed} ${i18n('andOthers')}` : listed;
}
