/*
 * Draws the full-day area of a day: the first event in sort order goes into a head, the rest into
 * a list below it. The scroll hook measures both elements through their refs and returns how many
 * list rows are hidden, which the head shows as a counter. Both parts draw their rows with the
 * same function, so clicks, hours and the passed state work alike in each.
 */
import { takesPartOfDay } from '@/client/models';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS } from '@/config/constants';
import { type CalendarDate, toCalendarDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { FullDayEventsCounter } from '../cards/full-day-events-counter';
import type { GridEventClickHandler } from '../cards/grid-event-props';
import { OneLineTitleEvent } from '../cards/one-line-title-event';
import { FullDayRows } from '../full-day-rows';
import { formatClock } from '../geometry/wall-clock';
import { type GridEventData, hasEventEnded } from '../grid-event-data';
import { DAY_VIEW_TEST_IDS } from '../grid-test-ids';
import { messages } from '../messages';
import { useSortedGridEvents } from '../packing/event-order';
import { createGridCell } from '../packing/grid-cell';
import { measurePlainRect } from '../plain-rect';
import { AllDaysTitle } from './all-days-title';
import styles from './grid-day-full-days.module.css';
import { useFullDayScroll } from './use-full-day-scroll';

interface GridDayFullDaysProps {
  day: CalendarDate;
  events: readonly GridEventData[];
  /**
   * The row with this uri is drawn as active.
   */
  virtualEventUri?: string;
  currentTime: Date;
  onEventClick?: GridEventClickHandler;
  isTouch?: boolean;
  /**
   * Offset in pixels at which the head sticks, applied as its inline top.
   */
  headerTop: number;
  testId?: string;
}

/** A festival of three days begins in the evening of its first one, and is over in the afternoon of its last. */
function getHours(event: GridEventData, day: CalendarDate): string | undefined {
  // An event that does not take just a part of this day gets no hours.
  if (!takesPartOfDay(event, day)) return undefined;
  // With an event from Friday 18:00 to Sunday 15:00, Friday shows the start, and a later day that
  // it fills in part shows the "until" text with 15:00.
  if (toCalendarDate(event.from) === day) return formatClock(event.from);
  return formatMessage(messages.until, { to: formatClock(event.to) });
}

/** The first full-day event stays at the top of the screen; the others scroll under it and become a count. */
export function GridDayFullDays({
  day,
  events,
  virtualEventUri,
  currentTime,
  onEventClick,
  isTouch,
  headerTop,
  testId,
}: GridDayFullDaysProps) {
  // With five events, one is the head and four are list rows. If half of the list's height is
  // still in view, two rows count as hidden and the counter shows 2.
  const [first, ...others] = useSortedGridEvents(events);
  // The hook has to run before the early return below, since React needs the same hooks on every
  // render. Without events it gets 0 rows and attaches no scroll listener.
  const { headRef, listRef, hiddenRows, isHeadOpened, showAllRows } = useFullDayScroll(others.length);
  if (!first) return null;

  // A full-day row has no cell from the column packing, so a click builds one from the event and
  // measures the clicked row for the handler.
  const drawEvent = (event: GridEventData) => (
    <OneLineTitleEvent
      key={event.uri}
      event={event}
      hours={getHours(event, day)}
      oneDayGrid
      isSmall={isTouch}
      isActive={event.uri === virtualEventUri}
      isPassed={hasEventEnded(event, currentTime)}
      testId={DAY_VIEW_TEST_IDS.fullDayListItem(event.title)}
      onClick={(_event, click) =>
        onEventClick?.(createGridCell(event), measurePlainRect(click.currentTarget))
      }
    />
  );

  return (
    <>
      <div
        ref={headRef}
        className={classNames(
          styles.head,
          isTouch && styles.touch,
          HIDE_DATE_PICKER_IN_TOUCH_VIEWS && styles.roomy,
          isHeadOpened && styles.opened,
        )}
        style={{ top: headerTop }}
        {...getTestIdProps(testId)}
      >
        <AllDaysTitle isWeb={!isTouch} />
        {drawEvent(first)}
        {hiddenRows > 0 && (
          <FullDayEventsCounter
            event={first}
            hiddenCounter={hiddenRows}
            isPassed={hasEventEnded(first, currentTime)}
            isSmall
            className={styles.counter}
            testId={DAY_VIEW_TEST_IDS.fullDayCounter}
            onClick={showAllRows}
          />
        )}
      </div>
      {others.length > 0 && (
        <div
          ref={listRef}
          className={classNames(styles.list, isTouch && styles.touch)}
          {...getTestIdProps(DAY_VIEW_TEST_IDS.fullDayList)}
        >
          <FullDayRows rows={others}>{drawEvent}</FullDayRows>
        </div>
      )}
    </>
  );
}
