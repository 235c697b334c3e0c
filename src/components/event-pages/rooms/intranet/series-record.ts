import { xor } from 'es-toolkit';
import { DEFAULT_RECURRENCE, type FormRecurrence, nameDay, type WeekdayEntry } from '@/components/recurrence';
import { ENABLE_PASS_REPEAT_TO_INTRANET } from '@/config/constants';
import { toIsoUtcSeconds } from '@/foundation/dates';

/** A repeat rule in the words of the intranet's booking page. */
export interface SeriesRecord extends Pick<FormRecurrence, 'freq' | 'interval'> {
  byday?: WeekdayEntry['day'][] | null;
  bymonthday?: number[] | null;
  until?: string | null;
  exdate?: string[] | null;
}

export function recurrenceToRRule({ from, recurrence }: { from: Date; recurrence: FormRecurrence }) {
  if (!ENABLE_PASS_REPEAT_TO_INTRANET || recurrence.freq === 'never') return undefined;
  const { until, weekdays, interval, exdates } = recurrence;
  return {
    ...recurrence,
    dtstart: toIsoUtcSeconds(from),
    until: until ? toIsoUtcSeconds(until) : undefined,
    byday: weekdays?.map(({ day }) => day),
    interval: interval || 1,
    exdate: exdates ?? undefined,
  };
}

/**
 * The page knows neither a count nor which Tuesday of the month is meant, nor parts of a second. On days that it has not
 * changed they stay the form's, or a series of five would come back endless, and a monthly meeting every week.
 */
function withOwnDetails(received: FormRecurrence, own: FormRecurrence, start: Date): FormRecurrence {
  const getDays = ({ weekdays }: FormRecurrence) => weekdays?.map(({ day }) => day) ?? [];
  const toSecond = ({ until }: FormRecurrence) => until && Math.floor(Date.parse(until) / 1000);
  // Either may leave the day to the start.
  const [theirs, ours] = [nameDay(received, start), nameDay(own, start)];
  const areDaysKept =
    received.freq === own.freq &&
    xor(getDays(theirs), getDays(ours)).length === 0 &&
    xor(theirs.monthdays ?? [], ours.monthdays ?? []).length === 0;
  if (!areDaysKept) return received;
  return {
    ...own,
    interval: received.interval,
    count: received.until ? null : own.count,
    until: toSecond(received) === toSecond(own) ? own.until : received.until,
    exdates: received.exdates,
  };
}

export function recurrenceFromRRule(
  series: SeriesRecord | null | undefined,
  own?: { recurrence: FormRecurrence; start: Date },
): FormRecurrence {
  if (!series) return { ...DEFAULT_RECURRENCE };
  const received: FormRecurrence = {
    freq: series.freq,
    interval: series.interval,
    weekdays: series.byday?.length ? series.byday.map((day) => ({ day, offset: null })) : null,
    monthdays: series.bymonthday ?? null,
    months: null,
    count: null,
    until: series.until ?? null,
    exdates: series.exdate ?? null,
  };
  return own ? withOwnDetails(received, own.recurrence, own.start) : received;
}
