import { useMemo } from 'react';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { selectUserTimezone } from '@/ui/state';
import type { EventTimes, WithDates } from './calendar-event';
import { toDisplayDates } from './to-display-dates';

/** The events with the dates to show, which change with the user's time zone. */
export function useDisplayEvents<E extends EventTimes>(events: readonly E[]): WithDates<E>[] {
  const timezone = useGlobalStateSelector(selectUserTimezone);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same events have other times in another zone.
  return useMemo(() => events.map((event) => toDisplayDates(event)), [events, timezone]);
}
