import { pick } from 'es-toolkit';
import type { EventURI } from '@/client/graphql/documents';
import { type EventClient, fetchSeries, isGone } from '@/client/models';
import type { OpenEvent } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { isSameEnd } from '@/foundation/dates';
import type { KnownBefore } from '@/offline/moved-events';

export interface MeantParts {
  /** What the open time is called by now. */
  open: EventURI;
  /** The other series. */
  others: readonly EventURI[];
}

/**
 * Gives the series that the person was asked about, and the same as long as it was then: where it ends now, others have
 * begun one of their own.
 */
export async function recallSeries(client: EventClient, openEvent: OpenEvent) {
  const { uid, recurrence } = openEvent.asked?.seen ?? openEvent.getEdit().seen;
  const series = await fetchSeries(client, { ...openEvent.getUri(), uid }).catch((error: unknown) => {
    if (!isGone(error)) throw error;
  });
  // A time may be open whose rule has not come.
  const end = recurrence.freq === 'never' ? {} : pick(recurrence, ['until', 'count']);
  const before = series?.recurrence && { ...series, recurrence: { ...series.recurrence, ...end } };
  return { uid, series, before };
}

/**
 * Others may have made series of their own of some times since the person was asked which ones they mean. Gives all series
 * that are meant.
 */
export async function listPartsOfOthers(
  client: EventClient,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
  known: Omit<KnownBefore, 'readSeries' | 'readEvents'>,
): Promise<MeantParts> {
  const open = openEvent.getUri();
  const alone = { open, others: [] };
  const { recurrenceID } = open;
  if (!recurrenceID || !range || range === RecurrenceRange.ONE) return alone;
  const { uid: asked, series, before } = await recallSeries(client, openEvent);
  // The form may have followed the open time to such a series.
  if (before && asked === open.uid && isSameEnd(series?.recurrence, before.recurrence)) return alone;

  const { findInParts, listParts } = await import('@/offline/moved-events');
  const readSeries = async () => before;
  const parts = await listParts(client, { ...open, uid: asked }, { ...known, readSeries });
  const uids = parts.map((part) => part.series.uid);
  const isForAll = range === RecurrenceRange.ALL;
  const found = findInParts(parts, recurrenceID) ?? (isForAll ? open : undefined);
  // It is gone, and the next one, which takes its place, is still to be found.
  if (!found) return alone;
  const others = uids.slice(isForAll ? 0 : uids.indexOf(found.uid) + 1).filter((uid) => uid !== found.uid);
  return { open: found, others: others.map((uid) => ({ uid, calendar: open.calendar })) };
}
