import type { ApolloClient } from '@apollo/client/core';
import { differenceInCalendarDays } from 'date-fns';
import { pick } from 'es-toolkit';
import { type EventURI, FetchEvent } from '@/client/graphql/documents';
import { getRefusalType, isWrittenSince } from '@/client/http';
import {
  type CalendarEvent,
  type EventClient,
  FIRST_ATTENDEES_DEFAULT,
  fetchNewestEvent,
  fetchSeries,
  getNewestEventVariables,
  isGone,
  ReplannedError,
  toDisplayDates,
} from '@/client/models';
import type { DeletionRoads } from '@/components/event-form';
import {
  type EventFormState,
  eventToFormState,
  getLocalStart,
  getUsualStart,
  moveByDays,
  type OpenEvent,
  startWithSeries,
  TIMES,
} from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { FOUNDATION_ENABLED } from '@/config/constants';
import { getAccountTimezone } from '@/config/user-time';
import type { KnownBefore } from '@/offline/moved-events';
import { ChangeOver } from '@/ui/changes';
import { showChangedSince } from '../error-toasts';
import { searchMovedEvent } from '../search-moved-event';
import { listPartsOfOthers, recallSeries } from './list-parts-of-others';
import { isOwnWork, looksLike } from './own-saves';
import { isForOthers } from './send-update';

function skipGone(error: unknown): void {
  if (!isGone(error)) throw error;
}

/** Others have put it there, and may have given it other hours, too. */
export async function followTo(client: EventClient, openEvent: OpenEvent, uri: EventURI): Promise<void> {
  const event = await fetchNewestEvent(client, uri).catch(skipGone);
  if (!event) return;
  const newest = eventToFormState(toDisplayDates(event));
  openEvent.receive((state) => ({
    ...startWithSeries(state, getLocalStart(newest)),
    ...pick(newest, [...TIMES, 'uid', 'recurrenceID', 'calendar']),
  }));
}

/**
 * Lets an event follow others who have moved or deleted it. Rejects when that is not why a change was refused, and when
 * nothing is left of what it was about.
 */
export async function followEvent(
  client: EventClient,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
  refusal: unknown,
  isTitleNeeded = false,
): Promise<void> {
  if (!getRefusalType(refusal)) throw refusal;
  const { seen } = openEvent.getEdit();
  const uri = openEvent.getUri();
  const newest = await fetchNewestEvent(client, uri).catch(skipGone);
  if (newest) throw refusal;
  const { recurrenceID } = uri;
  const { uid: asked, before } = await recallSeries(client, openEvent);
  const known: KnownBefore = { isTitleNeeded, readSeries: async () => (asked === uri.uid ? before : null) };
  const found = await searchMovedEvent(client, uri, known);
  if (found) return followTo(client, openEvent, found);
  if (!recurrenceID || range !== RecurrenceRange.FOLLOWING) throw new ChangeOver(refusal);

  // The following ones are still meant, and the next one is the first of them now.
  const { findNextTime } = await import('@/offline/moved-events');
  const next = await findNextTime(client, { ...uri, recurrenceID }, known);
  if (!next) throw new ChangeOver(refusal);
  const distance = differenceInCalendarDays(getUsualStart(next.recurrenceID, seen), getLocalStart(seen));
  const place = pick(next, ['uid', 'recurrenceID']);
  openEvent.restate((state) => ({ ...state, ...moveByDays(state, distance), ...place }));
}

/** Others may have split it off, and it goes on under a name that nobody here knows. */
async function isBeyondSeries(client: EventClient, uri: EventURI): Promise<boolean> {
  const [series, { isDayOfSeries }] = await Promise.all([
    fetchSeries(client, uri).catch(skipGone),
    import('@/offline/backend/recurrence'),
  ]);
  if (!series || !uri.recurrenceID) return false;
  return !isDayOfSeries(series, uri.recurrenceID, getAccountTimezone());
}

/** The same for a deletion. False when others have deleted it before. */
const followToDelete: DeletionRoads['follow'] = async (client, openEvent, range, refusal) => {
  const uri = openEvent.getUri();
  try {
    await followEvent(client, openEvent, range, refusal, true);
    return true;
  } catch (error) {
    if (!(error instanceof ChangeOver)) throw error;
    if (await isBeyondSeries(client, uri)) throw refusal;
    return false;
  }
};

function isOpenReplanned(newest?: CalendarEvent | null, seen?: EventFormState): boolean {
  // A time that nobody has changed by itself goes along with its series.
  if (!newest || !seen || (newest.recurrenceID && newest.isVirtual)) return false;
  return !looksLike(eventToFormState(toDisplayDates(newest)), seen) && !isOwnWork(newest);
}

/** Whether others have renamed a series since the form was opened, or made something else of one of its times that are meant. */
async function isSeriesReplanned(
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
): Promise<boolean> {
  const { recurrenceID, ...series } = openEvent.getUri();
  const variables = { ...getNewestEventVariables(series), firstAttendees: FIRST_ATTENDEES_DEFAULT };
  const known = client.readQuery({ query: FetchEvent, variables })?.event;
  if (!known?.recurrence) return false;
  const [newest, { findReplannedTimes, isReplanned }] = await Promise.all([
    fetchSeries(client, series).catch(skipGone),
    import('@/offline/moved-events'),
  ]);
  if (!newest) return false;
  // Where they have moved all of it, the deletion follows.
  const former = [{ ...known, ...pick(newest, ['from', 'to', 'recurrence']) }];
  const since = openEvent.seenAt;
  if (isWrittenSince(newest, since) && isReplanned(newest, former, false)) return true;
  const first = range === RecurrenceRange.FOLLOWING ? recurrenceID : null;
  const times = await findReplannedTimes(client, { ...series, recurrenceID: first, former, since });
  return times.some((time) => !isOwnWork(time));
}

export const deletionRoads: DeletionRoads = {
  follow: followToDelete,
  async check(client, openEvent, range, newest, seen) {
    // Offline mode compares the other times with the device's copy.
    const areOthersMeant = !FOUNDATION_ENABLED && isForOthers(range);
    const isReplanned =
      isOpenReplanned(newest, seen) ||
      (areOthersMeant && (await isSeriesReplanned(client, openEvent, range)));
    if (!isReplanned) return;
    // Whoever still wants it deleted knows of that now.
    openEvent.seenAt = Date.now();
    throw new ReplannedError();
  },
  async listOthers(client, openEvent, range) {
    const { title } = openEvent.getEdit().seen;
    const known = { title, isTitleNeeded: true, onDoubt: () => showChangedSince() };
    const { open, others } = await listPartsOfOthers(client, openEvent, range, known);
    return open.uid === openEvent.getUri().uid ? others : [];
  },
};
