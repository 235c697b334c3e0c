import { DAYS_IN_WEEK, MS_IN_DAY } from '../time-units';
import { type RuleDays, turnRule, WEEKDAYS } from './turn-rule';

/** Half past midnight in place of nine in the evening is still the same night. */
export const SAME_NIGHT_MS = MS_IN_DAY / 2;

const getDay = (moment: number) => Math.floor(moment / MS_IN_DAY);

/**
 * The rule of a series one of whose times moves over midnight, from one time by the clock to another: all its nights go along,
 * and "from Monday to Friday" becomes "from Tuesday to Saturday". Nothing where it moves by more than that, or no rule says so.
 */
export function turnNights<R extends RuleDays & { interval?: number | null }>(
  rule: R,
  from: number,
  to: number,
): R | undefined {
  const { freq, interval, weekdays } = rule;
  const days = getDay(to) - getDay(from);
  const isSameNight = days !== 0 && Math.abs(to - from) < SAME_NIGHT_MS;
  if (!isSameNight || freq?.toUpperCase() !== 'WEEKLY' || !weekdays?.length) return undefined;
  // A Sunday and the Monday after it are in two weeks, of which the rule may leave out one.
  const edge = days > 0 ? WEEKDAYS[DAYS_IN_WEEK - 1] : WEEKDAYS[0];
  const isSplit = weekdays.length > 1 && (interval ?? 1) > 1 && weekdays.some(({ day }) => day === edge);
  return isSplit ? undefined : turnRule(rule, days);
}
