import { CalendarsListQuery, type EventURI } from '@/client/graphql/documents';
import type { EventClient } from '@/client/models';
import { findSplitOff } from '@/components/form-model';
import { noop } from '@/foundation/functions';
import { FindMovedEvent } from './find-moved-event.generated';
import { findMovedTime } from './find-moved-time';

/**
 * Gives what an event is called that was moved: with its series to other days, or to another calendar, or by a save here
 * to a series of its own.
 */
export async function findMovedEvent(client: EventClient, uri: EventURI): Promise<EventURI | undefined> {
  const splitOff = findSplitOff(uri);
  if (splitOff) return splitOff;
  const { uid, recurrenceID } = uri;
  const movedTime = recurrenceID && (await findMovedTime(client, { ...uri, recurrenceID }).catch(noop));
  if (movedTime) return { ...uri, recurrenceID: movedTime };

  const { calendars } = (await client.query({ query: CalendarsListQuery })).data;
  const others = calendars.filter((calendar) => calendar.uid !== uri.calendar);
  const uris = others.map((calendar) => ({ uid, calendar: calendar.uid, recurrenceID }));
  // Those that are not there are missing from the answer.
  const { data } = await client.query({
    query: FindMovedEvent,
    variables: { uris },
    fetchPolicy: 'no-cache',
  });
  const [found] = data.eventsByURIs;
  return found && { ...uri, calendar: found.calendar.uid };
}
