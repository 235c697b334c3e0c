import type { EventUpdateInput } from '@/components/event-form';
import { RecurrenceRange } from '@/config';
import { fetchSeries, type SeriesClient } from './fetch-series';

/** Moved along with a later occurrence, the start of the whole series would take the earlier ones away. */
export async function keepSeriesStart(
  client: SeriesClient,
  input: EventUpdateInput,
): Promise<EventUpdateInput> {
  const { uri, recurrenceRange, movesStart } = input;
  if (!uri.recurrenceID || !movesStart || recurrenceRange === RecurrenceRange.FOLLOWING) return input;
  const series = recurrenceRange === RecurrenceRange.ALL ? await fetchSeries(client, uri) : null;
  const isFirst = series !== null && Date.parse(series.from) === Date.parse(uri.recurrenceID);
  return { ...input, movesStart: isFirst };
}
