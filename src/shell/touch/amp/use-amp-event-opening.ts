import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { useLatestCallback } from '@/foundation/state/react';
import { getSearchParams, routes, type Visit } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { setSidebarOpen } from '@/ui/state';
import { readAmpEventLink } from './amp-event-link';

/** Opens the event that the start address names by the token of an AMP letter, unless the user has gone on meanwhile. */
export function useAmpEventOpening(start: Visit): void {
  const navigate = useNavigate();
  const open = useLatestCallback((location: string) => {
    if (!start.isShown()) return;
    getVexor().send('ampev__open_touch');
    setSidebarOpen(false);
    void navigate(location, { replace: true });
  });
  useEffect(() => {
    const link = readAmpEventLink(getSearchParams());
    if (!link) return;
    getVexor().send(link.statistic);
    void import('./find-amp-event-location')
      .then(({ findAmpEventLocation }) => findAmpEventLocation(link.token))
      .catch(() => {
        getVexor().send('ampev__no_response');
        return routes.notFound.getLocation();
      })
      .then(open);
  }, [open]);
}
