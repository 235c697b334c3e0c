import {
  addDays,
  format,
  getDefaultOptions,
  isSameDay,
  isSameMonth,
  isSameYear,
  setDefaultOptions,
} from 'date-fns';
import { ru } from 'date-fns/locale/ru';
import { type Interval, toIsoDate } from '@/foundation/dates';
import { EM_DASH, formatMessage } from '@/foundation/messages';
import { capitalize } from '@/foundation/text';
import { toUserTimezone } from './user-time';

const messages = {
  today: { id: 'Yigshw==', defaultMessage: 'сегодня' },
  tomorrow: { id: 'pge1lA==', defaultMessage: 'завтра' },
};

/** For calls of the date library that name no locale themselves; the shell runs it once at start. */
export function setDateLibraryDefaults(): void {
  setDefaultOptions({ ...getDefaultOptions(), locale: ru, weekStartsOn: 1, firstWeekContainsDate: 1 });
}

function write(date: Date, pattern: string): string {
  return format(date, pattern, { locale: ru });
}

const isThisYear = (date: Date) => isSameYear(date, toUserTimezone());

/** "вт, 5 мар." */
export function formatShortDate(date: Date): string {
  return write(date, 'EEEEEE, d MMM');
}

/** "вт, 5 мар., 14:00 – 15:00" */
export function formatEventDateTimeRange({ from, to }: Interval): string {
  const pattern = isSameYear(from, to) ? 'EEEEEE, d MMM, HH:mm' : 'EEEEEE, d MMM yyyy, HH:mm';
  return `${write(from, pattern)} – ${write(to, isSameDay(from, to) ? 'HH:mm' : pattern)}`;
}

function getRelativeDay(date: Date): string | null {
  // A day on the screen is the user's wall clock already: moved into the user's zone once more, it may be another.
  const today = toUserTimezone();
  if (isSameDay(date, today)) return formatMessage(messages.today);
  return isSameDay(date, addDays(today, 1)) ? formatMessage(messages.tomorrow) : null;
}

/** "сегодня", "завтра" or "вторник" */
export function getDayOfWeekOrRelative(date: Date): string {
  return getRelativeDay(date) ?? write(date, 'eeee');
}

/** "вторник" */
export function getWeekdayName(date: Date): string {
  return write(date, 'EEEE');
}

/** "сегодня", "завтра" or "05 марта" */
export function getDayMonthOrRelative(date: Date): string {
  return getRelativeDay(date) ?? write(date, 'dd MMMM');
}

/** "5 марта", with the year unless it is the current one. */
export function formatDayMonth(date: Date): string {
  return write(date, isThisYear(date) ? 'd MMMM' : 'd MMMM yyyy');
}

export interface DateRangeTextOptions {
  /** Shortens the month when the year is shown too. */
  shortMonthOnShowYear?: boolean;
}

/** "5 — 12 марта", "5 марта — 12 апреля"; dates of another year carry it on both sides. */
export function formatDateRangeText(
  from: Date,
  to: Date,
  { shortMonthOnShowYear }: DateRangeTextOptions = {},
): string {
  const isCurrentYear = isThisYear(from) && isThisYear(to);
  const dayMonth = shortMonthOnShowYear && !isCurrentYear ? 'd MMM' : 'd MMMM';
  const fullPattern = isCurrentYear ? dayMonth : `${dayMonth} yyyy`;
  const fromPattern = isCurrentYear && isSameMonth(from, to) ? 'd' : fullPattern;
  return `${write(from, fromPattern)} ${EM_DASH} ${write(to, fullPattern)}`;
}

export function getMonthYearStrings(date: Date): { monthString: string; yearString: string } {
  return { monthString: write(date, 'LLL'), yearString: write(date, 'yyyy') };
}

/** "Март 2024" */
export function formatMonthYearCapitalized(date: Date): string {
  return capitalize(write(date, 'LLL yyyy'));
}

/** "2024-03-05" or "2024-03-05-2024-03-07" */
export function formatIsoDayRange(from: Date, to?: Date | null): string {
  return [from, ...(to ? [to] : [])].map(toIsoDate).join('-');
}

/** "9:05": inside a sentence the hour has no leading zero. */
export function formatShortTime(date: Date): string {
  return write(date, 'H:mm');
}
