import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { toIsoDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { getSearchParams, routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { readAmpEventLink } from './amp-event-link';
import type { AmpEventReference } from './fetch-amp-event';

/** Opens the event that the start address names by the token of an AMP letter. */
export function useAmpEventOpening(): void {
  const open = useOpenAmpEventTouch();
  useEffect(() => {
    const link = readAmpEventLink(getSearchParams());
    if (!link) return;
    getVexor().send(link.statistic);
    void import('./fetch-amp-event')
      .then(({ fetchAmpEvent }) => fetchAmpEvent(link.token))
      .catch(() => void getVexor().send('ampev__no_response'))
      .then(open);
  }, [open]);
}

function useOpenAmpEventTouch(): (event: AmpEventReference | undefined) => void {
  const navigate = useNavigate();
  return useLatestCallback((event: AmpEventReference | undefined) => {
    getVexor().send('ampev__open_touch');
    void navigate(event ? getEventLocation(event) : routes.notFound.getLocation(), { replace: true });
  });
}

function getEventLocation({ uid, calendar, recurrenceID, from }: AmpEventReference): string {
  return routes.edit.getLocation({
    uid,
    calendar: calendar.uid,
    recurrenceId: recurrenceID,
    selectedDate: toIsoDate(new Date(from)),
  });
}
