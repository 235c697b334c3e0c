import { useEffect } from 'react';
import { type CountedEvent, useEventsCountAnalytics } from '@/components/views/frame';
import { useIsSidebarOpen } from '@/ui/state';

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
