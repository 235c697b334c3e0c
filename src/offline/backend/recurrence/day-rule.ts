import { ALL_WEEKDAYS, Weekday } from 'rrule';
import { RecurrenceFreq } from '../api/enums';
import type { Recurrence, RecurrenceWeekDay } from '../api/schema.generated';
import type { WallClock } from '../dates/wall-clock';
import { normalizeFreq } from './normalize-recurrence';

/** On which days a series falls, every part said outright, so that the start is free to move. */
export interface DayRule {
  freq: RecurrenceFreq;
  interval: number;
  weekdays: Weekday[] | null;
  monthdays: number[] | null;
  months: number[] | null;
}

const WEEKDAY_CODES: readonly string[] = ALL_WEEKDAYS;
const WHOLE_WEEK = WEEKDAY_CODES.map((_code, index) => new Weekday(index));

const WEEKS_IN_MONTH = 5;
const WEEKS_IN_YEAR = 53;

// Rules also come out of other people's letters: a number that makes no sense counts as absent.
function keepWhole(
  numbers: readonly number[] | null | undefined,
  lowest: number,
  highest: number,
): number[] | null {
  const kept = numbers?.filter((n) => Number.isInteger(n) && n !== 0 && n >= lowest && n <= highest) ?? [];
  return kept.length > 0 ? [...new Set(kept)] : null;
}

function toWeekdays(entries: readonly RecurrenceWeekDay[] | null | undefined): Weekday[] {
  return (entries ?? []).flatMap(({ day, offset }) => {
    const index = WEEKDAY_CODES.indexOf(day);
    if (index < 0) return [];
    return new Weekday(index, offset || undefined);
  });
}

/** "Each Monday and the second Friday": the library would take only days that are both. */
function spellOutMixedWeekdays(weekdays: Weekday[], weeks: number): Weekday[] {
  if (weekdays.every(({ n }) => n) || weekdays.every(({ n }) => !n)) return weekdays;
  return weekdays.flatMap((weekday) =>
    weekday.n ? weekday : Array.from({ length: weeks }, (_, week) => weekday.nth(week + 1)),
  );
}

export function toRuleInterval(interval: number | null | undefined): number {
  return typeof interval === 'number' && Number.isInteger(interval) && interval > 0 ? interval : 1;
}

/** Days as the rule names them; null when it leaves them to the day of the start. */
function toNamedWeekdays({ weekdays, months }: Recurrence, freq: RecurrenceFreq): Weekday[] | null {
  const named = toWeekdays(weekdays);
  if (named.length === 0) return null;
  if (freq === RecurrenceFreq.MONTHLY) return spellOutMixedWeekdays(named, WEEKS_IN_MONTH);
  if (freq === RecurrenceFreq.YEARLY) {
    return spellOutMixedWeekdays(named, months?.length ? WEEKS_IN_MONTH : WEEKS_IN_YEAR);
  }
  return named.map(({ weekday }) => new Weekday(weekday));
}

export function toDayRule(recurrence: Recurrence, start: WallClock): DayRule {
  const freq = normalizeFreq(recurrence.freq);
  const interval = toRuleInterval(recurrence.interval);
  const weekdays = toNamedWeekdays(recurrence, freq);
  const monthdays = keepWhole(recurrence.monthdays, -31, 31);
  const months = keepWhole(recurrence.months, 1, 12);

  if (freq === RecurrenceFreq.DAILY) {
    if (interval > 1) return { freq, interval, weekdays, monthdays, months };
    // Every day is every weekday of every week, which takes the library a seventh of the steps.
    return { freq: RecurrenceFreq.WEEKLY, interval, weekdays: weekdays ?? WHOLE_WEEK, monthdays, months };
  }
  if (weekdays || monthdays) return { freq, interval, weekdays, monthdays, months };

  const startDate = new Date(start);
  if (freq === RecurrenceFreq.WEEKLY) {
    const startWeekday = new Weekday((startDate.getUTCDay() + 6) % 7);
    return { freq, interval, weekdays: [startWeekday], monthdays, months };
  }
  return {
    freq,
    interval,
    weekdays,
    monthdays: [startDate.getUTCDate()],
    months: months ?? (freq === RecurrenceFreq.YEARLY ? [startDate.getUTCMonth() + 1] : null),
  };
}
