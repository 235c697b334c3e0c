/*
 * Turns a calendar group into the address of the page where such a calendar is added, and
 * navigates there. The returned callback sends a statistic first and leaves the navigation to
 * `steer`.
 */
import { useNavigate } from 'react-router';
import { CalendarType, getAppSource } from '@/config';
import { NEW_PUBLIC_CALENDARS_VIEW_TOUCH } from '@/config/constants';
import { useSpecProject } from '@/engagement/special-projects';
import { useLatestCallback } from '@/foundation/state/react';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { useSteering } from '@/ui/modals';
import { selectAppearance } from '@/ui/theme';

function getAddLocation(group: CalendarType, specProject?: string): string {
  const source = getAppSource();
  // Only the public calendars route takes `specProject`; the tutorial route goes without it.
  if (group === CalendarType.HOLIDAYS) {
    return NEW_PUBLIC_CALENDARS_VIEW_TOUCH
      ? routes.publicCalendars.getLocation(true, source, specProject)
      : routes.tutorial.getLocation(true, source);
  }
  // Every group other than `HOLIDAYS` and `LOCKED` ends up at the form for a new calendar.
  const route = group === CalendarType.LOCKED ? routes.importCalendarLink : routes.createCalendar;
  return route.getLocation(selectAppearance(), source);
}

/** Leads to the page on which a calendar of the group is added. */
export function useAddCalendar(): (group: CalendarType) => void {
  const navigate = useNavigate();
  const steer = useSteering();
  const { specProject } = useSpecProject();

  return useLatestCallback((group: CalendarType) => {
    getVexor().send(`open_calendar_add_${group.toLowerCase()}`);
    // The address is built inside the callback, so it carries the appearance of the moment of
    // leaving.
    steer(() => void navigate(getAddLocation(group, specProject)));
  });
}
