import { format, getDefaultOptions, isSameDay, isSameYear, setDefaultOptions } from 'date-fns';
import { ru } from 'date-fns/locale/ru';
import {
  type CalendarDate,
  type Interval,
  readDay,
  stepDays,
  toCalendarDate,
  toClockDate,
} from '@/foundation/dates';
import { EM_DASH, formatMessage } from '@/foundation/messages';
import { capitalize } from '@/foundation/text';
import { getToday } from './user-time';

const messages = {
  today: { id: 'Yigshw==', defaultMessage: 'сегодня' },
  tomorrow: { id: 'pge1lA==', defaultMessage: 'завтра' },
};

/** For calls of the date library that name no locale themselves; the shell runs it once at start. */
export function setDateLibraryDefaults(): void {
  setDefaultOptions({ ...getDefaultOptions(), locale: ru, weekStartsOn: 1, firstWeekContainsDate: 1 });
}

/** A day of the calendar, or a date of the user's wall clock. */
export type ShownDate = CalendarDate | Date;

const toDay = (date: ShownDate) => (date instanceof Date ? toCalendarDate(date) : date);

function write(date: ShownDate, pattern: string): string {
  return format(date instanceof Date ? date : toClockDate(date), pattern, { locale: ru });
}

const isThisYear = (date: ShownDate) => readDay(toDay(date)).year === readDay(getToday()).year;

function isSameMonth(a: ShownDate, b: ShownDate): boolean {
  const [first, second] = [readDay(toDay(a)), readDay(toDay(b))];
  return first.month === second.month && first.year === second.year;
}

/** "вт, 5 мар." */
export function formatShortDate(date: ShownDate): string {
  return write(date, 'EEEEEE, d MMM');
}

/** "вт, 5 мар., 14:00 – 15:00" */
export function formatEventDateTimeRange({ from, to }: Interval): string {
  const pattern = isSameYear(from, to) ? 'EEEEEE, d MMM, HH:mm' : 'EEEEEE, d MMM yyyy, HH:mm';
  return `${write(from, pattern)} – ${write(to, isSameDay(from, to) ? 'HH:mm' : pattern)}`;
}

function getRelativeDay(date: ShownDate): string | null {
  const [day, today] = [toDay(date), getToday()];
  if (day === today) return formatMessage(messages.today);
  return day === stepDays(today, 1) ? formatMessage(messages.tomorrow) : null;
}

/** "сегодня", "завтра" or "вторник" */
export function getDayOfWeekOrRelative(date: ShownDate): string {
  return getRelativeDay(date) ?? write(date, 'eeee');
}

/** "вторник" */
export function getWeekdayName(date: ShownDate): string {
  return write(date, 'EEEE');
}

/** "сегодня", "завтра" or "05 марта" */
export function getDayMonthOrRelative(date: ShownDate): string {
  return getRelativeDay(date) ?? write(date, 'dd MMMM');
}

/** "5 марта", with the year unless it is the current one. */
export function formatDayMonth(date: ShownDate): string {
  return write(date, isThisYear(date) ? 'd MMMM' : 'd MMMM yyyy');
}

export interface DateRangeTextOptions {
  /** Shortens the month when the year is shown too. */
  shortMonthOnShowYear?: boolean;
}

/** "5 — 12 марта", "5 марта — 12 апреля"; dates of another year carry it on both sides. */
export function formatDateRangeText(
  from: ShownDate,
  to: ShownDate,
  { shortMonthOnShowYear }: DateRangeTextOptions = {},
): string {
  const isCurrentYear = isThisYear(from) && isThisYear(to);
  const dayMonth = shortMonthOnShowYear && !isCurrentYear ? 'd MMM' : 'd MMMM';
  const fullPattern = isCurrentYear ? dayMonth : `${dayMonth} yyyy`;
  const fromPattern = isCurrentYear && isSameMonth(from, to) ? 'd' : fullPattern;
  return `${write(from, fromPattern)} ${EM_DASH} ${write(to, fullPattern)}`;
}

export function getMonthYearStrings(date: ShownDate): { monthString: string; yearString: string } {
  return { monthString: write(date, 'LLL'), yearString: write(date, 'yyyy') };
}

/** "Март 2024" */
export function formatMonthYearCapitalized(date: ShownDate): string {
  return capitalize(write(date, 'LLL yyyy'));
}

/** "2024-03-05" or "2024-03-05-2024-03-07" */
export function formatIsoDayRange(from: ShownDate, to?: ShownDate | null): string {
  return [from, ...(to ? [to] : [])].map(toDay).join('-');
}

/** "9:05": inside a sentence the hour has no leading zero. */
export function formatShortTime(date: Date): string {
  return write(date, 'H:mm');
}
