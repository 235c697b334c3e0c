import type { EventUpdate, EventUpdateInput } from '@/components/event-form';
import { RecurrenceRange } from '@/config';
import { hasKey } from '@/foundation/guards';
import { fetchSeries, type SeriesClient } from './fetch-series';

/**
 * A rule that only follows its start to another weekday still has the count of the whole series. Sent like that to
 * the part after a split, it would give back the occurrences that are already past.
 */
export async function continueCount(
  client: SeriesClient,
  { event: input, updatedFields }: EventUpdate,
  timezone: string,
): Promise<EventUpdateInput> {
  const { uri, recurrence: rule } = input;
  const count = hasKey(rule, 'count') ? Number(rule.count) : 0;
  const isSplit = input.recurrenceRange === RecurrenceRange.FOLLOWING;
  if (!isSplit || !uri.recurrenceID || !count || updatedFields?.includes('recurrence')) return input;

  const [series, { getRemainingCount }] = await Promise.all([
    fetchSeries(client, uri),
    import('@/offline/backend/recurrence/remaining-count'),
  ]);
  if (!series?.recurrence) return input;
  // An attempt whose answer was lost may have cut the series already, and with that taken its count.
  const whole = { ...series, recurrence: { ...series.recurrence, count } };
  const remaining = getRemainingCount(whole, Date.parse(uri.recurrenceID), timezone);
  return { ...input, recurrence: { ...rule, count: remaining || count } };
}
