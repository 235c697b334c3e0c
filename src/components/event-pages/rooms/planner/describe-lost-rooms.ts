import { bookingQueries, type Confroom } from '@/booking';
import { ConfroomStatus } from '@/booking/confroom-status';
import { getApolloClient } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { type CalendarEvent, fetchNewestEvent, isGone, toDisplayDates } from '@/client/models';
import { networkStatus } from '@/client/network';
import { createRoomRequests } from '@/client/rooms';
import { type EventFormState, eventToFormState } from '@/components/form-model';
import { describeBusyConfrooms } from '@/components/form-services';
import type { Interval } from '@/foundation/dates';
import { toShownLine } from '@/foundation/text';
import { searchMovedEvent } from '../../edit/search-moved-event';
import { getConfroomsEventRef } from '../confrooms-event-ref';
import { getPartiallyFreeMessage } from '../field/rooms-texts';
import { getFormInstants } from '../form-instants';
import type { NewBooking } from '../new-bookings';
import { fetchSavedDates } from '../store/series-dates-actions';
import { getRecurrenceDatesEnd } from '../store/use-confrooms-recurrence-dates';

type Room = Pick<Confroom, 'id' | 'daysLimit'>;

/** The calendar calls itself offline until the server has what was done without it. */
function checkNetwork(): void {
  if (networkStatus.isOffline()) throw new Error('Only the device would answer');
}

const isWholeSeries = ({ recurrence, recurrenceID }: EventFormState) =>
  recurrence.freq !== 'never' && !recurrenceID;

/** When the event needs its rooms. */
async function fetchTimes(saved: EventFormState, rooms: readonly Room[]): Promise<Interval[]> {
  if (!isWholeSeries(saved)) return [getFormInstants(saved)];
  const now = new Date();
  const end = getRecurrenceDatesEnd(Math.max(0, ...rooms.map(({ daysLimit = 0 }) => daysLimit)), now);
  const { uid: eventUID, calendar, fullDay } = saved;
  const range = { start: now.toISOString(), end: end.toISOString() };
  return fetchSavedDates({ params: { ...range, eventUID, calendarUID: calendar.uid }, fullDay });
}

async function describeLostRooms(
  saved: EventFormState,
  partlyTaken: readonly number[] = [],
): Promise<string | undefined> {
  const entry = getConfroomsEventRef(saved);
  const requests = createRoomRequests();
  const fetchRooms = async () => (await requests.fetchBookings(entry)).map(({ confroom }) => confroom);
  const rooms: Room[] = saved.confrooms?.map((id) => ({ id: Number(id) })) ?? (await fetchRooms());
  if (rooms.length === 0 && saved.hasConfrooms)
    throw new Error('The room service does not know the event yet');
  const repeats = await fetchTimes(saved, rooms);
  if (repeats.length === 0) return undefined;
  const ids = rooms.map(({ id }) => id);
  const overlaps = await requests.fetchOverlapsInBatches(ids, { ...entry, repeats });
  const news = Object.values(overlaps).filter(
    ({ confroomId, status }) => status === ConfroomStatus.BUSY || !partlyTaken.includes(confroomId),
  );
  const statuses = news.map(({ status }) => status);
  const lost = statuses.filter((status) => status === ConfroomStatus.BUSY);
  const text = getPartiallyFreeMessage(statuses) ?? describeBusyConfrooms(lost.length);
  if (!text) return undefined;
  await bookingQueries.refetchOverlaps();
  return saved.title ? `«${toShownLine(saved.title)}»: ${text}` : text;
}

/** A new event whose calendar is gone has come into another one. */
async function findSaved(uri: EventURI): Promise<CalendarEvent | null | undefined> {
  const client = await getApolloClient();
  try {
    return await fetchNewestEvent(client, uri);
  } catch (error) {
    if (!isGone(error)) throw error;
    const moved = await searchMovedEvent(client, uri);
    return moved && fetchNewestEvent(client, moved);
  }
}

/**
 * For after a save: a room that somebody else has got first is not the event's, whatever has become of that by now. Nothing
 * when there is none to tell of. Rejects until the server knows what was done without it.
 */
export async function describeLostRoomsOf({ partlyTaken, ...uri }: NewBooking): Promise<string | undefined> {
  // Also before: the network may be back with the device's answer, and the server still know the old hours.
  checkNetwork();
  const event = await findSaved(uri);
  checkNetwork();
  const saved = event && eventToFormState(toDisplayDates(event));
  const isDue = saved && (isWholeSeries(saved) || getFormInstants(saved).to > new Date());
  return isDue ? describeLostRooms(saved, partlyTaken) : undefined;
}
