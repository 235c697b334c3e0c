import { pick } from 'es-toolkit';
import type { EventURI } from '@/client/graphql/documents';
import { type EventClient, fetchSeries, isGone } from '@/client/models';
import type { OpenEvent } from '@/components/form-model';
import { RecurrenceRange } from '@/config';

export interface MeantParts {
  /** The series that has the open time by now. */
  own: string;
  others: readonly EventURI[];
}

/**
 * Others may have made series of their own of some times since the person chose which ones they mean. Gives all series that
 * are meant.
 */
export async function listPartsOfOthers(
  client: EventClient,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
): Promise<MeantParts> {
  const uri = openEvent.getUri();
  const { recurrenceID } = uri;
  const alone = { own: uri.uid, others: [] };
  if (!recurrenceID || !range || range === RecurrenceRange.ONE) return alone;
  const { seen, shown } = openEvent.getKept();
  const tell = () => {
    openEvent.hasGivenWay = true;
  };
  /** As long as it was: the others have begun where it ends now. */
  const readSeries = async () => {
    const series = await fetchSeries(client, uri).catch((error: unknown) => {
      if (!isGone(error)) throw error;
    });
    const end = pick(seen.recurrence, ['until', 'count']);
    return series?.recurrence && { ...series, recurrence: { ...series.recurrence, ...end } };
  };
  const { findInParts, listParts } = await import('@/offline/moved-events');
  const parts = await listParts(client, uri, { readSeries, title: shown.title, onDoubt: tell });
  const uids = parts.map(({ series }) => series.uid);
  const isForAll = range === RecurrenceRange.ALL;
  const own = findInParts(parts, recurrenceID)?.uid ?? (isForAll ? uri.uid : undefined);
  // It is gone, and the next one, which takes its place, is still to be found.
  if (!own) return alone;
  const others = uids.slice(isForAll ? 0 : uids.indexOf(own) + 1).filter((uid) => uid !== own);
  // That a single event shall be left was said of the series as it was, not of what others have made of it.
  const isAlone = seen.recurrence.freq !== 'never' && shown.recurrence.freq === 'never';
  if (isAlone && others.length > 0) tell();
  return { own, others: isAlone ? [] : others.map((uid) => ({ uid, calendar: uri.calendar })) };
}
