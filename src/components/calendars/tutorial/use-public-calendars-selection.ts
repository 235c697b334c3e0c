/*
 * Joins two queries, the user's own calendars and the public ones on offer, into one value for the
 * tutorial. It reports loading until both are done or the wait is judged stuck.
 */
import { useQuery } from '@apollo/client/react';
import {
  getHolidayCalendarUids,
  publicCalendars as PublicCalendarsQuery,
  useCalendars,
} from '@/client/models';
import { useIsStuck } from '@/client/network';
import { noop } from '@/foundation/functions';
import type { PublicCalendar } from '../catalog/catalog-node';

export interface PublicCalendarsSelection {
  /** The uids of those that the user has. */
  selectedCalendars: readonly string[];
  publicCalendars: readonly PublicCalendar[];
  loading: boolean;
  refetch: () => void;
}

/** The short list that is offered to new users. */
export function usePublicCalendarsSelection(): PublicCalendarsSelection {
  const own = useCalendars();
  const offered = useQuery(PublicCalendarsQuery, {
    fetchPolicy: 'cache-and-network',
    nextFetchPolicy: 'cache-first',
    notifyOnNetworkStatusChange: true,
  });
  // The empty list tells of another failure.
  const refetch = () => void offered.refetch().catch(noop);

  const isLoading = own.loading || offered.loading;
  // A stuck wait ends the loading state with whatever has arrived; with no offered calendars, the
  // tutorial shows its retry button.
  const isStuck = useIsStuck(isLoading, { isOnDevice: false });

  // Both lists are held back together, so a calendar that the user has does not first appear
  // unticked.
  if (isLoading && !isStuck) return { selectedCalendars: [], publicCalendars: [], loading: true, refetch };
  return {
    selectedCalendars: getHolidayCalendarUids(own.calendars),
    publicCalendars: offered.data?.publicCalendars ?? [],
    loading: false,
    refetch,
  };
}
