/*
 * Builds the address of a view for a day and offers a hook that goes there. The source of the app
 * and the theme's appearance are read at each call, so an address carries those of the moment it
 * is made.
 */
import { useNavigate } from 'react-router';
import { getAppSource, TouchViewMode } from '@/config';
import type { CalendarDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { routes } from '@/navigation';
import { selectThemeState } from '@/ui/theme';

export function getViewLocation(view: string, day: CalendarDate): string {
  const source = getAppSource();
  const { appearance } = selectThemeState();
  switch (view) {
    case TouchViewMode.DAY:
      return routes.dayEvents.getLocation(day, appearance, source);
    case TouchViewMode.WEEK:
      return routes.weekEvents.getLocation(day, appearance, source);
    case TouchViewMode.ML_EVENTS:
      // This route takes no appearance, unlike the others.
      return routes.mlEvents.getLocation(day, source);
    case TouchViewMode.YEAR:
      return routes.year.getLocation(day, appearance, source);
    // The agenda stands in for a view that is not named above, so there is an address for any
    // text.
    default:
      return routes.agenda.getLocation(day, appearance, source);
  }
}

/** @public */
export function useViewLocation(): (view: string, day: CalendarDate) => string {
  return getViewLocation;
}

/** The function stays the same for the life of the screen. */
export function useNavigateToView(): (view: string, day: CalendarDate) => void {
  const navigate = useNavigate();
  // The void drops what navigate returns, so callers cannot wait for the move to end.
  return useLatestCallback((view: string, day: CalendarDate) => void navigate(getViewLocation(view, day)));
}
