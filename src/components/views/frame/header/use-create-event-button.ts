import { getDefaultEventInterval } from '@/components/services';
import { toUserTimezone } from '@/config/user-time';
import { type CalendarDate, hoursToMinutes, type Interval, toClockDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { useOpenCreateEventForm } from '@/ui/screen';
import { useViewStateFromPath } from '@/ui/view-state';
import { weekPageState } from '../../week/week-page-state';

/** The next full hour, on that day. */
export function getNewEventInterval(day: CalendarDate): Interval {
  const date = toClockDate(day, hoursToMinutes(toUserTimezone().getHours()));
  const { startDate, endDate } = getDefaultEventInterval({ date });
  return { from: startDate, to: endDate };
}

/** Opens the create form at the next full hour, on the day that is shown. */
export function useCreateEventButton(options?: Parameters<typeof useOpenCreateEventForm>[0]): () => void {
  const { viewDate } = useViewStateFromPath();
  const openCreateForm = useOpenCreateEventForm(options);

  // Swiping the week leaves the address alone.
  return useLatestCallback(() =>
    openCreateForm(getNewEventInterval(weekPageState.get().dayInSight ?? viewDate)),
  );
}
