/*
 * Joins the strip's stored flags with navigation and statistics, and returns the handlers its
 * controls call. Choosing a day, today included, runs through `goToDay`, which either navigates or
 * tells the page that its current day was chosen again. The toggles change the stored flags and
 * report the new state.
 */
import { useEffect } from 'react';
import { TOGGLE_TOUCH_CALENDAR_EVENT } from '@/components/controls';
import { getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { listen } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { getScrollElement, useRunOnceWhenReady } from '@/ui/screen';
import { useNavigateToView, type ViewState } from '@/ui/view-state';
import { DAY_CHOSEN_AGAIN_EVENT } from '../frame';
import { sendStripStat } from './send-strip-stat';
import { useMiniCalendarState } from './use-mini-calendar-state';

const getViewName = (isCollapsed: boolean) => (isCollapsed ? 'Week' : 'Month');

/** A list that is still gliding would carry on past the chosen day. */
function stopPageScrolling(): void {
  const element = getScrollElement();
  // The mark lasts until the next animation frame, enough to break the glide without locking the
  // page.
  element?.setAttribute('data-overflow-hidden', 'true');
  requestAnimationFrame(() => element?.removeAttribute('data-overflow-hidden'));
}

/** The strip's state, and what the user can do with it and with the page under it. */
export function useStripActions({ viewDate, viewMode }: ViewState) {
  const { isHidden, isCollapsed, loading, setIsHidden, setIsCollapsed } = useMiniCalendarState();
  const navigateToView = useNavigateToView();
  const view = getViewName(isCollapsed);

  const toggleHidden = useLatestCallback(() => {
    setIsHidden(!isHidden);
    // `isHidden` is still the value from before the toggle, so a hidden strip reports `on`.
    sendStripStat('switch_picker', { action: isHidden ? 'on' : 'off' });
  });
  const toggleCollapsed = () => {
    setIsCollapsed(!isCollapsed);
    // Negated to name the view being switched to: a collapsed strip reports `Month`.
    sendStripStat('switch_view_picker', { view: getViewName(!isCollapsed) });
  };
  const goToDay = (date: CalendarDate | undefined) => {
    // Without a date there is nowhere to go, so the failure is reported and the page stays put.
    if (!date) return sendStripStat('change_date_picker', { action: 'DayError' });
    stopPageScrolling();
    // The list under the strip may have been scrolled to other days.
    if (date === viewDate) return void window.dispatchEvent(new Event(DAY_CHOSEN_AGAIN_EVENT));
    sendStripStat('change_date_picker', { action: 'Day' });
    navigateToView(viewMode, date);
  };
  const goToToday = () => {
    // Sent even if today is already the page's date, in which case `goToDay` sends no statistic of
    // its own.
    sendStripStat('open_today', { source: isCollapsed ? viewMode.toLowerCase() : 'picker' });
    goToDay(getToday());
  };
  const reportPaging = (action: 'forward' | 'backward') =>
    sendStripStat('switch_date_picker', { view, action });

  // Waits for the stored flags, or the one report could carry the defaults.
  useRunOnceWhenReady(
    () => sendStripStat('show_date_picker_state', { visible: !isHidden, view }),
    [!loading],
  );
  useEffect(() => listen(window, TOGGLE_TOUCH_CALENDAR_EVENT, toggleHidden), [toggleHidden]);

  return { isHidden, isCollapsed, loading, toggleHidden, toggleCollapsed, goToDay, goToToday, reportPaging };
}
