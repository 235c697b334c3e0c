import { useMemo } from 'react';
import type { AgendaDayEntry } from '@/client/agenda-rows';
import { useRepeatedEventsCount } from '../../frame';

/** An event that is listed on several days counts on each of them. */
export function useAgendaEventsAnalytics(
  days: readonly AgendaDayEntry[],
  loading: boolean,
  deps: readonly unknown[] = [],
  prefix = 'agenda',
): void {
  const events = useMemo(
    () =>
      days
        .flatMap((day) => [...day.pastEvents, ...day.currentAndFutureEvents, ...day.fullDayEvents])
        .map((row) => row.initialEvent),
    [days],
  );
  useRepeatedEventsCount(prefix, events, loading, deps);
}
