import { bookingQueries, createBookingRequests, createHttpClient } from '@/booking';
import { ConfroomStatus } from '@/booking/confroom-status';
import { getCurrentUserEmail } from '@/client/user';
import type { EventFormState } from '@/components/form-model';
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
  const ids = saved.confrooms?.map(Number) ?? [];
  const time = { ...getConfroomsEventRef(saved), repeats: [getFormInstants(saved)] };
  const client = createHttpClient(plannerSettings.apiConfig, getCurrentUserEmail());
  const overlaps = await createBookingRequests(client).fetchOverlapsInBatches(ids, time);
  const lost = Object.values(overlaps).filter(({ status }) => status === ConfroomStatus.BUSY);
  if (lost.length === 0) return false;
  await bookingQueries.refetchOverlaps();
  const text = describeBusyConfrooms(lost.length);
  const error = saved.title ? `«${toShownLine(saved.title)}»: ${text}` : text;
  if (!form?.isShown()) notifyStack.showError({ error, withButton: false, autohide: false });
  return true;
}
