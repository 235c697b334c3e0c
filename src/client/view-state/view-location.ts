/*
 * Builds the address of a view for a date and offers it to components, with or without navigating
 * there. Theme and app source are read at the moment of the call, so a link built earlier keeps
 * the appearance it was built with.
 */
import { useNavigate } from 'react-router';
import { selectThemeState } from '@/client/theme';
import { getAppSource, TouchViewMode } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { routes } from '@/navigation';

export function getViewLocation(view: string, date: Date): string {
  const source = getAppSource();
  const { appearance } = selectThemeState();
  switch (view) {
    case TouchViewMode.DAY:
      return routes.dayEvents.getLocation(date, appearance, source);
    case TouchViewMode.WEEK:
      return routes.weekEvents.getLocation(date, appearance, source);
    // This route takes a timestamp and no appearance, unlike the others.
    case TouchViewMode.ML_EVENTS:
      return routes.mlEvents.getLocation(date.getTime(), source);
    case TouchViewMode.YEAR:
      return routes.year.getLocation(date, appearance, source);
    // A view without a case, such as a month, leads to the agenda.
    default:
      return routes.agenda.getLocation(date.getTime(), appearance, source);
  }
}

/** @public */
export function useViewLocation(): (view: string, date: Date) => string {
  // A module-level function, so its identity never changes between renders.
  return getViewLocation;
}

/** The function stays the same for the life of the screen. */
export function useNavigateToView(): (view: string, date: Date) => void {
  const navigate = useNavigate();
  return useLatestCallback((view: string, date: Date) => void navigate(getViewLocation(view, date)));
}
