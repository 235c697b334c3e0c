import {
  type FocusEvent,
  type MouseEvent,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useLocation } from 'react-router';
import { useSwipeBelowToast } from '@/components/views/frame';
import { hasTouchSupport } from '@/config';
import type { CalendarDate } from '@/foundation/dates';
import { listen } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { useWindowSize } from '@/ui/state';
import { useWeekSwipe } from '../swipe/use-week-swipe';
import type { WeekSwipeManager } from '../swipe/week-swipe-manager';
import { SCROLL_TO_VIEW_DATE_IN_WEEK_EVENT } from '../week-constants';
import type { WeekDay } from '../week-days';
import { getColumnMetrics } from './column-metrics';
import { useFirstDayOnGridTracker } from './use-first-day-on-grid-tracker';

interface WeekStripOptions {
  days: readonly WeekDay[];
  selectedDate: CalendarDate;
  currentDayRef: RefObject<HTMLElement | null>;
}

/** Which days the strip shows: the selected one at first, then wherever a finger or the focus takes it. */
export function useWeekStrip({ days, selectedDate, currentDayRef }: WeekStripOptions) {
  const ref = useRef<HTMLDivElement>(null);
  const { columnWidth, containerWidth } = getColumnMetrics(useWindowSize().width);
  const selectedIndex = days.findIndex(({ isSelected }) => isSelected);
  const [moved, setMoved] = useState({ selectedDate, index: selectedIndex });
  const firstVisible = moved.selectedDate === selectedDate ? moved.index : selectedIndex;
  const { trackDrag, trackColumn } = useFirstDayOnGridTracker(days);
  const onColumnChange = useLatestCallback((index: number, manager: WeekSwipeManager) => {
    if (index !== firstVisible) setMoved({ selectedDate, index });
    trackColumn(index, manager);
  });

  const { swipeManager, onChangeColumn, isDragging, isOwnClick, onTouchStart, onMouseDown } = useWeekSwipe({
    containerRef: ref,
    columnsCount: days.length,
    columnWidth,
    containerWidth,
    onColumnChange,
    onDrag: trackDrag,
  });

  useSwipeBelowToast(onTouchStart);

  // Every view date has the middle column. One that is picked anew after a swipe leaves even the date as it was.
  const { key } = useLocation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit begins at its date.
  useLayoutEffect(() => onChangeColumn(selectedIndex), [key, selectedDate, selectedIndex, onChangeColumn]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: overnight another column becomes today's.
  useEffect(() => {
    const manager = swipeManager.current;
    if (manager) trackColumn(manager.getColumnIndex(), manager);
  }, [days, swipeManager, trackColumn]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: other days may mean another column for today.
  useEffect(() => {
    const realign = () => onChangeColumn(selectedIndex);
    return listen(currentDayRef.current, SCROLL_TO_VIEW_DATE_IN_WEEK_EVENT, realign);
  }, [days, selectedIndex, currentDayRef, onChangeColumn]);

  function showFocusedDay({ target }: FocusEvent) {
    const isoDay = target.closest('[data-day]')?.getAttribute('data-day');
    const index = days.findIndex(({ day }) => String(day) === isoDay);
    const manager = swipeManager.current;
    if (index < 0 || !manager || manager.isWholeInSight(index)) return;
    const { first, last } = manager.getVisibleColumns();
    // Under a finger the strip stays: the tap on a day that is cut at the edge would end on another.
    if (index < first || index > last || target.matches(':focus-visible')) onChangeColumn(index);
  }

  /** A card travels with the mouse that drags it, and would take the release for a click. */
  function swallowClickAfterDrag(click: MouseEvent) {
    if (isOwnClick()) click.stopPropagation();
  }

  return {
    stripProps: {
      ref,
      onFocus: showFocusedDay,
      ...(hasTouchSupport() ? { onTouchStart } : { onMouseDown, onClickCapture: swallowClickAfterDrag }),
    },
    columnWidth,
    firstVisible,
    visibleCount: Math.max(Math.ceil(containerWidth / columnWidth), 1),
    isDragging,
    isOwnClick,
  };
}
