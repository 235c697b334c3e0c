/*
 * Polls the public events around a day and splits them into timed and full-day ones for the grid.
 * The link's token comes from the page's server props. Refusal is kept in state apart from the
 * query's error, because only some errors speak against the link.
 */
import { useQuery } from '@apollo/client/react';
import { useMemo, useState } from 'react';
import {
  createPlaceholderEvent,
  isFullDayEventOnDate,
  isInDayEventOnDate,
  splitFullDayEvents,
  toListedEvent,
  useQueryOutcome,
} from '@/client/models';
import { getSsrProps } from '@/config';
import { EVENTS_POLL_INTERVAL } from '@/config/constants';
import { type CalendarDate, stepDays } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { getMoments } from '@/ui/view-state';
import { isLinkRefused } from './is-link-refused';
import { PublicEvents } from './public-events.generated';

/** When the calendar's owner is busy on a day; with what, the server does not tell. */
export function usePublicDayEvents(day: CalendarDate) {
  // For 10 May the bounds are built from 9 and 11 May; the filters below narrow the answer to the
  // 10th.
  const { from, to } = getMoments({ from: stepDays(day, -1), to: stepDays(day, 1) });
  const [isRefused, setIsRefused] = useState(false);

  const query = useQuery(PublicEvents, {
    variables: {
      from: from.toISOString(),
      to: to.toISOString(),
      token: getSsrProps()?.token ?? '',
    },
    fetchPolicy: 'cache-and-network',
    pollInterval: EVENTS_POLL_INTERVAL,
    notifyOnNetworkStatusChange: true,
  });

  useQueryOutcome(query, {
    onCompleted() {
      getVexor().send('pblc-ev-ftch-scs');
      setIsRefused(false);
    },
    onError(error) {
      coreLoggerDispatchAPIError('pblc-ev-ftch-err', error);
      // Only ever sets the flag: a network failure after a refusal leaves it standing until a
      // query succeeds.
      if (isLinkRefused(error)) setIsRefused(true);
    },
  });

  // While a new day loads, the last answer stays in use. Neighbouring ranges overlap, so some of
  // the new day's events may show at once.
  const answered = (query.data ?? query.previousData)?.publicEvents;
  const events = useMemo(() => {
    const { inDayEvents, fullDayEvents } = splitFullDayEvents(
      answered?.map((event) => createPlaceholderEvent(toListedEvent(event))) ?? [],
    );
    return {
      gridEvents: inDayEvents.filter((event) => isInDayEventOnDate(event, day)),
      fullDayEvents: fullDayEvents.filter((event) => isFullDayEventOnDate(event, day)),
    };
  }, [answered, day]);

  function refetch(): void {
    AppLogger.get().info('[usePublicDayEvents#refetch] refetch day view events');
    // The query's own state tells of a failure.
    query.refetch().catch(noop);
  }

  // A poll over existing data is not loading; a day without data of its own is, even while the
  // last answer fills the grid.
  return {
    ...events,
    isLoading: query.loading && !query.data,
    isFailed: Boolean(query.error),
    isRefused,
    refetch,
  };
}
