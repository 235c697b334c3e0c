import { addDays, startOfDay } from 'date-fns';
import { FROM_SERVER } from '@/client/graphql';
import { type EventURI, FetchEvents, type FetchEventsVariables } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { getAccountTimezone } from '@/config/user-time';
import { type Interval, shiftFromTimezone, shiftToTimezone } from '@/foundation/dates';
import type { CalendarEvent } from './calendar-event';
import { getEventsVariables } from './events-variables';
import { type EventClient, fetchSeries } from './fetch-newest-event';

function getDayOf(time: string): Interval {
  const timezone = getAccountTimezone();
  const start = startOfDay(shiftToTimezone(new Date(time), timezone));
  return {
    from: shiftFromTimezone(start, timezone),
    to: shiftFromTimezone(addDays(start, 1), timezone),
  };
}

const toUri = ({ uid, calendar, recurrenceID }: CalendarEvent): EventURI => ({
  uid,
  calendar: calendar.uid,
  recurrenceID,
});

const fetchSeriesIfAny = (client: EventClient, uri: EventURI) =>
  fetchSeries(client, uri).catch((error: unknown) => {
    if (getRefusalType(error) !== 'not_found') throw error;
    return null;
  });

async function readCached(client: EventClient, variables: FetchEventsVariables) {
  const { data } = await client.query({ query: FetchEvents, variables, fetchPolicy: 'cache-only' });
  return data?.events;
}

/**
 * Whoever changes a time of a series with all that follow makes a series of its own of these. Gives what a time that has
 * gone there is called now. No other event of that name may pass for it: the new series begins after the end of the old one
 * or, where nothing is left of that, is not among what the device has known of the day.
 */
export async function findSuccessor(
  client: EventClient,
  uri: EventURI,
  readKnown: (variables: FetchEventsVariables) => Promise<readonly CalendarEvent[] | undefined> = (day) =>
    readCached(client, day),
): Promise<EventURI | undefined> {
  const { uid, calendar, recurrenceID } = uri;
  if (!recurrenceID) return undefined;
  const series = await fetchSeriesIfAny(client, uri);
  const end = Date.parse(series?.recurrence?.until ?? '');
  // Otherwise it was taken out by itself, or has moved with its series.
  if (series && !(Date.parse(recurrenceID) > end)) return undefined;

  const day = getDayOf(recurrenceID);
  const variables = getEventsVariables({ ...day, calendars: [calendar], firstAttendees: 1 });
  const known = (!series && (await readKnown(variables))) || [];
  const former = series ?? known.find((event) => event.uid === uid);
  if (!former) return undefined;

  const { data } = await client.query({
    query: FetchEvents,
    variables,
    fetchPolicy: 'no-cache',
    context: FROM_SERVER,
  });
  const isAlike = (event: CalendarEvent) =>
    event.uid !== uid &&
    Boolean(event.recurrenceID) &&
    event.title === former.title &&
    event.organizer.email === former.organizer.email &&
    Date.parse(event.from) >= day.from.getTime();
  const isNew = async (event: CalendarEvent) => {
    if (!series) return known.every((other) => other.uid !== event.uid);
    const later = await fetchSeriesIfAny(client, toUri(event));
    return Date.parse(later?.from ?? '') > end;
  };
  const alike = data.events.filter(isAlike);
  const news = await Promise.all(alike.map(isNew));
  const [successor, ...others] = alike.filter((_event, index) => news[index]);
  return successor && others.length === 0 ? toUri(successor) : undefined;
}
