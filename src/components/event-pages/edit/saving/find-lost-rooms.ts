import type { ConfroomOverlaps } from '@/booking';
import type { EventEdit, OpenEvent } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { withTimeout } from '@/foundation/async';
import type { Visit } from '@/navigation';
import { isRoomCheckNeeded } from '../../rooms/is-room-check-needed';
import { checkNotedBooking, noteBooking, tellLostRooms } from '../../rooms/new-bookings';

const LONGEST_QUESTION_MS = 10_000;

/**
 * Somebody else may take a room until the save arrives, and its answer does not say so. True when a room is lost, which has
 * been told then. Without an answer it is told later, and so it is of a series, which does without its taken dates.
 */
export async function findLostRooms(
  { seen, shown }: EventEdit,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
  form: Pick<Visit, 'isShown'>,
  shownOverlaps?: ConfroomOverlaps,
): Promise<boolean> {
  const { seen: saved } = openEvent.getEdit();
  const isSeries = saved.recurrence.freq !== 'never' && range !== RecurrenceRange.ONE;
  const edit = { mode: 'edit', initialFormState: seen, currentFormState: shown } as const;
  const hasRooms = saved.confrooms ? saved.confrooms.length > 0 : saved.hasConfrooms;
  if (!hasRooms || !isRoomCheckNeeded(edit)) return false;
  const askLater = () => {
    const uri = openEvent.getUri();
    noteBooking(isSeries ? { ...uri, recurrenceID: null } : uri, shownOverlaps);
    void checkNotedBooking();
    return false;
  };
  // A form that was opened without a network does not know which ones.
  if (!saved.confrooms || isSeries) return askLater();
  const ask = async () => {
    const planner = await import('../../rooms/planner/confrooms-booking-planner');
    const loss = await planner.describeLostRooms(saved);
    // The planner of an open form finds out the same, and others can be chosen there.
    if (loss && !form.isShown()) tellLostRooms({ ...openEvent.getUri(), partlyTaken: [] }, loss);
    return loss !== undefined;
  };
  return withTimeout(ask().catch(askLater), LONGEST_QUESTION_MS).catch(() => false);
}
