/*
 * Draws the hour labels, the lines of the columns and the line of the present moment, from a clock
 * that ticks once a second. The shown day is `date`, or the present day without one, and its
 * window in the given zone decides which labels are past and whether the present line appears.
 * `timezone` picks the window while `timezoneOffset` places the line, so the two must agree.
 */
import { addHours } from 'date-fns';
import { range } from 'es-toolkit';
import { type Ref, useEffect, useState } from 'react';
import { classNames } from '@/kit';
import { dataAttributes, TEST_IDS, testIdAttribute } from '../test-attributes';
import {
  getDayWindow,
  hoursToPercent,
  TIMELINE_HOURS,
  TIMELINE_START_HOUR,
  timeToLeftPercent,
} from '../time/day-window';
import { getZoneAbbreviation } from '../time/zone';
import type { TimelineZone } from './timeline-records';
import styles from './timesheet.module.css';

const CLOCK_TICK_MS = 1000;
const LOWERED_TOP = 22;

interface TimesheetDelimiterProps {
  top: number;
  left: string;
  color?: string;
  width?: number;
  scrollIntoViewRef?: Ref<HTMLDivElement>;
  testId?: string;
}

function TimesheetDelimiter({
  top,
  left,
  color = 'var(--timeline-color-bg-secondary)',
  width = 1,
  scrollIntoViewRef,
  testId,
}: TimesheetDelimiterProps) {
  // An absent `testId` spreads undefined, which adds no attributes.
  return (
    <div
      ref={scrollIntoViewRef}
      className={styles.delimiter}
      style={{ top, left, width, background: color }}
      {...(testId && testIdAttribute(testId))}
    />
  );
}

function useNow(): Date {
  const [now, setNow] = useState(() => new Date());
  // The empty list keeps one timer for as long as the component is mounted.
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), CLOCK_TICK_MS);
    return () => clearInterval(timer);
  }, []);
  return now;
}

interface TimesheetHeaderProps extends TimelineZone {
  ref?: Ref<HTMLDivElement>;
  date?: Date;
  /**
   * Lines in an hour: 2 puts them at 0% and 50%, the first from the top and the other from
   * `LOWERED_TOP`.
   */
  segmentDelimeters?: number;
  segmentDelimetersColor?: string;
  segmentNowDelimeterColor?: string;
  segmentNowDelimeterWidth?: number;
  timelineNowRef?: Ref<HTMLDivElement>;
}

/** The hours, their lines down through all rows, and the present moment. */
export function TimesheetHeader({
  ref,
  date,
  timezone,
  timezoneOffset,
  segmentDelimeters = 2,
  segmentDelimetersColor,
  segmentNowDelimeterColor = 'var(--timeline-now-delimiter-bg-color)',
  segmentNowDelimeterWidth = 2,
  timelineNowRef,
}: TimesheetHeaderProps) {
  const now = useNow();
  const { from, to } = getDayWindow(date ?? now, timezone);
  // Moments of one day in the zone share the window's opening, so comparing the openings compares
  // days there and not on the user's machine. Without `date` this is false, and no hour label is
  // marked as past.
  const isToday = date !== undefined && getDayWindow(now, timezone).from.getTime() === from.getTime();
  const zoneName = getZoneAbbreviation(timezone);
  const hours = range(TIMELINE_HOURS);
  const column = { width: hoursToPercent(1) };

  // An hour's label turns past at the hour itself. The zone's label appears only where its
  // abbreviation differs from the one given for no zone. With a `date` the present line is drawn
  // for `from <= now < to`, so it is gone at the closing moment; without one it is drawn at any
  // hour.
  return (
    <div
      ref={ref}
      aria-hidden
      className={styles.timesheet}
      {...testIdAttribute(TEST_IDS.timesheet)}
      {...dataAttributes({
        'data-test-workday-start': TIMELINE_START_HOUR,
        'data-test-workday-length': TIMELINE_HOURS,
      })}
    >
      <div className={styles.labels}>
        {hours.map((hour) => (
          <div
            key={hour}
            className={classNames(styles.label, isToday && addHours(from, hour) <= now && styles.past)}
            style={column}
          >
            {TIMELINE_START_HOUR + hour}
          </div>
        ))}
        {zoneName !== getZoneAbbreviation() && (
          <div title={timezone} className={classNames(styles.zone, now > from && styles.past)}>
            {zoneName}
          </div>
        )}
      </div>
      <div className={styles.columns}>
        {hours.map((hour) => (
          <div key={hour} className={styles.column} style={column}>
            {range(segmentDelimeters).map((line) => (
              <TimesheetDelimiter
                key={line}
                top={line === 0 ? 0 : LOWERED_TOP}
                left={`${(line * 100) / segmentDelimeters}%`}
                color={segmentDelimetersColor}
              />
            ))}
          </div>
        ))}
      </div>
      {(!date || (from <= now && now < to)) && (
        <div className={styles.now}>
          <TimesheetDelimiter
            top={LOWERED_TOP}
            left={timeToLeftPercent(now, timezoneOffset)}
            color={segmentNowDelimeterColor}
            width={segmentNowDelimeterWidth}
            scrollIntoViewRef={timelineNowRef}
            testId={TEST_IDS.nowLine}
          />
        </div>
      )}
    </div>
  );
}
