import { useReactHandler } from '@/components/controls';
import { useDeleteEventFromForm } from '@/components/event-form';
import { AttendeeStatus } from '@/config';
import { getVexor } from '@/telemetry/radar';
import type { Reply } from '../footer/use-reply';
import type { PageEvent } from '../page-event';
import { deletionRoads } from '../saving/follow-event';

interface DeleteActionOptions {
  event: PageEvent;
  reply: Reply;
  /** Somebody else's event is not deleted but declined. */
  isInvitation: boolean;
  /** For an event that is the booking of a room. */
  cancelBooking: () => void;
  onSuccess: () => void;
  onError: (error: unknown) => void;
}

/** What "Удалить" does for this event. */
export function useDeleteAction({
  event,
  reply,
  isInvitation,
  cancelBooking,
  onSuccess,
  onError,
}: DeleteActionOptions): () => void {
  const deleteEvent = useDeleteEventFromForm({ event, onSuccess, onError, roads: deletionRoads });
  const declineEvent = useReactHandler({
    ...reply,
    react: reply.decline,
    status: AttendeeStatus.DECLINED,
    currentStatus: event.status,
    radarName: 'ev_decline_delete',
  });

  if (event.isConfroom) return cancelBooking;
  if (isInvitation) return () => void declineEvent();
  return () => {
    deleteEvent();
    getVexor().send('ev_delete');
  };
}
