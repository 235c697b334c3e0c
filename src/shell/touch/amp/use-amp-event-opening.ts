import { useEffect, useRef, useState } from 'react';
import { NavigationType, useLocation, useNavigate, useNavigationType } from 'react-router';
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
 * Opens the event that an address of the native side names by the token of an AMP letter, unless the user has gone on
 * meanwhile. Tells whether the start address names one.
 */
export function useAmpEventOpening(): boolean {
  const address = useLocation();
  const isStepBack = useNavigationType() === NavigationType.Pop;
  const isStarted = useRef(false);
  const [isStartLink] = useState(() => readAmpEventLink(getSearchParams(address.search)) !== undefined);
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
    const link = readAmpEventLink(getSearchParams(address.search));
    // A step back to the link is not another tap on it. To the router, the start looks like one.
    const isFollowed = !isStepBack || !isStarted.current;
    isStarted.current = true;
    if (!link || !isFollowed) return;
    getVexor().send(link.statistic);
    open(link.token);
  }, [address, isStepBack, open]);
  return isStartLink;
}
