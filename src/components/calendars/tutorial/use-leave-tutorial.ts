/*
 * Completes the tutorial, either with the chosen calendars or without any, and then leaves the
 * screen. Both ways wait for completeTutorial and leave only after it succeeds; a failure sends
 * its own event, shows a toast and stops there.
 */
import { useApolloClient } from '@apollo/client/react';
import { useNavigate } from 'react-router';
import { getAppSource } from '@/config';
import { routes, useVisit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { useWhileMounted } from '@/ui/screen';
import { showSomethingWrong } from '@/ui/toasts';
import { getCatalogSource } from '../catalog/public-calendars-state';
import { completeTutorial } from '../catalog/save-public-calendars-batch';

function useLeave(onLeave?: () => void): () => void {
  const navigate = useNavigate();
  // Leaving is tied to the mounted screen, so that a late answer does not pull the user away from
  // wherever they have gone since.
  return useWhileMounted(onLeave ?? (() => void navigate(routes.root.getLocation(getAppSource()))));
}

/** Without `onFinished` it ends at the calendar's first screen. */
export function useFinishTutorial(onFinished?: () => void) {
  const client = useApolloClient();
  const leave = useLeave(onFinished);
  const visit = useVisit();

  // Has a name so that the toast can call it again with the same two lists; a retry that fails
  // goes through the same handling.
  return async function finish(added: readonly string[], removed: readonly string[]): Promise<void> {
    try {
      await completeTutorial(client, { added, removed, refetchesCalendars: true });
    } catch {
      getVexor().send('tutorial_finish_failed');
      // Whoever has left the page has left the ticks there.
      showSomethingWrong(visit.isShown() ? undefined : () => void finish(added, removed));
      return;
    }
    getVexor().send('tutorial_finish_success');
    getVexor().send('calendars-subscription-close-save', { dwh: { source: getCatalogSource() } });
    leave();
  };
}

export function useSkipTutorial() {
  const client = useApolloClient();
  const leave = useLeave();

  return async (): Promise<void> => {
    try {
      // No lists are given, so nothing is added or removed.
      await completeTutorial(client);
    } catch {
      getVexor().send('tutorial_skip_failed');
      showSomethingWrong();
      return;
    }
    getVexor().send('tutorial_skip_success');
    leave();
  };
}
