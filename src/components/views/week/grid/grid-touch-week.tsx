/*
 * Assembles the touch week: a scroller that holds one strip, with the title, captions and all-day
 * area in its head and the hours and day columns below. The interval becomes a list of days, and
 * that list feeds the head, the columns and the strip hook alike, so a column index means the same
 * day everywhere. The strip hook reports the column width and what is visible; from this follow
 * which days get their cards and where all-day titles start. Taps for creating and for opening the
 * area pass through a check with the strip first.
 */
import { memo, type RefObject, useMemo, useRef } from 'react';
import { GridDayTime, type GridEventClickHandler, type GridEventData } from '@/components/views/grid';
import type { CalendarDate, DayInterval, Interval } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { classNames, type StyleWithVariables } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { useToday } from '@/ui/view-state';
import { GridWeekFullDays } from '../all-day/grid-week-full-days';
import { useFullDayLayout } from '../all-day/use-full-day-layout';
import { GridTouchWeekTitle } from '../header/grid-touch-week-title';
import { GridWeekHeader } from '../header/grid-week-header';
import { WEEK_GRID_CONTAINER_ID, WEEK_GRID_TEST_IDS } from '../week-constants';
import { buildWeekDays } from '../week-days';
import styles from './grid-touch-week.module.css';
import { GridWeekRows } from './grid-week-rows';
import { useDaysInReach } from './use-days-in-reach';
import { useDrawnDays } from './use-drawn-days';
import { useFullDayAreaScrollWatcher } from './use-full-day-area-scroll-watcher';
import { useWeekScrollPosition } from './use-week-scroll-position';
import { useWeekStrip } from './use-week-strip';

interface GridTouchWeekProps {
  currentTime: Date;
  /** The timed ones. */
  events: readonly GridEventData[];
  fullDayEvents: readonly GridEventData[];
  /**
   * Passed on to both the choice of drawn days and the scroll position.
   */
  eventsReady: boolean;
  interval: DayInterval;
  selectedDate: CalendarDate;
  isCurrentDay: boolean;
  /** Gets today's column. */
  currentDayRef: RefObject<HTMLDivElement | null>;
  onEventClick: GridEventClickHandler;
  onFreeTimeClick: (interval: Interval) => void;
  onFreeTimeFullDayClick: (day: CalendarDate) => void;
}

/** A strip of days. The captions and the columns move sideways together; the month and the hours stay. */
export const GridTouchWeek = memo(function GridTouchWeek(props: GridTouchWeekProps) {
  const { currentTime, fullDayEvents, eventsReady, interval, selectedDate, currentDayRef } = props;
  const today = useToday();
  // Rebuilt when today changes as well, because the days carry their isCurrent and isSelected
  // marks.
  const days = useMemo(() => buildWeekDays(interval, selectedDate, today), [interval, selectedDate, today]);
  // Events outside the strip's days get no row, so rows can be empty although fullDayEvents is
  // not. The title, the collapsed style and the all-day area therefore go by the rows.
  const fullDays = useFullDayLayout(fullDayEvents, days);

  const containerRef = useRef<HTMLDivElement>(null);
  const stickyContainerRef = useRef<HTMLDivElement>(null);
  const currentTimeRef = useRef<HTMLDivElement>(null);
  const selectedDayColumnRef = useRef<HTMLDivElement>(null);

  // Must come before the two hooks below, which need its window and dragging state. Its stripProps
  // carry the ref and have to be spread on the strip element.
  const { stripProps, columnWidth, firstVisible, visibleCount, isDragging, isOwnClick } = useWeekStrip({
    days,
    selectedDate,
    currentDayRef,
  });
  const drawnDays = useDrawnDays({ days, firstVisible, visibleCount, eventsReady, isDragging });
  // Returns nothing that is used here: it works on the strip element through the ref.
  useDaysInReach(stripProps.ref, days, firstVisible, visibleCount, isDragging);
  // Watches the same scroller that useWeekScrollPosition is given, and holds whether the all-day
  // area is opened.
  const fullDayArea = useFullDayAreaScrollWatcher(containerRef);
  useWeekScrollPosition({
    containerRef,
    currentTimeRef,
    selectedDayColumnRef,
    stickyContainerRef,
    isCurrentDay: props.isCurrentDay,
    eventsReady,
    fullDayEventsLength: fullDayEvents.length,
  });

  // When isOwnClick() answers true, the click belongs to the strip and the handler is not called.
  // This guard and the next two must stay, or such a click would also open a form or the all-day
  // area.
  const createAt = useLatestCallback((slot: Interval) => isOwnClick() || props.onFreeTimeClick(slot));
  // Serves both the captions in the header and the free space of the all-day area, so a day is
  // created on in the same way from either.
  const createOn = useLatestCallback(
    (day: CalendarDate) => isOwnClick() || props.onFreeTimeFullDayClick(day),
  );
  const openFullDayArea = useLatestCallback(() => isOwnClick() || fullDayArea.open());

  // The style sheet takes its measures from these variables. The same columnWidth goes to
  // GridWeekRows as a number, so the drawn columns and the width limit of their cards agree; three
  // packed rows give --full-day-rows the value 3.
  const sizes: StyleWithVariables = {
    '--touch-week-grid-column_min-width': `${columnWidth}px`,
    '--touch-week-grid_days-count': days.length,
    '--full-day-rows': fullDays.rows.length,
  };

  return (
    <div
      id={WEEK_GRID_CONTAINER_ID}
      ref={containerRef}
      className={styles.scroller}
      style={sizes}
      {...getTestIdProps(WEEK_GRID_TEST_IDS.container)}
    >
      <div {...stripProps} className={styles.strip} {...getTestIdProps(WEEK_GRID_TEST_IDS.swipeable)}>
        <div
          ref={stickyContainerRef}
          className={classNames(
            styles.head,
            fullDays.rows.length > 0 && !fullDayArea.isOpened && styles.collapsed,
          )}
        >
          <GridTouchWeekTitle hasFullDayEvents={fullDays.rows.length > 0} />
          <div className={styles.window}>
            <div className={styles.track}>
              <GridWeekHeader days={days} onDayClick={createOn} />
              {fullDays.rows.length > 0 && (
                <GridWeekFullDays
                  layout={fullDays}
                  days={days}
                  firstVisible={firstVisible}
                  currentTime={currentTime}
                  isOpened={fullDayArea.isOpened}
                  onOpen={openFullDayArea}
                  onFullDayEventClick={props.onEventClick}
                  onFullDayColumnFreeTimeClick={createOn}
                />
              )}
            </div>
          </div>
        </div>
        <div className={styles.grid}>
          <GridDayTime
            currentTime={currentTime}
            currentTimeRef={currentTimeRef}
            isCurrentTimeShown
            isCurrentFirstDayOfWeek={days[0]?.isCurrent}
            isSecondaryTimeColor
            isTouch
          />
          <div className={styles.window}>
            <GridWeekRows
              days={days}
              events={props.events}
              drawnDays={drawnDays}
              currentTime={currentTime}
              columnWidth={columnWidth}
              currentDayRef={currentDayRef}
              selectedDayColumnRef={selectedDayColumnRef}
              onEventClick={props.onEventClick}
              onFreeTimeClick={createAt}
            />
          </div>
        </div>
      </div>
    </div>
  );
});
