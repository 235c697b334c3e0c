import { MS_IN_DAY, MS_IN_MINUTE } from '@/foundation/dates';
import { toEpochMs } from '../dates/zoned-dates';
import { toDayRule } from './day-rule';
import { durationMinutes } from './expand-occurrences';
import { getOccurrencesPerPeriod } from './occurrences-per-period';
import { LONGEST_PERIOD_DAYS } from './period';
import type { Series } from './schedule';

/** At most so long does a series go on, in any zone: infinity when it never ends or nobody can tell cheaply. */
export function getLongestSeriesMs(series: Series): number {
  const { recurrence } = series;
  const start = toEpochMs(series.from);
  const lastOccurrence = durationMinutes(series) * MS_IN_MINUTE + MS_IN_DAY;
  if (recurrence?.until) return toEpochMs(recurrence.until) - start + lastOccurrence;
  if (!recurrence?.count) return Number.POSITIVE_INFINITY;

  // By the clocks of another zone the start may be a day earlier or later, and that one the 31st.
  const [earlier, later] = [
    toDayRule(recurrence, start - MS_IN_DAY),
    toDayRule(recurrence, start + MS_IN_DAY),
  ];
  const perPeriod = getOccurrencesPerPeriod(earlier);
  if (perPeriod === null || getOccurrencesPerPeriod(later) === null) return Number.POSITIVE_INFINITY;
  const periods = (Math.ceil(recurrence.count / perPeriod) + 1) * earlier.interval;
  return periods * LONGEST_PERIOD_DAYS[earlier.freq] * MS_IN_DAY + lastOccurrence;
}
