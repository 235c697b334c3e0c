import { compact } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { FROM_SERVER } from '@/client/graphql';
import { type EventURI, FetchEventsEtags } from '@/client/graphql/documents';
import { isWrittenSince } from '@/client/http';
import { type CalendarEvent, type EventClient, fetchNewestEvent } from '@/client/models';
import { MS_IN_DAY } from '@/foundation/dates';
import type { EventRecord } from '@/offline/backend';
import { getEventTitle } from '@/ui/text';
import { isMoved } from './is-moved';
import { skipRefusal } from './list-parts';
import { listOwnWords, type Telling, type Word } from './words';

/** An event, a series or one of its times as the device had it. */
export type KnownEvent = Telling &
  Pick<EventRecord, 'from' | 'to' | 'updatedAt' | 'recurrence' | 'recurrenceID'>;

/** Nobody plans single times of a series further ahead. */
const REACH_MS = 366 * MS_IN_DAY;

const isNewer = ({ updatedAt = '' }: { updatedAt?: string }, known: KnownEvent) =>
  // The copy may also be the newer one: it has what the person has changed since.
  !(Date.parse(updatedAt) <= Date.parse(known.updatedAt));

const hasTitle = (known: KnownEvent, title: string) => getEventTitle(known.title) === getEventTitle(title);

const findTime = (known: readonly KnownEvent[], recurrenceID: string) =>
  known.find((event) => Date.parse(event.recurrenceID ?? '') === Date.parse(recurrenceID));

const findWhole = (known: readonly KnownEvent[]) =>
  known.find(({ recurrence, recurrenceID }) => !(recurrence && recurrenceID));

const getHours = ({ from, to }: Pick<KnownEvent, 'from' | 'to'>, start = from) => ({
  start: Date.parse(start),
  length: Date.parse(to) - Date.parse(from),
});

/** Whether one time of a series has other hours than its series and the device's copy say. */
export function isTimeMoved(time: CalendarEvent, known: readonly KnownEvent[]): boolean {
  const recurrenceID = time.recurrenceID ?? time.from;
  const [whole, own] = [findWhole(known), findTime(known, recurrenceID)];
  const hours = [whole && getHours(whole, recurrenceID), own && getHours(own)];
  return !hours.some((one) => isEqual(one, getHours(time)));
}

/** What it says of itself that they do not. */
export function listTimeWords(time: CalendarEvent, known: readonly KnownEvent[]): Word[] {
  const own = time.recurrenceID && findTime(known, time.recurrenceID);
  return listOwnWords(time, compact([findWhole(known), own]));
}

/** One time counts apart from what they have made of its whole series: with that it goes along. */
export function isTimeReplanned(
  newest: CalendarEvent,
  known: readonly KnownEvent[],
  words: readonly Word[] = ['title'],
): boolean {
  const { recurrenceID, isVirtual } = newest;
  const whole = findWhole(known);
  if (!recurrenceID || !whole || isVirtual) return false;
  const own = findTime(known, recurrenceID) ?? whole;
  const isRewritten = listTimeWords(newest, known).some((word) => words.includes(word));
  return isNewer(newest, own) && (isRewritten || isTimeMoved(newest, known));
}

/** Whether others have made something else of an event, a series or one of its times than the device's copy had. */
export function isReplanned(
  newest: CalendarEvent,
  known: readonly KnownEvent[],
  isOneTime: boolean,
): boolean {
  if (isOneTime && newest.recurrenceID) return isTimeReplanned(newest, known);
  const whole = findWhole(known);
  if (!whole || !isNewer(newest, whole)) return false;
  return !hasTitle(whole, newest.title) || isMoved(newest, {}, [whole]);
}

interface SeriesChange extends EventURI {
  /** What the device's copy had. */
  former: readonly KnownEvent[];
  /** What others had written by then the person has replaced. */
  since?: number | undefined;
  /** Which of theirs count, beside the hours. */
  words?: readonly Word[] | undefined;
}

/** Gives the times, among those that a change of a series is about, to which they have done that. */
export async function findReplannedTimes(
  client: EventClient,
  { uid, calendar, recurrenceID, former, since = 0, words }: SeriesChange,
): Promise<CalendarEvent[]> {
  const whole = findWhole(former);
  if (!whole) return [];
  const from = recurrenceID ?? whole.from;
  const to = new Date(Math.max(Date.parse(from), Date.now()) + REACH_MS).toISOString();
  const answer = await client
    .query({
      query: FetchEventsEtags,
      variables: { from, to, calendars: [calendar] },
      fetchPolicy: 'no-cache',
      context: FROM_SERVER,
    })
    .catch(skipRefusal);
  const listed = answer?.data.events ?? [];
  const changed = listed.filter(
    (event) =>
      event.uid === uid &&
      event.recurrenceID &&
      isWrittenSince(event, since) &&
      isNewer(event, findTime(former, event.recurrenceID) ?? whole),
  );
  const times = await Promise.all(
    changed.map(({ recurrenceID: time }) =>
      fetchNewestEvent(client, { uid, calendar, recurrenceID: time }).catch(skipRefusal),
    ),
  );
  return compact(times).filter((time) => isTimeReplanned(time, former, words));
}
