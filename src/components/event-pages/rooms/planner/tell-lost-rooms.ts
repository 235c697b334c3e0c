import { bookingQueries, createBookingRequests, createHttpClient } from '@/booking';
import { ConfroomStatus } from '@/booking/confroom-status';
import { getApolloClient } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { fetchNewestEvent, toDisplayDates } from '@/client/models';
import { networkStatus } from '@/client/network';
import { getCurrentUserEmail } from '@/client/user';
import { type EventFormState, eventToFormState } from '@/components/form-model';
import { describeBusyConfrooms } from '@/components/form-services';
import { toShownLine } from '@/foundation/text';
import type { Visit } from '@/navigation';
import { notifyStack } from '@/ui/toasts';
import { getConfroomsEventRef } from '../confrooms-event-ref';
import { getFormInstants } from '../form-instants';
import { plannerSettings } from './planner-settings';

/**
 * For after a save: a room that somebody else has got first is not the event's. The planner of an open form finds out the
 * same, and others can be chosen there. Without one, a toast tells. True when there is something to tell.
 */
export async function tellLostRooms(saved: EventFormState, form?: Pick<Visit, 'isShown'>): Promise<boolean> {
  const entry = getConfroomsEventRef(saved);
  const client = createHttpClient(plannerSettings.apiConfig, getCurrentUserEmail());
  const requests = createBookingRequests(client);
  const fetchIds = async () => (await requests.fetchBookings(entry)).map(({ confroom }) => confroom.id);
  const ids = saved.confrooms?.map(Number) ?? (await fetchIds());
  if (ids.length === 0 && saved.hasConfrooms) throw new Error('The room service does not know the event yet');
  const time = { ...entry, repeats: [getFormInstants(saved)] };
  const overlaps = await requests.fetchOverlapsInBatches(ids, time);
  const lost = Object.values(overlaps).filter(({ status }) => status === ConfroomStatus.BUSY);
  if (lost.length === 0) return false;
  await bookingQueries.refetchOverlaps();
  const text = describeBusyConfrooms(lost.length);
  const error = saved.title ? `«${toShownLine(saved.title)}»: ${text}` : text;
  if (!form?.isShown()) notifyStack.showError({ error, withButton: false, autohide: false });
  return true;
}

/** The same later, for what has become of the event by then. Rejects until the server knows what was done without it. */
export async function tellLostRoomsOf(uri: EventURI): Promise<void> {
  const event = await fetchNewestEvent(await getApolloClient(), uri).catch((error: unknown) => {
    if (getRefusalType(error) !== 'not_found') throw error;
  });
  if (networkStatus.isOffline()) throw new Error('Only the device has answered');
  const saved = event && eventToFormState(toDisplayDates(event));
  if (saved && getFormInstants(saved).to > new Date()) await tellLostRooms(saved);
}
