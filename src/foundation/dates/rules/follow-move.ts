import { DAYS_IN_WEEK, MS_IN_DAY } from '../time-units';
import { type Day, LAST, moveRule, nameDay } from './move-rule';
import { findChosenRule, type RuleDays, turnRule } from './turn-rule';

const isOneOfSeveral = (named: readonly unknown[] | null | undefined) => (named?.length ?? 0) > 1;

/** Moved onto another day of its rule, a time leaves the rule as it is. */
export function movesAlone(rule: RuleDays, from: Day, to: Day): boolean {
  const { weekdays, monthdays, months } = rule;
  const isByWeeks = (to - from) % (DAYS_IN_WEEK * MS_IN_DAY) === 0 && !monthdays?.length;
  return (
    !isByWeeks && [weekdays, monthdays, months].some(isOneOfSeveral) && moveRule(rule, from, to) === rule
  );
}

/** Where the days of a series go when one of them moves: the Mondays stay when a Wednesday becomes a Thursday. */
export function followMove(rule: RuleDays, from: Day, to: Day): (day: Day) => Day {
  const found = findChosenRule(rule);
  if (found) {
    const distance = found.days * MS_IN_DAY;
    const follow = followMove(found.chosen, from - distance, to - distance);
    return (day) => follow(day - distance) + distance;
  }
  if (movesAlone(rule, from, to)) {
    // It changes places with the one there: a series has one time a day, and none may be lost.
    const places = new Map([
      [from, to],
      [to, from],
    ]);
    return (day) => places.get(day) ?? day;
  }
  const { weekdays, monthdays, months } = rule;
  const former = nameDay(from);
  const isAlike = (day: Day) => {
    const { weekday, monthday, month } = nameDay(day);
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

const isPlain = ({ weekdays, monthdays, months }: RuleDays) =>
  ![weekdays, monthdays, months].some(isOneOfSeveral) &&
  !weekdays?.some(({ offset }) => offset) &&
  !monthdays?.includes(LAST);

export function hasSameDays(first: RuleDays, second: RuleDays): boolean {
  const [text, other] = [first, second].map(({ weekdays, monthdays, months }) =>
    JSON.stringify([
      weekdays?.map(({ day, offset }) => day + (offset || '')).sort() ?? [],
      monthdays ?? [],
      months ?? [],
    ]),
  );
  return text === other;
}

/** By how many days a rule was turned as a whole; 0 when one of its days moved, or it was changed in another way. */
export function getTurn(former: RuleDays, rule: RuleDays): number {
  if (hasSameDays(former, rule) || (isPlain(former) && isPlain(rule))) return 0;
  const isTurned = (days: number) => hasSameDays(turnRule(former, days) ?? former, rule);
  return [1, -1].find(isTurned) ?? 0;
}
