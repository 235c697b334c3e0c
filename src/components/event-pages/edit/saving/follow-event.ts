import { differenceInCalendarDays } from 'date-fns';
import { pick } from 'es-toolkit';
import type { EventURI } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type EventClient, fetchNewestEvent, fetchSeries, isGone } from '@/client/models';
import {
  findSplitOff,
  getLocalStart,
  getUsualStart,
  moveByDays,
  moveWithSeries,
  type OpenEvent,
} from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { getAccountTimezone } from '@/config/user-time';
import type { KnownBefore } from '@/offline/moved-events';
import { ChangeOver } from '@/ui/changes';
import { searchMovedEvent } from '../search-moved-event';

/**
 * Lets an event follow others who have moved or deleted it. Rejects when that is not why a change was refused, and when
 * nothing is left of what it was about.
 */
export async function followEvent(
  client: EventClient,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
  refusal: unknown,
  known?: KnownBefore,
): Promise<void> {
  if (!getRefusalType(refusal)) throw refusal;
  const { seen } = openEvent.getEdit();
  const uri = openEvent.getUri();
  const newest = await fetchNewestEvent(client, uri).catch((error: unknown) => {
    if (!isGone(error)) throw error;
  });
  if (newest) throw refusal;
  const { recurrenceID } = uri;
  const toDay = (time: string) => getUsualStart(time, seen);
  const found = await searchMovedEvent(client, uri, known);
  if (found) {
    const current = found.recurrenceID ?? null;
    const distance =
      recurrenceID && current ? differenceInCalendarDays(toDay(current), toDay(recurrenceID)) : 0;
    return openEvent.receive((state) => ({
      ...moveWithSeries(state, distance),
      uid: found.uid,
      recurrenceID: current,
      calendar: { ...state.calendar, uid: found.calendar },
    }));
  }
  if (!recurrenceID || range !== RecurrenceRange.FOLLOWING) throw new ChangeOver(refusal);

  // The following ones are still meant, and the next one is the first of them now.
  const { findNextTime } = await import('@/offline/moved-events');
  const next = await findNextTime(client, { ...uri, recurrenceID }, known);
  if (!next) throw new ChangeOver(refusal);
  const distance = differenceInCalendarDays(toDay(next.recurrenceID), getLocalStart(seen));
  const place = pick(next, ['uid', 'recurrenceID']);
  openEvent.restate((state) => ({ ...state, ...moveByDays(state, distance), ...place }));
}

/** Others may have split it off, and it goes on under a name that nobody here knows. */
async function isBeyondSeries(client: EventClient, uri: EventURI): Promise<boolean> {
  const [series, { isDayOfSeries }] = await Promise.all([
    fetchSeries(client, uri).catch((error: unknown) => {
      if (!isGone(error)) throw error;
    }),
    import('@/offline/backend/recurrence'),
  ]);
  if (!series || !uri.recurrenceID) return false;
  return !isDayOfSeries(series, uri.recurrenceID, getAccountTimezone());
}

/** The same for a deletion. False when others have deleted it before. */
export async function followToDelete(
  client: EventClient,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
  refusal: unknown,
): Promise<boolean> {
  const uri = openEvent.getUri();
  try {
    await followEvent(client, openEvent, range, refusal, { isTitleNeeded: true });
    // Others have made a series of its own of the later times. Whoever means all of them sees first what is left to delete.
    const isPart = openEvent.getUri().uid !== uri.uid && !findSplitOff(uri);
    if (isPart && range === RecurrenceRange.ALL) throw refusal;
    return true;
  } catch (error) {
    if (!(error instanceof ChangeOver)) throw error;
    if (await isBeyondSeries(client, uri)) throw refusal;
    return false;
  }
}
