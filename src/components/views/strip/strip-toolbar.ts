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

interface StripToolbarProps {
  viewMode: TouchViewMode;
  viewDate: CalendarDate;
  /** What the strip shows, which the user may have paged on from the page's date. */
  stripDate: CalendarDate;
  isHidden: boolean;
  loading: boolean;
  onToggle: () => void;
}

/**
 * The label of the native toolbar, which shows and hides the strip. A component of its own: it follows a new date after
 * the page does, and only this is drawn again then.
 */
export function StripToolbar({
  viewMode,
  viewDate,
  stripDate,
  isHidden,
  loading,
  onToggle,
}: StripToolbarProps) {
  const { actions, sendHapticEvent } = useHapticEvents();
  // As late as the layout's own date, so that one message tells of both.
  const pageDate = useDeferredValue(viewDate);
  const laterStripDate = useDeferredValue(stripDate);
  const { title, subtitle } = isHidden ? getPageLabel(viewMode, pageDate) : getMonthLabel(laterStripDate);
  const toggle = useLatestCallback(() => {
    sendHapticEvent(isHidden ? actions.openNavigation : actions.hideNavigation);
    onToggle();
  });

  const route = useMemo(() => {
    const { icons, handlers } = MINI_CALENDAR_TOOLBAR_ASSETS;
    return new CustomLabelNativeRoute({
      title,
      subtitle,
      image: isHidden ? icons.arrowDown : icons.arrowUp,
      handlers: { [handlers.click]: toggle },
    });
  }, [title, subtitle, isHidden, toggle]);
  useNativeToolbarLayout(loading ? undefined : route);
  return null;
}
