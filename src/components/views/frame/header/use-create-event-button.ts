import { getDefaultEventInterval } from '@/components/event-services';
import { TouchViewMode } from '@/config';
import { getThisHourOn } from '@/config/user-time';
import type { CalendarDate, Interval } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { useOpenCreateEventForm } from '@/ui/screen';
import { dayInSight, useNavigateToView, useViewStateFromPath } from '@/ui/view-state';

/** The next full hour, on that day. */
export function getNewEventInterval(day: CalendarDate): Interval {
  const { startDate, endDate } = getDefaultEventInterval({ date: getThisHourOn(day) });
  return { from: startDate, to: endDate };
}

/** Opens the create form at the next full hour, on the day that is shown. */
export function useCreateEventButton(options?: Parameters<typeof useOpenCreateEventForm>[0]): () => void {
  const { viewDate } = useViewStateFromPath();
  const navigateToView = useNavigateToView();
  const openCreateForm = useOpenCreateEventForm(options);

  return useLatestCallback(() => {
    const day = dayInSight.get() ?? viewDate;
    // Swiping the week leaves the address alone. The way back leads to the same day, for another attempt.
    if (day !== viewDate) navigateToView(TouchViewMode.WEEK, day);
    openCreateForm(getNewEventInterval(day));
  });
}
