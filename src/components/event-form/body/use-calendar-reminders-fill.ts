import { useLayoutEffect } from 'react';
import { useCalendarOptions } from '@/client/models';
import { useEventFormState } from '@/components/form-services';
import { useLatestCallback } from '@/foundation/state/react';
import { type FillFacts, getCalendarFill } from './calendar-reminders';

/** Once the calendars are there. Later only where the event has got into a calendar that takes none: a copy comes late. */
export function useCalendarRemindersFill({ mode, status, state }: Omit<FillFacts, 'calendar'>): void {
  const { openEvent, remindersLoaded, setRemindersLoaded } = useEventFormState();
  const { selectedCalendar: calendar } = useCalendarOptions(mode, state.calendar.uid);
  const fill = calendar ? getCalendarFill({ mode, status, state, calendar }) : null;

  const apply = useLatestCallback(() => {
    // Of a new event this is the beginning; with an answer to an invitation it is saved like a change.
    if (fill && mode === 'create') openEvent.restate((event) => ({ ...event, ...fill }));
    else if (fill) openEvent.fill(fill);
    setRemindersLoaded(true);
  });
  // An answer from the page's address waits for this, also where the calendar has no reminders to give.
  const isFirst = !remindersLoaded && (fill !== null || (mode === 'edit' && calendar !== undefined));
  const isDue = isFirst || fill?.calendar !== undefined;
  useLayoutEffect(() => {
    if (isDue) apply();
  }, [isDue, apply]);
}
