import type { EventURI } from '@/client/graphql/documents';
import { type EventClient, findInOtherCalendars } from '@/client/models';
import { findSplitOff } from '@/components/form-model';
import { noop } from '@/foundation/functions';
import { findMovedTime } from './find-moved-time';

async function followTime(client: EventClient, uri: EventURI): Promise<EventURI | undefined> {
  const { recurrenceID } = uri;
  const moved = recurrenceID && (await findMovedTime(client, { ...uri, recurrenceID }).catch(noop));
  return moved ? { ...uri, recurrenceID: moved } : undefined;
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
