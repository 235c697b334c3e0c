import type { ConfroomOverlaps } from '@/booking';
import type { EventEdit, OpenEvent } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { isRoomCheckNeeded } from '../../rooms/is-room-check-needed';
import { checkNotedBooking, noteBooking } from '../../rooms/new-bookings';

/**
 * Somebody else may take a room until the save arrives, and its answer does not say so. The page that shows when the form has
 * closed tells of it.
 */
export function noteRooms(
  { seen, shown }: EventEdit,
  openEvent: OpenEvent,
  range: RecurrenceRange | null | undefined,
  overlaps?: ConfroomOverlaps,
): void {
  const { seen: saved } = openEvent.getEdit();
  const hasRooms = saved.confrooms ? saved.confrooms.length > 0 : saved.hasConfrooms;
  if (!hasRooms || !isRoomCheckNeeded({ mode: 'edit', initialFormState: seen, currentFormState: shown }))
    return;
  const uri = openEvent.getUri();
  const isSeries = saved.recurrence.freq !== 'never' && range !== RecurrenceRange.ONE;
  noteBooking(isSeries ? { ...uri, recurrenceID: null } : uri, overlaps);
  void checkNotedBooking();
}
