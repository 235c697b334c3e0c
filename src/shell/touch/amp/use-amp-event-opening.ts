import { useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { getSearchParams, useVisit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { useSteering } from '@/ui/modals';
import { setSidebarOpen } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { readAmpEventLink } from './amp-event-link';
import { messages } from './messages';

/**
 * Opens the event that the start address names by the token of an AMP letter, unless the user has gone on meanwhile.
 * Tells whether it names one.
 */
export function useAmpEventOpening(): boolean {
  const [link] = useState(() => readAmpEventLink(getSearchParams()));
  const visit = useVisit();
  const navigate = useNavigate();
  const steer = useSteering();
  const open = useLatestCallback((token: string) => {
    void import('./find-amp-event-location')
      .then(({ findAmpEventLocation }) => findAmpEventLocation(token))
      .catch(() => void getVexor().send('ampev__no_response'))
      .then((location) => {
        if (!visit.isShown()) return;
        if (!location) {
          notifyStack.showError({
            error: formatMessage(messages.loadFailed),
            onRetryClick: () => steer(() => open(token)),
            autohide: false,
          });
          return;
        }
        getVexor().send('ampev__open_touch');
        setSidebarOpen(false);
        void navigate(location, { replace: true });
      });
  });
  useEffect(() => {
    if (!link) return;
    getVexor().send(link.statistic);
    open(link.token);
  }, [link, open]);
  return link !== undefined;
}
