/*
 * Keeps the native toolbar's label in step with the strip. A hidden strip leaves the label to name
 * the page's days, an open one to name its month, and the arrow turns accordingly. A click on the
 * label gives haptic feedback and then calls the owner's toggle.
 */
import { useDeferredValue, useMemo } from 'react';
import type { TouchViewMode } from '@/config';
import type { CalendarDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import {
  CustomLabelNativeRoute,
  MINI_CALENDAR_TOOLBAR_ASSETS,
  useHapticEvents,
  useNativeToolbarLayout,
} from '@/ui/native';
import { getMonthLabel, getPageLabel } from './toolbar-label';

interface StripToolbarOptions {
  viewMode: TouchViewMode;
  viewDate: CalendarDate;
  monthDate: CalendarDate;
  isHidden: boolean;
  loading: boolean;
  onToggle: () => void;
}

/** The label of the native toolbar, which shows and hides the strip. */
export function useStripToolbar({
  viewMode,
  viewDate,
  monthDate,
  isHidden,
  loading,
  onToggle,
}: StripToolbarOptions): void {
  const { actions, sendHapticEvent } = useHapticEvents();
  // As late as the layout's own date, so that one message tells of both.
  const pageDate = useDeferredValue(viewDate);
  const stripDate = useDeferredValue(monthDate);
  const { title, subtitle } = isHidden ? getPageLabel(viewMode, pageDate) : getMonthLabel(stripDate);
  const toggle = useLatestCallback(() => {
    // Read before the toggle, so the haptic event matches the change about to happen.
    sendHapticEvent(isHidden ? actions.openNavigation : actions.hideNavigation);
    onToggle();
  });

  // A new route is made when the words, the arrow or the handler change, not on each render.
  const route = useMemo(() => {
    const { icons, handlers } = MINI_CALENDAR_TOOLBAR_ASSETS;
    return new CustomLabelNativeRoute({
      title,
      subtitle,
      image: isHidden ? icons.arrowDown : icons.arrowUp,
      handlers: { [handlers.click]: toggle },
    });
  }, [title, subtitle, isHidden, toggle]);
  // No route is handed over while loading, since `isHidden` may not be settled yet.
  useNativeToolbarLayout(loading ? undefined : route);
}
