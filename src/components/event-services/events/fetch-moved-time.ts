import type { EventURI } from '@/client/graphql/documents';
import { type CalendarEvent, type EventClient, findSuccessor } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';

/** For a time that the server does not know any more as the device calls it. */
export async function fetchMovedTime(
  client: EventClient,
  uri: EventURI & { recurrenceID: string },
  ask: (uri: EventURI) => Promise<CalendarEvent | null>,
): Promise<CalendarEvent | null | undefined> {
  const successor = await findSuccessor(client, uri);
  if (successor) return ask(successor);
  const { askForMovedTime } = await import('@/offline/backend/recurrence/find-moved-time');
  return askForMovedTime(uri.recurrenceID, getAccountTimezone(), (recurrenceID) =>
    ask({ ...uri, recurrenceID }),
  );
}
