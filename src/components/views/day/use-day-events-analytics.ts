/*
 * Hands the events to useRepeatedEventsCount under the name 'day', with no logic besides.
 */
import { type CountedEvent, useRepeatedEventsCount } from '@/components/views/frame';

export function useDayEventsAnalytics(
  events: readonly CountedEvent[],
  loading: boolean,
  deps: readonly unknown[] = [],
): void {
  useRepeatedEventsCount('day', events, loading, deps);
}
