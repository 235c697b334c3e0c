/*
 * Lays out one day: the full-day area on top, and below it the hour ruler beside a single column
 * of timed cards. An optional virtual event joins the full-day rows or the column, depending on
 * its kind and date. The current time runs through all parts: it decides which cards have passed,
 * which hour is stretched and whether the ruler shows the time. Callbacks and derived props are
 * memoised so that the children get the same references while their inputs stay the same.
 */
import { memo, type Ref, useCallback, useMemo } from 'react';
import { isFullDayLike, isInDayEventOnDate } from '@/client/models';
import { isSharedCalendarTokenMode } from '@/client/page';
import { GRID_OPTIONS } from '@/config/constants';
import { type CalendarDate, type Interval, readDay, toCalendarDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { GridEvent } from '../cards/grid-event';
import type { GridEventClickHandler } from '../cards/grid-event-props';
import { GridDayColumn } from '../column/grid-day-column';
import type { SlotRect } from '../column/slot-rect';
import { gridStrategyService } from '../geometry/grid-strategy-service';
import { type GridEventData, hasEventEnded } from '../grid-event-data';
import { DAY_VIEW_TEST_IDS } from '../grid-test-ids';
import type { GridCell } from '../packing/grid-cell';
import { GridDayTime } from '../ruler/grid-day-time';
import { GridEventDate } from '../ruler/grid-event-date';
import styles from './grid-day.module.css';
import { GridDayFullDays } from './grid-day-full-days';
import { isOnboardingEventUri } from './onboarding-event';
import { OnboardingGridEvent } from './onboarding-grid-event';

/**
 * The component is memoised with a shallow comparison, so a caller that builds new arrays or
 * handlers on each render loses the benefit.
 */
export interface GridDayProps {
  day: CalendarDate;
  /** The timed events. */
  events: readonly GridEventData[];
  fullDayEvents: readonly GridEventData[];
  /**
   * A new Date object redraws the grid even if it holds the same time, because props are compared
   * by reference.
   */
  currentTime: Date;
  onEventClick?: GridEventClickHandler;
  /**
   * Gets the free slot and the place on the page where its card would stand.
   */
  onFreeTimeClick?: (slot: Interval, rect: SlotRect) => void;
  isTouch?: boolean;
  isMonthView?: boolean;
  /** Where the full-day area sticks. */
  headerTop?: number;
  /** An event that is not stored, such as the invitation to create the first one. */
  virtualEvent?: GridEventData;
  /**
   * The box around ruler and column, without the full-day area above it.
   */
  gridRef?: Ref<HTMLDivElement>;
  /** The column with the cards, for a page that moves it under the finger. */
  columnRef?: Ref<HTMLDivElement>;
  className?: string;
  /**
   * Called with the day, so that grids of several days can have different ids.
   */
  testId?: (day: CalendarDate) => string;
  eventTestId?: (title: string) => string;
  currentTimeTestId?: string;
  fullDayHeaderTestId?: string;
}

/** One day as a time grid. The page around it does the scrolling. */
export const GridDay = memo(function GridDay(props: GridDayProps) {
  const { day, fullDayEvents, currentTime, isTouch, isMonthView, virtualEvent, onEventClick, eventTestId } =
    props;
  // A virtual event that counts as full-day becomes a row above the grid; the check below decides
  // whether it also belongs to this day's column.
  const isVirtualFullDay = virtualEvent !== undefined && isFullDayLike(virtualEvent);
  const isVirtualInColumn = virtualEvent && isInDayEventOnDate(virtualEvent, day);
  // Without a virtual full-day event the original array is handed on, not a copy, so its reference
  // stays stable for the area below.
  const fullDayEntries = useMemo(
    () => (virtualEvent && isVirtualFullDay ? [...fullDayEvents, virtualEvent] : fullDayEvents),
    [fullDayEvents, virtualEvent, isVirtualFullDay],
  );

  // Only the hour is kept, not the Date, so the memo below holds while the clock moves within an
  // hour. At 14:20 this is 14, and only hour 14 matches; under another strategy it is undefined
  // and no hour does.
  const stretchedHour = gridStrategyService.isCurrentStrategyExtHour ? currentTime.getHours() : undefined;
  // The ruler and the event area share this object, so that both stretch the same hour and their
  // lines stay level.
  const currentHourProps = useMemo(
    () => ({ className: styles.currentHour, isCurrentHour: (hour: number) => hour === stretchedHour }),
    [stretchedHour],
  );

  // The column also reports its day number, which is dropped here because the grid shows a single
  // day.
  const handleFreeTimeClick = useLatestCallback((slot: Interval, _dayNumber: number, rect: SlotRect) =>
    props.onFreeTimeClick?.(slot, rect),
  );

  // Taken out as a string so that a new virtual event object with the same uri does not rebuild
  // the card renderer.
  const virtualEventUri = virtualEvent?.uri;
  // Whatever a card shows besides its cell has to be listed in the dependencies, or the column
  // would go on drawing with old values.
  const cellView = useCallback(
    (cell: GridCell<GridEventData>) => {
      const event = cell.data;
      const isPassed = hasEventEnded(event, currentTime);
      // The onboarding card gets no click handler, active state or test id.
      if (isOnboardingEventUri(event.uri))
        return <OnboardingGridEvent cell={cell} isTouch={isTouch} isPassed={isPassed} />;
      return (
        <GridEvent
          cell={cell}
          columnDay={day}
          isActive={event.uri === virtualEventUri}
          isPassed={isPassed}
          isTouch={isTouch}
          onClick={onEventClick}
          testId={eventTestId?.(event.title)}
          disableBottomContent={isSharedCalendarTokenMode}
        />
      );
    },
    [day, currentTime, isTouch, virtualEventUri, onEventClick, eventTestId],
  );

  // The weekday passed as the day number and the day itself come from the same value, so they
  // cannot disagree.
  return (
    <div
      className={classNames(isTouch ? styles.touch : styles.pointer, props.className)}
      {...getTestIdProps(props.testId?.(day))}
    >
      <GridDayFullDays
        day={day}
        events={fullDayEntries}
        virtualEventUri={virtualEventUri}
        currentTime={currentTime}
        onEventClick={onEventClick}
        isTouch={isTouch}
        headerTop={props.headerTop ?? 0}
        testId={props.fullDayHeaderTestId}
      />
      <div ref={props.gridRef} className={styles.grid}>
        <GridDayTime
          className={styles.ruler}
          currentTime={currentTime}
          isCurrentTimeShown={toCalendarDate(currentTime) === day}
          isCurrentFirstDayOfWeek
          isMonthView={isMonthView}
          isSecondaryTimeColor={isTouch}
          isTouch={isTouch}
          testId={DAY_VIEW_TEST_IDS.currentTimeContainer}
          currentTimeTestId={props.currentTimeTestId}
          currentHourProps={currentHourProps}
        />
        <GridEventDate
          className={isMonthView ? styles.ruledAtTop : undefined}
          currentHourProps={currentHourProps}
          columns={
            <GridDayColumn
              forwardRef={props.columnRef}
              day={day}
              dayNumber={readDay(day).weekday}
              intervals={props.events}
              tempInterval={isVirtualInColumn ? virtualEvent : undefined}
              cellView={cellView}
              cellMinHeightMinutes={GRID_OPTIONS.cellMinHeightMinutes}
              freeClickIntervalLengthMinutes={GRID_OPTIONS.freeClickIntervalLengthMinutes}
              onFreeTimeClick={handleFreeTimeClick}
              currentTime={currentTime}
              currentTimeClassName={styles.lineWithoutDot}
              testId={DAY_VIEW_TEST_IDS.gridDayColumn}
              timeLineTestId={DAY_VIEW_TEST_IDS.timeLine}
            />
          }
        />
      </div>
    </div>
  );
});
