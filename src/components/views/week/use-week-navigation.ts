import { type GridCell, type GridEventData, useOpenGridEvent } from '@/components/views/grid';
import { TouchViewMode } from '@/config';
import type { CalendarDate, Interval } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { useOpenCreateEventForm } from '@/ui/screen';
import { useNavigateToView, useViewStateFromPath } from '@/ui/view-state';
import { weekPageState } from './week-page-state';

/** Where taps on the grid lead. The functions stay the same, so no card is drawn again for them. */
export function useWeekNavigation() {
  const { viewDate } = useViewStateFromPath();
  const openGridEvent = useOpenGridEvent();
  const navigateToView = useNavigateToView();
  const openCreateForm = useOpenCreateEventForm();

  /** Swiping leaves the address alone; the way back must still lead to the days that were on the screen. */
  function recordPosition(): void {
    const { firstDayOnGrid } = weekPageState.get();
    // A second entry for the same days would be a step back that leads nowhere.
    if (firstDayOnGrid !== viewDate) navigateToView(TouchViewMode.WEEK, firstDayOnGrid);
  }

  return {
    handleOpenEvent: useLatestCallback(({ data: event }: GridCell<GridEventData>) => {
      recordPosition();
      openGridEvent(event);
    }),
    handleFreeTimeClick: useLatestCallback(({ from, to }: Interval) => {
      recordPosition();
      openCreateForm({ from, to });
    }),
    handleFreeTimeFullDayClick: useLatestCallback((day: CalendarDate) => {
      recordPosition();
      openCreateForm({ from: day, to: day, fullDay: true });
    }),
  };
}
