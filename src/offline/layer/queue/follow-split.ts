import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import { descriptionFormat, type EventURI, FetchEvents } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { type CalendarEvent, EVENT_NOT_FOUND, type EventClient, fetchNewestEvent } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { getAccountTimezone } from '@/config/user-time';
import { MS_IN_DAY } from '@/foundation/dates';
import type { Clock } from '../clock';
import { throwAsGraphqlClientError } from '../link/graphql-results';
import { getEventUri, getRange, renameEvent } from './change-subject';
import { toServerClient } from './follow-calendar';
import { readKnown } from './join-newest';

/** Whoever splits a series may put the rest on another weekday. */
const REACH_MS = 7 * MS_IN_DAY;

/** By its type no word that the time was deleted before. */
const refuseUnsure = (uid: string) =>
  throwAsGraphqlClientError({
    errors: [{ message: `${EVENT_NOT_FOUND}${uid}`, extensions: { type: 'invalid' } }],
  });

/** The event is gone, say, or its calendar. */
function passRefusal(error: unknown): undefined {
  if (!getRefusalType(error)) throw error;
}

async function fetchSeriesAround(server: EventClient, { uid, calendar }: EventURI, time: string) {
  const move = (distance: number) => new Date(Date.parse(time) + distance).toISOString();
  const variables = {
    from: move(-REACH_MS),
    to: move(REACH_MS),
    calendars: [calendar],
    buildVirtual: false,
    showDeclined: true,
    firstAttendees: 1,
    ...descriptionFormat,
  };
  const answer = await server.query({ query: FetchEvents, variables }).catch(passRefusal);
  const events = answer?.data.events ?? [];
  return events.filter((event) => event.recurrence && !event.recurrenceID && event.uid !== uid);
}

/** As if nothing had been taken out of it, and it went on. */
const toWhole = (series: CalendarEvent): CalendarEvent => ({
  ...series,
  recurrence: series.recurrence && { ...series.recurrence, count: null, until: null, exdates: [] },
});

/**
 * For a change of a time that its series has no longer: others may have split it off, and it goes on under a uid that this
 * device has not heard of. Gives the variables with that uid. Nothing when the time was taken out; where nobody can tell,
 * the change is refused.
 */
export async function followSplit(
  client: GraphqlClient,
  clock: Clock,
  variables: Record<string, unknown>,
  context: DefaultContext,
): Promise<Record<string, unknown> | undefined> {
  const uri = getEventUri(variables);
  const { uid, calendar, recurrenceID: former } = uri;
  if (!former) return undefined;
  const server = toServerClient(client, context);
  const ask = (recurrenceID: string | null) =>
    fetchNewestEvent(server, { ...uri, recurrenceID }).catch(passRefusal);
  if (await ask(former)) return undefined;

  const [series, { findStartOnDay, withoutExceptions }, { followMovedTime }] = await Promise.all([
    ask(null),
    import('@/offline/backend/recurrence/schedule'),
    import('@/offline/backend/editing/follow-moved-time'),
  ]);
  const timezone = getAccountTimezone();
  const findStart = (event: CalendarEvent) => findStartOnDay(event, former, timezone);
  if (series && findStart(withoutExceptions(series)) !== undefined) return undefined;

  const before = series ?? (await readKnown(client, clock, { uid, calendar }));
  const isAlike = ({ title, organizer }: CalendarEvent) =>
    title === before?.title && organizer.email === before.organizer.email;
  // A deletion of the later times, too, may have ended the series itself at an earlier attempt, and what has begun since is
  // what the person has put in their place.
  const isEndOfOthers = Boolean(variables.newUID) || getRange(variables) === RecurrenceRange.ONE;
  // Nothing is later than no number.
  const end = isEndOfOthers ? Date.parse(series?.recurrence?.until ?? '') : Number.NaN;
  const isNext = (event: CalendarEvent) => isAlike(event) && Date.parse(event.from) > end;

  const others: CalendarEvent[] = [];
  for (const event of await fetchSeriesAround(server, uri, former)) {
    // It has lost the time itself, maybe to an earlier attempt.
    if (findStart(event) === undefined && findStart(toWhole(event)) !== undefined) continue;
    // With another name and another hour it is another event to anybody.
    if (!isAlike(event) && findStart(event) !== Date.parse(former)) continue;
    // What begins where the series ends may have come here with a sync between two attempts.
    const known = isNext(event) ? null : await readKnown(client, clock, { uid: event.uid, calendar });
    if (known === undefined) throw new Error('The device does not say which events it has');
    if (!known) others.push(event);
  }
  if (others.length === 0) return undefined;

  const [found, ...doubles] = others.filter(isAlike);
  const start = found && findStart(found);
  if (!start || doubles.length > 0) return refuseUnsure(uid);
  const moved = { former, current: new Date(start).toISOString(), fullDay: found.fullDay };
  return followMovedTime(renameEvent(variables, uid, found.uid), moved, timezone);
}
