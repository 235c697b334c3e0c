import { isEqual, xor } from 'es-toolkit';
import { DEFAULT_RECURRENCE, type FormRecurrence, type WeekdayEntry } from '@/components/recurrence';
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

function isSameRule(received: FormRecurrence, own: FormRecurrence): boolean {
  const getDays = ({ weekdays }: FormRecurrence) => weekdays?.map(({ day }) => day) ?? [];
  const getRest = ({ freq, interval, until }: FormRecurrence) => [
    freq,
    interval || 1,
    until && Date.parse(until),
  ];
  return (
    isEqual(getRest(received), getRest(own)) &&
    xor(getDays(received), getDays(own)).length === 0 &&
    xor(received.monthdays ?? [], own.monthdays ?? []).length === 0
  );
}

/**
 * The page knows neither a count nor which Tuesday of the month is meant. A rule that it has not changed stays the
 * form's, or a series of five would come back endless, and a monthly meeting every week.
 */
export function recurrenceFromRRule(
  series: SeriesRecord | null | undefined,
  own?: FormRecurrence,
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
  return own && isSameRule(received, own) ? { ...own, exdates: received.exdates } : received;
}
