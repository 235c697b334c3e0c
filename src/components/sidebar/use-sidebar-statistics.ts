/*
 * Sends three kinds of sidebar statistics: the enabled calendars, the shown offers and the special
 * project. The calendars come from the Apollo cache.
 */
import { useQuery } from '@apollo/client/react';
import { useEffect } from 'react';
import { CalendarsListQuery } from '@/client/graphql/documents';
import { sendEnabledCalendarsStats, useAcceptedCalendars } from '@/client/models';
import { UNACCEPTED_CALENDARS } from '@/config/constants';
import { useSpecProject } from '@/engagement/special-projects';
import { getVexor } from '@/telemetry/radar';
import { useRunOnceWhenReady } from '@/ui/screen';
import { useHiddenCalendarUids } from '@/ui/state';
import { countShownOffers } from './offers/offer-statistics';

/** Counts the user's calendars as the screens have loaded them: statistics are not worth a request. */
export function useSidebarStatistics(): void {
  // `cache-only` makes no request. `data` is undefined until another query has filled the cache,
  // and the hook renders again when that happens.
  const { data } = useQuery(CalendarsListQuery, { fetchPolicy: 'cache-only' });
  const { acceptedCalendars, unacceptedCalendars } = useAcceptedCalendars(data?.calendars);
  const hiddenUids = useHiddenCalendarUids();
  const { specProject } = useSpecProject();

  // Sent again whenever the accepted calendars or the hidden uids change.
  useEffect(() => sendEnabledCalendarsStats(acceptedCalendars, hiddenUids), [acceptedCalendars, hiddenUids]);
  useRunOnceWhenReady(
    () => countShownOffers(unacceptedCalendars),
    [UNACCEPTED_CALENDARS, unacceptedCalendars.length > 0],
  );
  useEffect(() => {
    // Nothing is sent without a project, and a rerender with the same name does not repeat it.
    if (specProject) getVexor().send('spec_event_calendars_load', { dwh: { name: specProject } });
  }, [specProject]);
}
