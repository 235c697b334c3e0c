import { useQuery } from '@apollo/client/react';
import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { descriptionFormat, FetchEvents } from '@/client/graphql/documents';
import { useLiveQuery } from '@/client/models';
import { useIsStuck } from '@/client/network';
import { getCurrentUserEmail } from '@/client/user';
import { DAYS_INTERVAL_FOR_UPDATES_PAGE } from '@/config/constants';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { selectUserTimezone } from '@/ui/state';
import { getDaysInterval, useDeviceClock, useToday } from '@/ui/view-state';
import { buildUpdateDays } from './update-days';
import {
  createDaysWithUpdates,
  initCacheData,
  modifyDaysWithUpdates,
  reset,
  selectHasSnapshot,
  selectUpdates,
  setCacheData,
  updatesDaysState,
} from './updates-days-state';
import { useFindElsewhere } from './use-find-elsewhere';

/** The device's copy, which answers while the network is just coming back, cannot tell of what has gone. */
const RETRY_PAUSE_MS = 5000;

/** What has changed in the user's invitations since the last visit. `resetCache` counts at the first render only. */
export function useUpdatesDays({ resetCache, from }: { resetCache: boolean; from: Date }) {
  const updates = useGlobalStateSelector(selectUpdates);
  const hasSnapshot = useGlobalStateSelector(selectHasSnapshot);
  const [isNewVisit] = useState(resetCache || !updates);
  const [hasFailedToCompare, setHasFailedToCompare] = useState(false);
  const [retries, setRetries] = useState(0);
  const { isReady, findElsewhere, readLastShown } = useFindElsewhere();
  const today = useToday();
  const timezone = useGlobalStateSelector(selectUserTimezone);
  const deviceClock = useDeviceClock();
  const interval = useMemo(() => getDaysInterval(from, DAYS_INTERVAL_FOR_UPDATES_PAGE), [from]);

  useLayoutEffect(() => {
    if (!isNewVisit) return;
    void reset();
    void initCacheData();
  }, [isNewVisit]);

  const query = useQuery(FetchEvents, {
    variables: {
      from: interval.from.toISOString(),
      to: interval.to.toISOString(),
      firstAttendees: 2,
      showDeclined: true,
      ...descriptionFormat,
    },
    // Back from an event, which may have been declined there: the cache drops such events from its lists.
    fetchPolicy: isNewVisit ? 'network-only' : 'cache-and-network',
    nextFetchPolicy: 'cache-first',
    refetchWritePolicy: 'merge',
  });
  useLiveQuery(query);
  const { data, loading, error } = query;
  const isStuck = useIsStuck(loading);
  const isBusy = (loading && !(data ?? query.previousData)) || !hasSnapshot || !isReady;
  const events = isBusy || error ? undefined : data?.events;

  const isBackFromEvent = useRef(!isNewVisit);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same answer is compared again.
  useEffect(() => {
    const { updates: listedUpdates, dataFromCache, intervalFromCache } = updatesDaysState.get();
    if (!events || !dataFromCache || !intervalFromCache) return;
    if (listedUpdates) void modifyDaysWithUpdates(events);
    // So far these are the cache's, which may lack what was declined there.
    if (isBackFromEvent.current && loading) return;

    // Every answer is compared with the one before: the first may be the device's copy, which has not heard the news yet,
    // and the page may stay open for days.
    const run = createDaysWithUpdates({
      oldEvents: dataFromCache.events,
      newEvents: events,
      oldEventInterval: intervalFromCache,
      isBackFromEvent: isBackFromEvent.current,
      findElsewhere,
      readLastShown,
    });
    let isCurrent = true;
    let retry: ReturnType<typeof setTimeout> | undefined;
    run.then(
      // Only now: a snapshot that replaced the old one before the comparison was through would lose the changes.
      () => {
        isBackFromEvent.current = false;
        return setCacheData({ data: { events }, interval });
      },
      () => {
        if (!isCurrent) return;
        if (listedUpdates) retry = setTimeout(() => setRetries((count) => count + 1), RETRY_PAUSE_MS);
        else setHasFailedToCompare(true);
      },
    );
    return () => {
      isCurrent = false;
      clearTimeout(retry);
      run.abort();
    };
  }, [events, loading, interval, findElsewhere, readLastShown, retries]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: in another zone the same events are at other times.
  const days = useMemo(
    () => buildUpdateDays(updates ?? [], today, getCurrentUserEmail()),
    [updates, today, timezone, deviceClock],
  );
  // What is listed stays when it cannot be brought up to date.
  const hasFailed = isStuck || Boolean(error) || hasFailedToCompare;
  return { days, loading: isBusy || !updates, error: !updates && hasFailed };
}
