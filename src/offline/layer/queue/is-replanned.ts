import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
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

/**
 * Whether others have made something else of an event than the device's copy had. One time of a series was known by its day:
 * where all of them have been moved, it goes along.
 */
export function isReplanned(
  newest: CalendarEvent,
  known: readonly EventRecord[],
  isOneTime: boolean,
): boolean {
  const { recurrenceID, from, title } = newest;
  const whole = findWhole(known);
  if (!isOneTime || !recurrenceID)
    return (
      whole !== undefined && isNewer(newest, whole) && (title !== whole.title || isMoved(newest, {}, [whole]))
    );
  const own = findTime(known, recurrenceID) ?? whole;
  const isAt = (time: string) => Date.parse(from) === Date.parse(time);
  return own !== undefined && isNewer(newest, own) && !isAt(recurrenceID) && !isAt(own.from);
}

/** Whether they have done that to some of the times that would go with a series. */
export async function hasReplannedTimes(
  client: GraphqlClient,
  { uid, calendar, recurrenceID }: EventURI,
  known: readonly EventRecord[],
  context: DefaultContext,
): Promise<boolean> {
  const whole = findWhole(known);
  if (!whole) return false;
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
      event.uid === uid && event.recurrenceID && isNewer(event, findTime(known, event.recurrenceID) ?? whole),
  );
  const times = await Promise.all(
    changed.map((event) => fetchNewest(client, { uid, calendar, recurrenceID: event.recurrenceID }, context)),
  );
  return times.some((time) => {
    if (!time?.recurrenceID) return false;
    const titles = [whole, findTime(known, time.recurrenceID)].map((one) => one?.title);
    return !titles.includes(time.title) || isReplanned(time, known, true);
  });
}
