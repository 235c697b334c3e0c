import { getDefaultEventInterval } from '@/components/services';
import { toUserTimezone } from '@/config/user-time';
import { hoursToMinutes, toClockDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { useOpenCreateEventForm } from '@/ui/screen';
import { useViewStateFromPath } from '@/ui/view-state';

/** Opens the create form at the next full hour, on the day that is shown. */
export function useCreateEventButton(options?: Parameters<typeof useOpenCreateEventForm>[0]): () => void {
  const { viewDate } = useViewStateFromPath();
  const openCreateForm = useOpenCreateEventForm(options);

  return useLatestCallback(() => {
    const date = toClockDate(viewDate, hoursToMinutes(toUserTimezone().getHours()));
    const { startDate, endDate } = getDefaultEventInterval({ date });
    openCreateForm({ from: startDate, to: endDate });
  });
}
