import { isValid } from 'date-fns';
import { parseDay, toCalendarDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { getPathBefore, locationService } from '@/navigation';
import { setSidebarOpen } from '@/ui/state';
import { useNavigateToView, useTouchViewMode } from '@/ui/view-state';
import { getDateFromUrl } from './get-date-from-url';

function cameFromView(): boolean {
  const path = getPathBefore();
  if (!path) return false;
  return [
    locationService.isTouchDayView,
    locationService.isTouchWeekView,
    locationService.isTouchAgendaView,
    locationService.isTouchInboxView,
    locationService.isTouchMlEventsPage,
    locationService.isTouchUpdatesView,
  ].some((matches) => matches(path));
}

/** Leaves a page the way the user came, or for the view at a given day or date of the user's clock. Anything else counts as none. */
export function useCloseEventForm({ needToggleSidebar = false } = {}): (date?: unknown) => void {
  const navigateToView = useNavigateToView();
  const viewMode = useTouchViewMode();

  return useLatestCallback((date?: unknown) => {
    const target = date instanceof Date && isValid(date) ? toCalendarDate(date) : parseDay(date);
    if (needToggleSidebar) setSidebarOpen(true);
    if (!target && cameFromView()) locationService.history.back();
    else navigateToView(viewMode, target ?? getDateFromUrl());
  });
}
