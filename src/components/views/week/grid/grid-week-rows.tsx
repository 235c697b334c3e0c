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
import type { Interval } from '@/foundation/dates';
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
  /** The times of the days that get their cards. */
  drawnDays: ReadonlySet<number>;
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
  const eventsPerDay = useMemo(() => groupEventsByDay(events, days), [events, days]);

  const columns = days.map(({ day, isCurrent, isSelected }, index) => (
    <WeekColumn
      key={day.getTime()}
      dayTime={day.getTime()}
      events={drawnDays.has(day.getTime()) ? eventsPerDay[index] : undefined}
      todayRef={isCurrent ? currentDayRef : undefined}
      selectedRef={isSelected ? selectedDayColumnRef : undefined}
      {...options}
    />
  ));
  return <GridEventDate className={styles.track} columns={columns} />;
});

interface WeekColumnProps extends ColumnOptions {
  /** Not the date: re-centring the strip makes new ones of the same days. */
  dayTime: number;
  /** None while the column is far out of sight. */
  events: readonly GridEventData[] | undefined;
  todayRef?: Ref<HTMLDivElement>;
  selectedRef?: Ref<HTMLDivElement>;
}

const WeekColumn = memo(function WeekColumn(props: WeekColumnProps) {
  const { dayTime, currentTime, onEventClick } = props;
  const day = useMemo(() => new Date(dayTime), [dayTime]);
  const dayText = formatDayMonth(day);
  const events = useSameItems(props.events);
  const ref = useCombinedRef(props.todayRef, props.selectedRef);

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

  return (
    <div ref={ref} className={classNames(styles.column, props.todayRef && styles.today)}>
      {events && (
        <GridDayColumn
          day={day}
          dayNumber={day.getDay()}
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
