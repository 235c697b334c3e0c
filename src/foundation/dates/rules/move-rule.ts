import { DAYS_IN_WEEK, MS_IN_DAY } from '../time-units';
import {
  findChosenRule,
  getWeekdayPosition,
  type NamedWeekday,
  type RuleDays,
  turnRule,
  WEEKDAYS,
} from './turn-rule';

export const LAST = -1;

/** The UTC midnight of a day. */
export type Day = number;

/** By all that a rule may call it. */
export function nameDay(day: Day) {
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
  const found = findChosenRule(rule);
  if (found) {
    const distance = found.days * MS_IN_DAY;
    // Back on the days that somebody chose: the Thursday before the first Friday need not be the first Thursday.
    if (from - to === distance) return found.chosen;
    return turnRule(moveRule(found.chosen, from - distance, to - distance), found.days) ?? rule;
  }
  const [former, next] = [nameDay(from), nameDay(to)];
  const weekdays = replaceNamed<NamedWeekday>(rule.weekdays, {
    isFormer: ({ day }) => day === former.weekday,
    isNew: ({ day, offset }) => day === next.weekday && (!offset || offset === next.week),
    replace: ({ offset }) => ({ day: next.weekday, offset: offset ? next.week : offset }),
    order: ({ day }) => getWeekdayPosition(day),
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
