import { useQuery } from '@apollo/client/react';
import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { descriptionFormat, FetchEvents } from '@/client/graphql/documents';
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

/** What has changed in the user's invitations since the last visit. `resetCache` counts at the first render only. */
export function useUpdatesDays({ resetCache, from }: { resetCache: boolean; from: Date }) {
  const updates = useGlobalStateSelector(selectUpdates);
  const hasSnapshot = useGlobalStateSelector(selectHasSnapshot);
  const [isNewVisit] = useState(resetCache || !updates);
  const [hasFailedToCompare, setHasFailedToCompare] = useState(false);
  const { isReady, findElsewhere } = useFindElsewhere();
  const today = useToday();
  const timezone = useGlobalStateSelector(selectUserTimezone);
  const deviceClock = useDeviceClock();
  const interval = useMemo(() => getDaysInterval(from, DAYS_INTERVAL_FOR_UPDATES_PAGE), [from]);

  useLayoutEffect(() => {
    if (!isNewVisit) return;
    void reset();
    void initCacheData();
  }, [isNewVisit]);

  const { data, loading, error } = useQuery(FetchEvents, {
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
  const isBusy = (loading && !data) || !hasSnapshot || !isReady;
  const events = isBusy || error ? undefined : data?.events;

  useEffect(() => {
    const { updates: listedUpdates, dataFromCache, intervalFromCache } = updatesDaysState.get();
    if (!events || !dataFromCache || !intervalFromCache) return;
    if (listedUpdates) void modifyDaysWithUpdates(events);
    // Back from an event, what is new in the list is the user's own doing.
    if (!isNewVisit) return void setCacheData({ data: { events }, interval });

    // Every answer of the visit is compared: the first may be the device's copy, which has not heard the news yet.
    const run = createDaysWithUpdates({
      oldEvents: dataFromCache.events,
      newEvents: events,
      oldEventInterval: intervalFromCache,
      findElsewhere,
    });
    let isCurrent = true;
    run.then(
      // Only now: a snapshot that replaced the old one before the comparison was through would lose the changes.
      () => setCacheData({ data: { events }, interval }),
      () => isCurrent && !listedUpdates && setHasFailedToCompare(true),
    );
    return () => {
      isCurrent = false;
      run.abort();
    };
  }, [events, interval, isNewVisit, findElsewhere]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: in another zone the same events are at other times.
  const days = useMemo(
    () => buildUpdateDays(updates ?? [], today, getCurrentUserEmail()),
    [updates, today, timezone, deviceClock],
  );
  return { days, loading: isBusy || !updates, error: Boolean(error) || hasFailedToCompare };
}
