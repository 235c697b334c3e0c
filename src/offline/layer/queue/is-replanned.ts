import type { DefaultContext } from '@apollo/client/core';
import { compact } from 'es-toolkit';
import type { GraphqlClient } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { isWrittenSince } from '@/client/http';
import type { CalendarEvent } from '@/client/models';
import { MS_IN_DAY } from '@/foundation/dates';
import type { EventRecord } from '@/offline/backend';
import { markBackendSync } from '@/offline/backend/operations';
import { FetchEventsEtags } from '../prefetch/sync-documents.generated';
import { isMoved } from './is-moved';
import { fetchNewest } from './read-events';

/** Nobody plans single times of a series further ahead. */
const REACH_MS = 366 * MS_IN_DAY;

const isNewer = ({ updatedAt = '' }: { updatedAt?: string }, known: EventRecord) =>
  // The copy may also be the newer one: it has what the person has changed since.
  !(Date.parse(updatedAt) <= Date.parse(known.updatedAt));

const findTime = (known: readonly EventRecord[], recurrenceID: string) =>
  known.find(({ recurrenceIdTs }) => recurrenceIdTs === Date.parse(recurrenceID));

const findWhole = (known: readonly EventRecord[]) =>
  known.find(({ recurrenceKind }) => recurrenceKind !== 'override');

/** One time counts apart from what they have made of its whole series: with that it goes along. */
function isTimeReplanned(newest: CalendarEvent, known: readonly EventRecord[]): boolean {
  const { recurrenceID, from, title, isVirtual } = newest;
  const whole = findWhole(known);
  if (!recurrenceID || !whole || isVirtual) return false;
  const own = findTime(known, recurrenceID) ?? whole;
  const isAt = (time: string) => Date.parse(from) === Date.parse(time);
  const isInPlace = isAt(recurrenceID) || isAt(own.from);
  return isNewer(newest, own) && !(isInPlace && [whole.title, own.title].includes(title));
}

/** Whether others have made something else of an event, a series or one of its times than the device's copy had. */
export function isReplanned(
  newest: CalendarEvent,
  known: readonly EventRecord[],
  isOneTime: boolean,
): boolean {
  if (isOneTime && newest.recurrenceID) return isTimeReplanned(newest, known);
  const whole = findWhole(known);
  if (!whole || !isNewer(newest, whole)) return false;
  return newest.title !== whole.title || isMoved(newest, {}, [whole]);
}

interface SeriesChange extends EventURI {
  /** What the device's copy had. */
  former: readonly EventRecord[];
  /** What others had written by then the person has replaced. */
  since?: number | undefined;
}

/** Gives the times, among those that a change of a series is about, to which they have done that. */
export async function findReplannedTimes(
  client: GraphqlClient,
  { uid, calendar, recurrenceID, former, since = 0 }: SeriesChange,
  context: DefaultContext,
): Promise<CalendarEvent[]> {
  const whole = findWhole(former);
  if (!whole) return [];
  const from = recurrenceID ?? whole.from;
  const to = new Date(Math.max(Date.parse(from), Date.now()) + REACH_MS).toISOString();
  const { data } = await client.query({
    query: FetchEventsEtags,
    variables: markBackendSync({ from, to, calendars: [calendar] }),
    fetchPolicy: 'no-cache',
    context,
  });
  const changed = data.events.filter(
    (event) =>
      event.uid === uid &&
      event.recurrenceID &&
      isWrittenSince(event, since) &&
      isNewer(event, findTime(former, event.recurrenceID) ?? whole),
  );
  const times = await Promise.all(
    changed.map((event) => fetchNewest(client, { uid, calendar, recurrenceID: event.recurrenceID }, context)),
  );
  return compact(times).filter((time) => isTimeReplanned(time, former));
}
