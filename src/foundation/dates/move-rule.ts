import { DAYS_IN_WEEK, MS_IN_DAY } from './time-units';

const WEEKDAYS: readonly string[] = ['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU'];
const LAST = -1;

interface NamedWeekday {
  day: string;
  offset?: number | null;
}

/** The UTC midnight of a day. */
type Day = number;

/** The part of a rule that names days. */
export interface RuleDays {
  weekdays?: readonly NamedWeekday[] | null;
  monthdays?: readonly number[] | null;
  months?: readonly number[] | null;
}

function readDay(day: Day) {
  const date = new Date(day);
  const staysInMonth = (days: number) =>
    new Date(day + days * MS_IN_DAY).getUTCMonth() === date.getUTCMonth();
  return {
    weekday: WEEKDAYS[(date.getUTCDay() + 6) % DAYS_IN_WEEK] ?? '',
    // A fourth Monday that is also the last counts as the last.
    week: staysInMonth(DAYS_IN_WEEK) ? Math.ceil(date.getUTCDate() / DAYS_IN_WEEK) : LAST,
    monthday: date.getUTCDate(),
    isLastOfMonth: !staysInMonth(1),
    month: date.getUTCMonth() + 1,
  };
}

interface Replacement<T> {
  isFormer: (entry: T) => boolean;
  isNew: (entry: T) => boolean;
  replace: (entry: T) => T;
  order: (entry: T) => number;
}

/** Of several, the one that was moved; the only one follows in any case. The same list when nothing changes. */
function replaceNamed<T>(
  named: readonly T[] | null | undefined,
  { isFormer, isNew, replace, order }: Replacement<T>,
): readonly T[] | null | undefined {
  if (!named?.length || named.some(isNew)) return named;
  const position = named.length === 1 ? 0 : named.findIndex(isFormer);
  if (position < 0) return named;
  return named
    .map((entry, index) => (index === position ? replace(entry) : entry))
    .sort((a, b) => order(a) - order(b));
}

/**
 * The rule of a series one of whose times moved to another day: "on Mondays and Wednesdays" becomes "on Mondays and
 * Thursdays". What the rule leaves to the start needs no change, and a day that it has already no second mention: then
 * it is the same rule.
 */
export function moveRule<R extends RuleDays>(rule: R, from: Day, to: Day): R {
  if (from === to) return rule;
  const [former, next] = [readDay(from), readDay(to)];
  const weekdays = replaceNamed<NamedWeekday>(rule.weekdays, {
    isFormer: ({ day }) => day === former.weekday,
    isNew: ({ day, offset }) => day === next.weekday && (!offset || offset === next.week),
    replace: ({ offset }) => ({ day: next.weekday, offset: offset ? next.week : offset }),
    order: ({ day }) => WEEKDAYS.indexOf(day),
  });
  const monthdays = replaceNamed<number>(rule.monthdays, {
    isFormer: (day) => day === former.monthday || (day === LAST && former.isLastOfMonth),
    isNew: (day) => day === next.monthday || (day === LAST && next.isLastOfMonth),
    replace: () => next.monthday,
    order: (day) => day,
  });
  const months = replaceNamed<number>(rule.months, {
    isFormer: (month) => month === former.month,
    isNew: (month) => month === next.month,
    replace: () => next.month,
    order: (month) => month,
  });
  const isSame = weekdays === rule.weekdays && monthdays === rule.monthdays && months === rule.months;
  return isSame ? rule : { ...rule, weekdays, monthdays, months };
}

const isOneOfSeveral = (named: readonly unknown[] | null | undefined) => (named?.length ?? 0) > 1;

/** Moved onto another day of its rule, a time leaves all others where they are. */
export function movesAlone(rule: RuleDays, from: Day, to: Day): boolean {
  const { weekdays, monthdays, months } = rule;
  const isByWeeks = (to - from) % (DAYS_IN_WEEK * MS_IN_DAY) === 0 && !monthdays?.length;
  return (
    !isByWeeks && [weekdays, monthdays, months].some(isOneOfSeveral) && moveRule(rule, from, to) === rule
  );
}

/** Where the days of a series go when one of them moves: the Mondays stay when a Wednesday becomes a Thursday. */
export function followMove(rule: RuleDays, from: Day, to: Day): (day: Day) => Day {
  if (movesAlone(rule, from, to)) return (day) => (day === from ? to : day);
  const { weekdays, monthdays, months } = rule;
  const former = readDay(from);
  const isAlike = (day: Day) => {
    const { weekday, monthday, month } = readDay(day);
    return (
      (!isOneOfSeveral(weekdays) || weekday === former.weekday) &&
      (!isOneOfSeveral(monthdays) || monthday === former.monthday) &&
      (!isOneOfSeveral(months) || month === former.month)
    );
  };
  // By whole weeks all days go along.
  const isRuleKept = moveRule(rule, from, to) === rule;
  return (day) => (isRuleKept || isAlike(day) ? day + to - from : day);
}

/** By how many days a rule of several weekdays was turned as a whole; 0 when it was changed in another way. */
export function getTurn(former: RuleDays, rule: RuleDays): number {
  const toPositions = ({ weekdays }: RuleDays, days = 0) =>
    (weekdays ?? [])
      .map(({ day }) => (WEEKDAYS.indexOf(day) + days + DAYS_IN_WEEK) % DAYS_IN_WEEK)
      .sort()
      .join();
  if (!isOneOfSeveral(former.weekdays) || toPositions(former) === toPositions(rule)) return 0;
  return [1, -1].find((days) => toPositions(former, days) === toPositions(rule)) ?? 0;
}
