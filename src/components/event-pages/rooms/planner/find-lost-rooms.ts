import { bookingQueries, createBookingRequests, createHttpClient } from '@/booking';
import { ConfroomStatus } from '@/booking/confroom-status';
import { getCurrentUserEmail } from '@/client/user';
import type { EventFormState } from '@/components/form-model';
import { describeBusyConfrooms } from '@/components/services';
import { getConfroomsEventRef } from '../confrooms-event-ref';
import { getFormInstants } from '../form-instants';
import { plannerSettings } from './planner-settings';

/**
 * For after a save: a room that somebody else has got first is not the event's. Gives what to tell, and lets the planner of
 * an open form find out the same.
 */
export async function findLostRooms(saved: EventFormState): Promise<string | null> {
  const ids = saved.confrooms?.map(Number) ?? [];
  const time = { ...getConfroomsEventRef(saved), repeats: [getFormInstants(saved)] };
  const client = createHttpClient(plannerSettings.apiConfig, getCurrentUserEmail());
  const overlaps = await createBookingRequests(client).fetchOverlapsInBatches(ids, time);
  const lost = Object.values(overlaps).filter(({ status }) => status === ConfroomStatus.BUSY);
  if (lost.length > 0) await bookingQueries.refetchOverlaps();
  return describeBusyConfrooms(lost.length);
}
