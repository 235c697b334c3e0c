import { toUserZoneIfEnabled } from '@/client/view-state';
import type { EventUpdateInput } from '@/components/event-form';
import { RecurrenceRange } from '@/config';
import { ensureDate } from '@/foundation/dates';
import { fetchSeries, type SeriesClient } from './fetch-series';

/** Moved along with a later occurrence, the start of the whole series would take the earlier ones away. */
async function isSeriesStart(
  client: SeriesClient,
  { uri, recurrenceRange }: EventUpdateInput,
): Promise<boolean> {
  if (!uri.recurrenceID || recurrenceRange === RecurrenceRange.FOLLOWING) return true;
  if (recurrenceRange !== RecurrenceRange.ALL) return false;
  const series = await fetchSeries(client, uri);
  return series !== null && Date.parse(series.from) === Date.parse(uri.recurrenceID);
}

/** Lets a series, or its part after a split, begin on the new date of its event if it repeats on such days. */
export async function moveSeriesStart(
  client: SeriesClient,
  { movedRule, ...input }: EventUpdateInput,
  timezone: string,
): Promise<EventUpdateInput> {
  const { from, to, fullDay } = input.event;
  if (!movedRule || !from || !to || !(await isSeriesStart(client, input))) return input;

  const { occursAt } = await import('@/offline/backend/recurrence/expand-occurrences');
  const toInstant = (date: Date) => (fullDay ? date : toUserZoneIfEnabled(date)).toISOString();
  const start = toInstant(ensureDate(from));
  const series = {
    from: start,
    to: toInstant(ensureDate(to)),
    fullDay: Boolean(fullDay),
    recurrence: movedRule,
  };
  return occursAt(series, start, timezone) ? { ...input, recurrence: movedRule, movesStart: true } : input;
}
