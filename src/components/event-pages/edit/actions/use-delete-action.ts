import { useReactHandler } from '@/components/controls';
import { useDeleteEventFromForm } from '@/components/event-form';
import { AttendeeStatus } from '@/config';
import { getVexor } from '@/telemetry/radar';
import type { Reply } from '../footer/use-reply';
import type { PageEvent } from '../page-event';
import { explainConfroomIsLocked } from './explain-confroom-is-locked';

interface DeleteActionOptions {
  event: PageEvent;
  reply: Reply;
  /** Somebody else's event is not deleted but declined. */
  isInvitation: boolean;
  onSuccess: () => void;
  onError: (error: unknown) => void;
}

/** What "Удалить" does for this event. */
export function useDeleteAction({
  event,
  reply,
  isInvitation,
  onSuccess,
  onError,
}: DeleteActionOptions): () => void {
  const deleteEvent = useDeleteEventFromForm({ event, onSuccess, onError });
  const declineEvent = useReactHandler({
    ...reply,
    react: reply.decline,
    status: AttendeeStatus.DECLINED,
    currentStatus: event.status,
    radarName: 'ev_decline_delete',
  });

  if (event.isConfroom) return explainConfroomIsLocked;
  if (isInvitation) return () => void declineEvent();
  return () => {
    deleteEvent();
    getVexor().send('ev_delete');
  };
}
