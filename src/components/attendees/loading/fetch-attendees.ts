/*
 * Loads the attendees of a saved event from the server, either one page at a time or all that
 * remain after a cursor. Pages are chained by the cursor of the last attendee that has one.
 */
import { getApolloClient } from '@/client/graphql';
import { FetchAttendeesEvent } from '@/client/graphql/documents';
import { attendeesFromConnection, type EventFormState, type FormAttendee } from '@/components/form-model';
import { CoreError } from '@/foundation/errors';

const LARGE_PAGE_SIZE = 1000;

type SavedEvent = Pick<EventFormState, 'uid' | 'calendar' | 'recurrenceID' | 'organizer'>;

export interface AttendeesPage {
  attendees: FormAttendee[];
  hasMore: boolean;
}

export async function fetchAttendeesPage(
  event: SavedEvent,
  size: number,
  cursor?: string,
): Promise<AttendeesPage> {
  const client = await getApolloClient();
  const { data } = await client.query({
    query: FetchAttendeesEvent,
    variables: {
      eventUID: event.uid,
      calendarUID: event.calendar.uid,
      recurrentID: event.recurrenceID || undefined,
      firstAttendees: size,
      cursor,
    },
    // The answer names no uid, so the cache could not tell which event it is.
    fetchPolicy: 'no-cache',
  });
  const connection = data?.event?.attendeesConnection;
  // An answer without the list is an error, so that callers do not take it for an event with no
  // attendees.
  if (!connection) throw new CoreError('The answer lists no attendees', { kind: 'ATTENDEES/NO_CONNECTION' });
  return {
    attendees: attendeesFromConnection(connection, event.organizer.email),
    hasMore: connection.pageInfo.hasNextPage,
  };
}

/** Everybody after the cursor, however many pages that takes. */
export async function fetchRemainingAttendees(event: SavedEvent, cursor?: string): Promise<AttendeesPage> {
  // Each call asks for up to 1000 people and recurses for the rest. With full pages, 2300
  // attendees take three requests.
  const page = await fetchAttendeesPage(event, LARGE_PAGE_SIZE, cursor);
  if (!page.hasMore) return page;
  const next = getLastCursor(page.attendees);
  // A missing or repeated cursor would ask for the same page forever, so the chain stops with an
  // error.
  if (!next || next === cursor)
    throw new CoreError('The attendees do not go on', { kind: 'ATTENDEES/STUCK' });
  const rest = await fetchRemainingAttendees(event, next);
  return { attendees: [...page.attendees, ...rest.attendees], hasMore: false };
}

/**
 * Attendees without a cursor are skipped. The result is undefined if none has one, and a fetch
 * given that starts from the beginning.
 */
export function getLastCursor(attendees: readonly FormAttendee[]): string | undefined {
  return attendees.filter(({ cursor }) => cursor).pop()?.cursor;
}
