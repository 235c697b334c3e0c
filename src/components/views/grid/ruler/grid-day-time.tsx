/*
 * Draws the hour labels from 0 to 24 and the mark of the current time over them. The mark stands
 * at the current time's fraction of the day, and a label too close to it is hidden so that the two
 * do not overlap. Labels and mark stay in the tree when hidden and only change class, while the
 * short line beside the mark is left out altogether.
 */
import { range } from 'es-toolkit';
import { memo, type Ref } from 'react';
import { HOURS_IN_DAY, MINUTES_IN_HOUR } from '@/foundation/dates';
import { Caption, classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { getDayFractionOfDate } from '../geometry/grid-geometry-service';
import { toCssPercent } from '../geometry/percent';
import { formatClock, formatMinutesAsClock, getClockMinute } from '../geometry/wall-clock';
import { GRID_HOUR_HEIGHT_PX, TOUCH_HOUR_HEIGHT_PX } from '../grid-constants';
import { type CurrentHourProps, NO_CURRENT_HOUR } from './current-hour-props';
import styles from './grid-day-time.module.css';

/** Nearer to a label than this, the mark of the current time would cover half of it. */
const MARKER_CLEARANCE_PX = 17;

interface GridDayTimeProps {
  /**
   * The memo compares by reference, so a new time has to come as a new Date; changing the old one
   * would not move the mark.
   */
  currentTime: Date;
  /**
   * When unset, the mark is hidden and no label gives way to it.
   */
  isCurrentTimeShown?: boolean;
  className?: string;
  hourClassName?: string;
  halfHourClassName?: string;
  lastHourClassName?: string;
  currentTimeRef?: Ref<HTMLDivElement>;
  gridDayTimeRef?: Ref<HTMLDivElement>;
  /**
   * Also keeps the label of midnight at the top, which other views hide.
   */
  isMonthView?: boolean;
  isSecondaryTimeColor?: boolean;
  /**
   * Picks the hour height used to measure the distance from label to mark, so it must agree with
   * the row height that the view sets.
   */
  isTouch?: boolean;
  /** Today's column stands next to the ruler: a short line joins the mark to it. */
  isCurrentFirstDayOfWeek?: boolean;
  testId?: string;
  /**
   * Also the stem for the parts of the mark, which add "-text" and "-line". Without it the parts
   * get no id of their own.
   */
  currentTimeTestId?: string;
  /**
   * Called with the bare hour, "0" to "24", not with the text of the label.
   */
  hourItemTestId?: (hour: string) => string;
  hourItemTextTestId?: (hour: string) => string;
  /**
   * Pass the same object to the rows. One made anew on each render would also defeat the memo.
   */
  currentHourProps?: CurrentHourProps;
}

/** The ruler at the left of the grid. A view sets "--grid-row_height" and "--time-column_width". */
export const GridDayTime = memo(function GridDayTime(props: GridDayTimeProps) {
  const { currentTime, isCurrentTimeShown, isMonthView, isTouch, currentTimeTestId } = props;
  const { className: currentHourClassName, isCurrentHour } = props.currentHourProps ?? NO_CURRENT_HOUR;
  // Shared by the mark and the line, so that they cannot drift apart.
  const markerTop = toCssPercent(getDayFractionOfDate(currentTime));
  const partTestId = (part: string) => getTestIdProps(currentTimeTestId && `${currentTimeTestId}-${part}`);

  function isLabelHidden(hour: number): boolean {
    if (hour === 0 && !isMonthView) return true;
    // At 10:15 the label of 10 is a quarter of an hour away: 0.25 * 56 = 14 px, under 17, so it is
    // hidden. With touch rows it is 0.25 * 98 = 24.5 px, and the label stays. The distance counts
    // both ways, so at 23:50 the label of 24 gives way too.
    const hoursFromNow = Math.abs(getClockMinute(currentTime) / MINUTES_IN_HOUR - hour);
    const hourHeight = isTouch ? TOUCH_HOUR_HEIGHT_PX : GRID_HOUR_HEIGHT_PX;
    return Boolean(isCurrentTimeShown) && hoursFromNow * hourHeight < MARKER_CLEARANCE_PX;
  }

  return (
    // Every card tells its own time; 25 labels before the first of them would only be in the way.
    <div
      ref={props.gridDayTimeRef}
      aria-hidden
      className={classNames(
        styles.ruler,
        (isMonthView || props.isSecondaryTimeColor) && styles.secondary,
        props.className,
      )}
      {...getTestIdProps(props.testId)}
    >
      {range(HOURS_IN_DAY + 1).map((hour) => (
        <Caption
          key={hour}
          level="1"
          className={classNames(
            styles.hour,
            props.hourClassName,
            isCurrentHour(hour) && currentHourClassName,
            hour === HOURS_IN_DAY && classNames(styles.lastHour, props.lastHourClassName),
          )}
          {...getTestIdProps(props.hourItemTestId?.(String(hour)))}
        >
          <span
            className={classNames(styles.label, isLabelHidden(hour) && styles.hidden)}
            data-is-extended-hour={isCurrentHour(hour)}
            {...getTestIdProps(props.hourItemTextTestId?.(String(hour)))}
          >
            {formatMinutesAsClock(hour * MINUTES_IN_HOUR)}
          </span>
          {hour < HOURS_IN_DAY && <span className={classNames(styles.halfHour, props.halfHourClassName)} />}
        </Caption>
      ))}
      <div
        ref={props.currentTimeRef}
        className={classNames(styles.marker, !isCurrentTimeShown && styles.hidden)}
        style={{ top: markerTop }}
        {...getTestIdProps(currentTimeTestId)}
      >
        <Caption level="1" weight="2" caps={!isTouch} className={styles.markerTime} {...partTestId('text')}>
          {formatClock(currentTime)}
        </Caption>
      </div>
      {props.isCurrentFirstDayOfWeek && isCurrentTimeShown && (
        <div
          className={styles.markerLine}
          style={{ top: `calc(${markerTop} - 1px)` }}
          {...partTestId('line')}
        />
      )}
    </div>
  );
});
