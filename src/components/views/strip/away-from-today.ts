import { isSameDay, isWithinInterval } from 'date-fns';
import { getVisibleInterval } from '@/client/view-state';
import { TouchViewMode } from '@/config';
import { toInterval } from '@/foundation/dates';

/** Whether the view needs a way back to today. */
export function isAwayFromToday(viewMode: TouchViewMode, viewDate: Date, today: Date): boolean {
  if (viewMode === TouchViewMode.DAY) return !isSameDay(viewDate, today);
  if (viewMode !== TouchViewMode.AGENDA && viewMode !== TouchViewMode.ML_EVENTS) return false;
  return !isWithinInterval(today, toInterval(getVisibleInterval(viewMode, viewDate)));
}
