import type { DefaultContext } from '@apollo/client/core';
import type { GraphqlClient } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { createRoomRequests } from '@/client/rooms';
import { fetchNewest } from './read-events';

/** Ids of the rooms that an event has by now. Nothing while their service does not know the event. */
export async function fetchRooms(
  client: GraphqlClient,
  uri: EventURI,
  context: DefaultContext,
): Promise<string[] | undefined> {
  const newest = await fetchNewest(client, uri, context);
  if (!newest) return undefined;
  const bookings = await createRoomRequests().fetchBookings({
    calendarUid: uri.calendar,
    eventUid: uri.uid,
    ownerEmail: newest.organizer?.email ?? '',
    recurrenceId: uri.recurrenceID ?? undefined,
  });
  if (bookings.length === 0 && newest.hasConfrooms) return undefined;
  return bookings.map(({ confroom }) => String(confroom.id));
}
