import { last } from 'es-toolkit';
import { type EventURI, FetchEvent } from '@/client/graphql/documents';
import {
  type CalendarEvent,
  type EventClient,
  FIRST_ATTENDEES_DEFAULT,
  findInOtherCalendars,
  getNewestEventVariables,
} from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { SAME_NIGHT_MS } from '@/foundation/dates';
import { findMovedTime as findInSeries, occursAt } from '@/offline/backend/recurrence';
import { findNextStart, type KnownBefore, listParts, type Part } from './list-parts';

type Time = EventURI & { recurrenceID: string };

const toTime = ({ uid, calendar }: CalendarEvent, recurrenceID: string): Time => ({
  uid,
  calendar: calendar.uid,
  recurrenceID,
});

/** What a time is called by now in one of the series that have come of its own. */
export function findInParts(parts: readonly Part[], recurrenceID: string): Time | undefined {
  const found = parts.flatMap(({ series, before }) => {
    // To a time of an earlier part its own first one would be the nearest.
    if (before && Date.parse(recurrenceID) + SAME_NIGHT_MS <= Date.parse(before.from)) return [];
    const current = findInSeries(series, recurrenceID, getAccountTimezone(), before);
    return current ? toTime(series, current) : [];
  });
  // An earlier one may have moved beyond its end.
  return last(found);
}

/** Series as they were before saves here have moved them. The screens may show their times for a while yet. */
const formerVersions = new Map<string, CalendarEvent[]>();

export function noteFormer(series: CalendarEvent): void {
  formerVersions.set(series.uid, [series, ...(formerVersions.get(series.uid) ?? [])]);
}

/** Gives a series as it was when it had that time: by any other one the time would seem to have moved farther. */
export function findVersion(
  versions: readonly CalendarEvent[],
  { uid, recurrenceID }: EventURI,
): CalendarEvent | undefined {
  const timezone = getAccountTimezone();
  const known = [...versions, ...(formerVersions.get(uid) ?? [])];
  return known.find((series) => !recurrenceID || occursAt(series, recurrenceID, timezone));
}

/** What the time after that one is called by now. */
export function findNextInParts(parts: readonly Part[], recurrenceID: string): Time | undefined {
  const [next] = parts.flatMap(({ series }) => {
    const start = findNextStart(series, Date.parse(recurrenceID), getAccountTimezone());
    return start === undefined ? [] : toTime(series, new Date(start).toISOString());
  });
  return next;
}

/**
 * What a time of a series is called by now: others have moved it with its series, or have made a series of its own of it and
 * those that follow. Nothing when it is gone.
 */
export async function findMovedTime(
  client: EventClient,
  uri: EventURI,
  known?: KnownBefore,
): Promise<EventURI | undefined> {
  const { recurrenceID } = uri;
  return recurrenceID ? findInParts(await listParts(client, uri, known), recurrenceID) : undefined;
}

/** The same of a time that is open here: the screens still have its series as it was then. */
export function findOpenTime(client: EventClient, uri: EventURI): Promise<EventURI | undefined> {
  const variables = {
    ...getNewestEventVariables({ ...uri, recurrenceID: null }),
    firstAttendees: FIRST_ATTENDEES_DEFAULT,
  };
  const readSeries = async () => {
    const known = await client.query({ query: FetchEvent, variables, fetchPolicy: 'cache-only' });
    const series = known.partial ? undefined : known.data.event;
    return findVersion(series ? [series] : [], uri) ?? series;
  };
  return findMovedTime(client, uri, { readSeries });
}

/** Gives the first time after one that was taken out. */
export async function findNextTime(
  client: EventClient,
  uri: Time,
  known?: KnownBefore,
): Promise<Time | undefined> {
  return findNextInParts(await listParts(client, uri, known), uri.recurrenceID);
}

/** The same of any event, which others may have moved to another calendar, too. Rejects when nobody can tell. */
export async function findMovedEvent(
  client: EventClient,
  uri: EventURI,
  known?: KnownBefore,
): Promise<EventURI | undefined> {
  const here = await findMovedTime(client, uri, known);
  if (here) return here;
  const found = await findInOtherCalendars(client, uri);
  const named = found.find(({ recurrenceID }) => Boolean(recurrenceID) === Boolean(uri.recurrenceID));
  if (named) return { ...uri, calendar: named.calendar.uid };
  const [series] = found;
  return series && findMovedTime(client, { ...uri, calendar: series.calendar.uid }, known);
}
