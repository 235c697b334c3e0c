/*
 * Draws the timed part of the week, one column per day. The events are grouped by day, and a
 * column receives its group only if its day is among the drawn ones; the others keep an empty
 * element, so the track has all its columns from the start. Columns are memoised, and the options
 * shared by all of them are handed through unchanged.
 */
import { memo, type Ref, useCallback, useMemo } from 'react';
import {
  GRID_FREE_COLUMN_WIDTH_PX,
  type GridCell,
  GridDayColumn,
  GridEvent,
  type GridEventClickHandler,
  type GridEventData,
  GridEventDate,
  getTitleTestId,
  hasEventEnded,
} from '@/components/views/grid';
import { GRID_OPTIONS, IS_EMBEDDED } from '@/config/constants';
import { formatDayMonth } from '@/config/date-texts';
import { type CalendarDate, type Interval, readDay } from '@/foundation/dates';
import { classNames, useCombinedRef } from '@/kit';
import { WEEK_GRID_TEST_IDS } from '../week-constants';
import { groupEventsByDay, type WeekDay } from '../week-days';
import styles from './grid-touch-week.module.css';
import { useSameItems } from './use-same-items';

interface ColumnOptions {
  currentTime: Date;
  columnWidth: number;
  onEventClick: GridEventClickHandler;
  onFreeTimeClick: (interval: Interval) => void;
}

interface GridWeekRowsProps extends ColumnOptions {
  days: readonly WeekDay[];
  events: readonly GridEventData[];
  /** Those that get their cards. */
  drawnDays: ReadonlySet<CalendarDate>;
  currentDayRef: Ref<HTMLDivElement>;
  selectedDayColumnRef: Ref<HTMLDivElement>;
}

export const GridWeekRows = memo(function GridWeekRows({
  days,
  events,
  drawnDays,
  currentDayRef,
  selectedDayColumnRef,
  ...options
}: GridWeekRowsProps) {
  // The groups follow the order of days, so both must be indexed alike.
  const eventsPerDay = useMemo(() => groupEventsByDay(events, days), [events, days]);

  // A drawn day without events and a day not drawn are different cases: an empty list still gives
  // a GridDayColumn that takes taps on free time, while undefined gives a bare column.
  const columns = days.map(({ day, isCurrent, isSelected }, index) => (
    <WeekColumn
      key={String(day)}
      day={day}
      events={drawnDays.has(day) ? eventsPerDay[index] : undefined}
      todayRef={isCurrent ? currentDayRef : undefined}
      selectedRef={isSelected ? selectedDayColumnRef : undefined}
      {...options}
    />
  ));
  return <GridEventDate className={styles.track} columns={columns} />;
});

interface WeekColumnProps extends ColumnOptions {
  day: CalendarDate;
  /** None while the column is far out of sight. */
  events: readonly GridEventData[] | undefined;
  /**
   * Set for today's column alone, which is why its presence also decides on the today style below.
   */
  todayRef?: Ref<HTMLDivElement>;
  selectedRef?: Ref<HTMLDivElement>;
}

const WeekColumn = memo(function WeekColumn(props: WeekColumnProps) {
  const { day, currentTime, onEventClick } = props;
  const dayText = formatDayMonth(day);
  const events = useSameItems(props.events);
  // Today may be the selected day too, and then one element has to fill both refs.
  const ref = useCombinedRef(props.todayRef, props.selectedRef);

  // Depends on currentTime because the cards show whether their event has passed: each new time
  // yields a new function, and with it a fresh look at hasEventEnded.
  const cellView = useCallback(
    (cell: GridCell<GridEventData>) => (
      <GridEvent
        cell={cell}
        columnDay={day}
        dayText={dayText}
        onClick={onEventClick}
        isPassed={hasEventEnded(cell.data, currentTime)}
        isTouch
        isEmbeddedView={IS_EMBEDDED}
        testId={getTitleTestId(cell.data.title)}
        timeFromTestId="event-time-from"
        timeToTestId="event-time-to"
      />
    ),
    [day, dayText, currentTime, onEventClick],
  );

  // The outer element is rendered without events too, so the refs and the column's place hold
  // before its cards are drawn. The cards' maximum width leaves out the free strip of the column.
  return (
    <div ref={ref} className={classNames(styles.column, props.todayRef && styles.today)}>
      {events && (
        <GridDayColumn
          day={day}
          dayNumber={readDay(day).weekday}
          intervals={events}
          cellView={cellView}
          isDndEnabled
          cellMinHeightMinutes={GRID_OPTIONS.cellMinHeightMinutes}
          freeClickIntervalLengthMinutes={GRID_OPTIONS.freeClickIntervalLengthMinutes}
          freeColumnWidth={GRID_FREE_COLUMN_WIDTH_PX}
          maxWidthPx={props.columnWidth - GRID_FREE_COLUMN_WIDTH_PX}
          onFreeTimeClick={props.onFreeTimeClick}
          currentTime={currentTime}
          timeLineTestId={WEEK_GRID_TEST_IDS.timeLine}
        />
      )}
    </div>
  );
});
