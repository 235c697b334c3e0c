import { useEffect } from 'react';
import { useIsSidebarOpen } from '@/client/state';
import { type CountedEvent, useEventsCountAnalytics } from '@/components/views/frame';

/** Counts the day's events when they have come, and again whenever the sidebar with the calendars opens. */
export function useDayEventsAnalytics(
  events: readonly CountedEvent[],
  loading: boolean,
  deps: readonly unknown[] = [],
): void {
  const { reset } = useEventsCountAnalytics('day', events, !loading, deps);
  const isSidebarOpen = useIsSidebarOpen();

  useEffect(() => {
    if (isSidebarOpen) reset();
  }, [isSidebarOpen, reset]);
}
