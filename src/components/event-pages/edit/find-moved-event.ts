import type { EventURI } from '@/client/graphql/documents';
import { type EventClient, findInOtherCalendars, findSuccessor } from '@/client/models';
import { findSplitOff } from '@/components/form-model';
import { noop } from '@/foundation/functions';
import { findMovedTime } from './find-moved-time';

async function followTime(client: EventClient, uri: EventURI): Promise<EventURI | undefined> {
  const { recurrenceID } = uri;
  if (!recurrenceID) return undefined;
  const moved = await findMovedTime(client, { ...uri, recurrenceID }).catch(noop);
  if (moved) return { ...uri, recurrenceID: moved };
  return (await findSuccessor(client, uri).catch(noop)) ?? undefined;
}

/**
 * Gives what an event is called that was moved: with its series to other days, or to another calendar, or by a save here
 * to a series of its own.
 */
export async function findMovedEvent(client: EventClient, uri: EventURI): Promise<EventURI | undefined> {
  const known = findSplitOff(uri) ?? (await followTime(client, uri));
  if (known) return known;
  const found = await findInOtherCalendars(client, uri);
  const named = found.find(({ recurrenceID }) => Boolean(recurrenceID) === Boolean(uri.recurrenceID));
  if (named) return { ...uri, calendar: named.calendar.uid };
  const [series] = found;
  return series && followTime(client, { ...uri, calendar: series.calendar.uid });
}
