/*
 * Counts the events of a view by the type of their calendar and sends the numbers to telemetry.
 * One hook sends from an effect once its caller allows it, and returns the same sender for use on
 * demand. The other builds on it, holding the effect back while loading, and uses that sender when
 * the sidebar is open.
 */
import { useEffect } from 'react';
import { CalendarType } from '@/config';
import { EVENT_COLORS_ENABLED, GRID_EVENTS_FILTERS_ENABLED } from '@/config/constants';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { selectActiveGridFilters, sidebarOpenAtom } from '@/ui/state';

export interface CountedEvent {
  calendar?: { type?: CalendarType | null } | null;
  color?: string | null;
}

function countEvents(events: readonly CountedEvent[]) {
  // An event without a calendar or a type falls into no group, so the groups can add up to less
  // than the list. Two SHARED events and one SHARED_BY_TOKEN make `common` 3.
  const count = (...types: CalendarType[]) =>
    events.filter(({ calendar }) => calendar?.type && types.includes(calendar.type)).length;
  return {
    import: count(CalendarType.LOCKED),
    common: count(CalendarType.SHARED, CalendarType.SHARED_BY_TOKEN),
    subscribed: count(CalendarType.HOLIDAYS),
    personal: count(CalendarType.PERSONAL),
    ml: count(CalendarType.ML),
    ...(EVENT_COLORS_ENABLED && { colors: events.filter((event) => event.color).length }),
  };
}

/** Reports how many events of which kind a view shows. `reset` reports at once. */
export function useEventsCountAnalytics(
  prefix: string,
  events: readonly CountedEvent[],
  shouldSend: boolean,
  deps: readonly unknown[] = [],
  extraParams?: Readonly<Record<string, unknown>>,
): { reset: () => void } {
  const filters = useGlobalStateSelector(selectActiveGridFilters);
  const send = useLatestCallback(() => {
    // Later spreads win: a key in `extraParams` replaces a count or the filters of the same name.
    const dwh = {
      ...countEvents(events),
      ...(GRID_EVENTS_FILTERS_ENABLED && { filters: JSON.stringify(filters) }),
      ...extraParams,
    };
    getVexor().send(`${prefix}_events_count`, { dwh });
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: other filters mean other events on the screen.
  useEffect(() => {
    // `events` is no dependency, so a new list alone sends nothing; what should bring another
    // report belongs in `deps`, whose length must stay the same between renders.
    if (shouldSend) send();
  }, [shouldSend, send, filters, ...deps]);

  return { reset: send };
}

/** Also counts whenever the sidebar with the calendars opens. */
export function useRepeatedEventsCount(
  prefix: string,
  events: readonly CountedEvent[],
  loading: boolean,
  deps: readonly unknown[],
): void {
  const { reset: send } = useEventsCountAnalytics(prefix, events, !loading, deps);
  useEffect(() => {
    const sendIfOpen = (isOpen: boolean) => isOpen && send();
    // Covers a sidebar that is already open when the effect runs.
    sendIfOpen(sidebarOpenAtom.get());
    return sidebarOpenAtom.subscribe(sendIfOpen);
  }, [send]);
}
