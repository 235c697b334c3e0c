import { useComplaintSpam } from '@/components/event-services';
import { useVisit } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { showSomethingWrong } from '@/ui/toasts';
import type { PageEvent } from '../page-event';

/** Complains of an invitation. It never rejects: a failure is told to the user. `onComplete` leaves the page. */
export function useMarkSpam({ uid, calendar }: PageEvent, onComplete: () => void): () => Promise<void> {
  const complain = useComplaintSpam();
  const visit = useVisit();

  return async () => {
    getVexor().send('ev_spam');
    try {
      await complain({ uid, calendar: calendar.uid });
    } catch (error) {
      AppLogger.get().error('[useMarkSpam] complaint failed', { error });
      showSomethingWrong();
      return;
    }
    if (visit.isShown()) onComplete();
  };
}
