import { DAYS_IN_WEEK, MS_IN_DAY } from '../time-units';

export const WEEKDAYS = ['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU'] as const;

/** Which such weekday of a month: the first to the fourth, and the last. */
const WEEKS: readonly number[] = [1, 2, 3, 4, -1];

/*
 * The years in which rules are compared. No rule says "the day after the 28th" of each February, but for "the day after
 * the fourth Wednesday" one February in some ten years does not count.
 */
const COMMON_YEAR = 2023;
const LEAP_YEAR = 2024;

export interface NamedWeekday {
  day: string;
  offset?: number | null;
}

/** The part of a rule that names days. */
export interface RuleDays {
  freq?: string;
  weekdays?: readonly NamedWeekday[] | null;
  monthdays?: readonly number[] | null;
  months?: readonly number[] | null;
}

type RuleDates = Pick<RuleDays, 'monthdays' | 'months'>;

export function getWeekdayPosition(day: string): number {
  const names: readonly string[] = WEEKDAYS;
  return names.indexOf(day);
}

/** Where the second Wednesday may fall: from the 8th to the 14th. */
const listWeek = (week: number): number[] =>
  WEEKDAYS.map((_day, index) => (week > 0 ? week * DAYS_IN_WEEK - 6 : week * DAYS_IN_WEEK) + index);

const listOnce = (numbers: number[]) => [...new Set(numbers)].sort((a, b) => a - b);

const toText = (dates: Date[]) =>
  dates
    .map((date) => date.toISOString().slice(5, 10))
    .sort()
    .join();

function listDates({ monthdays, months }: RuleDates, year: number): Date[] {
  return Array.from({ length: 12 }, (_, month) => month)
    .filter((month) => !months?.length || months.includes(month + 1))
    .flatMap((month) =>
      (monthdays ?? [])
        .map((day) => new Date(day > 0 ? Date.UTC(year, month, day) : Date.UTC(year, month + 1, day + 1)))
        .filter((date) => date.getUTCMonth() === month),
    );
}

function countFromNearerEnd(date: Date): number {
  const day = date.getUTCDate();
  const length = new Date(Date.UTC(date.getUTCFullYear(), date.getUTCMonth() + 1, 0)).getUTCDate();
  return day > length / 2 ? day - length - 1 : day;
}

/** The dates so many days later; nothing when no rule says them. */
function turnDates(dates: RuleDates, days: number, year: number): RuleDates | undefined {
  const listTurned = (inYear: number) =>
    listDates(dates, inYear).map((date) => new Date(date.getTime() + days * MS_IN_DAY));
  const saysThem = (other: RuleDates) => (inYear: number) =>
    toText(listDates(other, inYear)) === toText(listTurned(inYear));
  const turned = listTurned(year);
  if (turned.length === 0) return undefined;
  const months = listOnce(turned.map((date) => date.getUTCMonth() + 1));
  const rules = [(date: Date) => date.getUTCDate(), countFromNearerEnd]
    .map((count) => listOnce(turned.map(count)))
    .flatMap((monthdays) => [
      { monthdays, months: null },
      { monthdays, months },
    ]);
  return (
    rules.find((rule) => [COMMON_YEAR, LEAP_YEAR].every(saysThem(rule))) ??
    rules.find((rule) => saysThem(rule)(year))
  );
}

/**
 * The rule of a series that is seen from where all its days are so many later. The day after the second Wednesday need
 * not be the second Thursday: it is the Thursday from the 9th to the 15th. Nothing when no rule says those days.
 */
export function turnRule<R extends RuleDays>(rule: R, days: number): R | undefined {
  const weekdays = rule.weekdays?.map((entry) => ({
    ...entry,
    day: WEEKDAYS[(getWeekdayPosition(entry.day) + days + DAYS_IN_WEEK) % DAYS_IN_WEEK] ?? entry.day,
  }));
  const week = rule.freq === 'WEEKLY' ? null : rule.weekdays?.[0]?.offset;
  const monthdays = week ? listWeek(week) : rule.monthdays;
  if (!monthdays?.length) return { ...rule, weekdays };
  if (week && rule.weekdays?.length !== 1) return undefined;

  const dates = turnDates(
    { monthdays, months: rule.months },
    days,
    weekdays?.length ? LEAP_YEAR : COMMON_YEAR,
  );
  if (!dates || weekdays?.length !== 1) return dates && { ...rule, weekdays, ...dates };
  const newWeek = WEEKS.find((one) => listWeek(one).join() === dates.monthdays?.join());
  const named = weekdays.map((entry) => ({ ...entry, offset: newWeek ?? 0 }));
  return { ...rule, weekdays: named, ...dates, monthdays: newWeek ? null : dates.monthdays };
}

/** Weekdays on certain dates, or dates of certain months. */
const isComposed = ({ weekdays, monthdays, months }: RuleDays): boolean =>
  weekdays?.length ? Boolean(monthdays?.length) : (months?.length ?? 0) > 1;

/**
 * A composed rule as somebody chose it where all its days are so many earlier: "the Thursday from the 9th to the 15th"
 * is the second Wednesday, a day later.
 */
export function findChosenRule<R extends RuleDays>(rule: R): { chosen: R; days: number } | undefined {
  if (!isComposed(rule)) return undefined;
  return [0, 1, -1]
    .map((days) => ({ chosen: turnRule(rule, -days), days }))
    .find(
      (found): found is { chosen: R; days: number } =>
        found.chosen !== undefined && !isComposed(found.chosen),
    );
}
