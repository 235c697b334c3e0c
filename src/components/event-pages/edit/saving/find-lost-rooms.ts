import type { EventEdit, EventFormState } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { withTimeout } from '@/foundation/async';
import { isRoomCheckNeeded } from '../../rooms/is-room-check-needed';

const LONGEST_QUESTION_MS = 10_000;

/**
 * Somebody else may take a room until the save arrives, and its answer does not say so. Gives what to tell. A series does
 * without its taken dates.
 */
export async function findLostRooms(
  { seen, shown }: EventEdit,
  saved: EventFormState,
  range: RecurrenceRange | null | undefined,
): Promise<string | null> {
  const isSeries = saved.recurrence.freq !== 'never' && range !== RecurrenceRange.ONE;
  const edit = { mode: 'edit', initialFormState: seen, currentFormState: shown } as const;
  if (!saved.confrooms?.length || isSeries || !isRoomCheckNeeded(edit)) return null;
  const find = async () => {
    const planner = await import('../../rooms/planner/confrooms-booking-planner');
    return planner.findLostRooms(saved);
  };
  return withTimeout(find, LONGEST_QUESTION_MS).catch(() => null);
}
