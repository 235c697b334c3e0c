/*
 * Tells whether a view has left today behind, by checking today against the interval the view
 * shows. Views outside the list give false without their interval being worked out.
 */
import { TouchViewMode } from '@/config';
import { type CalendarDate, isDayInside } from '@/foundation/dates';
import { getVisibleInterval } from '@/ui/view-state';

const VIEWS_WITH_TODAY: readonly TouchViewMode[] = [
  TouchViewMode.DAY,
  TouchViewMode.AGENDA,
  TouchViewMode.ML_EVENTS,
];

/** Whether the view needs a way back to today. */
export function isAwayFromToday(
  viewMode: TouchViewMode,
  viewDate: CalendarDate,
  today: CalendarDate,
): boolean {
  return VIEWS_WITH_TODAY.includes(viewMode) && !isDayInside(getVisibleInterval(viewMode, viewDate), today);
}
