/*
 * Draws the all-day area of the week strip in one of two forms over the same day columns. The
 * backdrop columns take the clicks beside the events and pass the day up. When the area is open,
 * the packed rows become CSS grid rows in which an event spans its columns; when collapsed, every
 * day gets one cell with its first event and a counter that opens the area. Both forms end in the
 * same card, so a click reports the event's grid cell and its measured rectangle in the same way.
 */
import { clamp } from 'es-toolkit';
import { memo } from 'react';
import {
  createGridCell,
  FullDayEventsCounter,
  FullDayRows,
  type GridEventClickHandler,
  type GridEventData,
  hasEventEnded,
  measurePlainRect,
  OneLineTitleEvent,
  WEEK_VIEW_TEST_IDS,
} from '@/components/views/grid';
import { formatDayMonth } from '@/config/date-texts';
import { type CalendarDate, readDay } from '@/foundation/dates';
import type { StyleWithVariables } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { WEEK_GRID_TEST_IDS } from '../week-constants';
import type { WeekDay } from '../week-days';
import styles from './all-day.module.css';
import { GridWeekBackdropColumns } from './grid-week-backdrop-columns';
import type { AllDayRow } from './pack-all-day-rows';
import type { FullDayLayout } from './use-full-day-layout';

interface GridWeekFullDaysProps {
  layout: FullDayLayout;
  /**
   * Columns are matched by position: the layout must have been built from this same list, since
   * both forms look up days and events by index.
   */
  days: readonly WeekDay[];
  /** The column at the left edge. */
  firstVisible: number;
  currentTime: Date;
  isOpened: boolean;
  onOpen: () => void;
  onFullDayEventClick: GridEventClickHandler;
  onFullDayColumnFreeTimeClick: (day: CalendarDate) => void;
}

/** Open, the events span their days in rows; collapsed, each day shows its first and counts the others. */
export const GridWeekFullDays = memo(function GridWeekFullDays(props: GridWeekFullDaysProps) {
  const { layout, days, firstVisible, isOpened, onOpen } = props;
  const card = { currentTime: props.currentTime, onEventClick: props.onFullDayEventClick };

  return (
    <div
      className={styles.area}
      data-role="week-all-day"
      {...getTestIdProps(WEEK_GRID_TEST_IDS.fullDayContainer)}
    >
      <GridWeekBackdropColumns week={days} onColumnClick={props.onFullDayColumnFreeTimeClick} />
      {isOpened ? (
        <FullDayRows rows={layout.rows}>
          {(row) => (
            <GridWeekFullDayRow
              key={row[0]?.data.uri}
              events={row}
              days={days}
              firstVisible={firstVisible}
              {...card}
            />
          )}
        </FullDayRows>
      ) : (
        <div className={styles.row}>
          {days.map((weekDay, index) => (
            <CollapsedDayColumn
              key={String(weekDay.day)}
              day={weekDay}
              events={layout.eventsPerDay[index] ?? []}
              onCounterClick={onOpen}
              {...card}
            />
          ))}
        </div>
      )}
    </div>
  );
});

interface CardOptions {
  currentTime: Date;
  onEventClick: GridEventClickHandler;
}

interface GridWeekFullDayRowProps extends CardOptions {
  /**
   * Items come in column order without overlap, so one CSS grid row can hold them all.
   */
  events: AllDayRow<GridEventData>;
  days: readonly WeekDay[];
  firstVisible: number;
}

function GridWeekFullDayRow({ events, days, firstVisible, ...card }: GridWeekFullDayRowProps) {
  return (
    <div className={styles.row}>
      {events.map(({ data, columnStart, columnsSpan }) => {
        // Counts the event's columns that lie left of the window, so that the title can start in
        // sight. firstVisible counts from 0 and columnStart from 1. With firstVisible 5,
        // columnStart 4 and a span of 4, that is 5 + 1 - 4 = 2. An event starting further right
        // gives 0, and the upper limit leaves at least one column for the title even when the
        // whole event has been passed.
        const hiddenColumns = clamp(firstVisible + 1 - columnStart, 0, columnsSpan - 1);
        // The day under the visible start of the title, as an index from 0: in the example above 4
        // - 1 + 2 = 5, the column at the left edge.
        const titleDay = days[columnStart - 1 + hiddenColumns]?.day;
        const style: StyleWithVariables = {
          gridColumn: `${columnStart} / ${columnStart + columnsSpan}`,
          '--hidden-columns': hiddenColumns,
        };
        return (
          <div key={data.uri} className={styles.cell} style={style} data-day={titleDay}>
            <FullDayCard event={data} day={titleDay} {...card} />
          </div>
        );
      })}
    </div>
  );
}

interface CollapsedDayColumnProps extends CardOptions {
  day: WeekDay;
  events: readonly GridEventData[];
  onCounterClick: () => void;
}

function CollapsedDayColumn({
  day: { day, isCurrent },
  events,
  onCounterClick,
  ...card
}: CollapsedDayColumnProps) {
  // A day without events still renders its empty cell, which keeps the following days in their
  // columns. With four events, the card shows the first and the counter says 3.
  const [first] = events;
  return (
    <div className={styles.cell} data-day={day} data-today={isCurrent} data-role="day">
      {first && <FullDayCard event={first} day={day} {...card} />}
      {first && events.length > 1 && (
        <FullDayEventsCounter
          event={first}
          hiddenCounter={events.length - 1}
          isPassed={hasEventEnded(first, card.currentTime)}
          isSmall
          className={styles.counter}
          testId={WEEK_VIEW_TEST_IDS.fullDayCounterTestId(String(readDay(day).date))}
          onClick={onCounterClick}
        />
      )}
    </div>
  );
}

interface FullDayCardProps extends CardOptions {
  event: GridEventData;
  /**
   * Undefined when the column has no day in the list; the card then gets no day text.
   */
  day: CalendarDate | undefined;
}

function FullDayCard({ event, day, currentTime, onEventClick }: FullDayCardProps) {
  return (
    <OneLineTitleEvent
      event={event}
      dayText={day && formatDayMonth(day)}
      isSmall
      isPassed={hasEventEnded(event, currentTime)}
      className={styles.card}
      testId={WEEK_GRID_TEST_IDS.fullDayEventTitle(event.title)}
      onClick={(_event, click) => onEventClick(createGridCell(event), measurePlainRect(click.currentTarget))}
    />
  );
}
