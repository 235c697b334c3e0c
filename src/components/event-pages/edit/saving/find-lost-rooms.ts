import type { EventEdit, EventFormState } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { withTimeout } from '@/foundation/async';
import type { Visit } from '@/navigation';
import { isRoomCheckNeeded } from '../../rooms/is-room-check-needed';

const LONGEST_QUESTION_MS = 10_000;

/**
 * Somebody else may take a room until the save arrives, and its answer does not say so. A series does without its taken
 * dates. True when a room is lost, which has been told then.
 */
export async function findLostRooms(
  { seen, shown }: EventEdit,
  saved: EventFormState,
  range: RecurrenceRange | null | undefined,
  form: Pick<Visit, 'isShown'>,
): Promise<boolean> {
  const isSeries = saved.recurrence.freq !== 'never' && range !== RecurrenceRange.ONE;
  const edit = { mode: 'edit', initialFormState: seen, currentFormState: shown } as const;
  if (!saved.confrooms?.length || isSeries || !isRoomCheckNeeded(edit)) return false;
  const ask = async () => {
    const planner = await import('../../rooms/planner/confrooms-booking-planner');
    return planner.tellLostRooms(saved, form);
  };
  return withTimeout(ask, LONGEST_QUESTION_MS).catch(() => false);
}
