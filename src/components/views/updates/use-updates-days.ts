import { useQuery } from '@apollo/client/react';
import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import type { AgendaDayEntry } from '@/client/agenda-rows';
import { descriptionFormat, FetchEvents } from '@/client/graphql/documents';
import { getDaysInterval } from '@/client/view-state';
import { DAYS_INTERVAL_FOR_UPDATES_PAGE } from '@/config/constants';
import { useGlobalStateSelector } from '@/foundation/state/react';
import {
  createDaysWithUpdates,
  initCacheData,
  modifyDaysWithUpdates,
  reset,
  selectHasSnapshot,
  selectUpdatesDays,
  setCacheData,
  updatesDaysState,
} from './updates-days-state';
import { useFindElsewhere } from './use-find-elsewhere';

const NO_DAYS: readonly AgendaDayEntry[] = [];

/** What has changed in the user's invitations since the last visit. `resetCache` counts at the first render only. */
export function useUpdatesDays({ resetCache, from }: { resetCache: boolean; from: Date }) {
  const days = useGlobalStateSelector(selectUpdatesDays);
  const hasSnapshot = useGlobalStateSelector(selectHasSnapshot);
  const [isNewVisit] = useState(resetCache || !days);
  const [hasFailedToCompare, setHasFailedToCompare] = useState(false);
  const findElsewhere = useFindElsewhere();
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
    fetchPolicy: isNewVisit ? 'network-only' : 'cache-first',
    nextFetchPolicy: 'cache-first',
    refetchWritePolicy: 'merge',
  });
  const isBusy = loading || !hasSnapshot;
  const events = isBusy || error ? undefined : data?.events;

  useEffect(() => {
    const { days: builtDays, dataFromCache, intervalFromCache } = updatesDaysState.get();
    if (!events || !dataFromCache || !intervalFromCache) return;
    if (builtDays) void modifyDaysWithUpdates(events);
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
      () => isCurrent && !builtDays && setHasFailedToCompare(true),
    );
    return () => {
      isCurrent = false;
      run.abort();
    };
  }, [events, interval, isNewVisit, findElsewhere]);

  return { days: days ?? NO_DAYS, loading: isBusy || !days, error: Boolean(error) || hasFailedToCompare };
}
