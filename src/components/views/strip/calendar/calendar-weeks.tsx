import { memo } from 'react';
import { type CalendarDate, readDay } from '@/foundation/dates';
import { classNames } from '@/kit';
import type { DayCalendars } from '../dots/build-day-calendars';
import { CalendarDay } from './calendar-day';
import styles from './calendar-days.module.css';
import type { WeekSet } from './week-sets';

/** Sunday is 0. */
const WEEKEND = [0, 6];

interface CalendarWeeksProps {
  set: WeekSet;
  /** Not one of the two that wait out of sight. */
  isCurrent?: boolean;
  /** The only row that can be seen, while the strip is collapsed. */
  shownWeek?: number;
  /** The other rows stay empty, for the first frame of the strip or of another month. */
  isShownWeekOnly?: boolean;
  value: CalendarDate;
  today: CalendarDate;
  focusedDay?: CalendarDate;
  dots: DayCalendars;
  hoverCurrentWeek: boolean;
  onDayChange: (day: CalendarDate) => void;
}

export const CalendarWeeks = memo(function CalendarWeeks({
  set,
  isCurrent = false,
  shownWeek,
  isShownWeekOnly = false,
  value,
  today,
  focusedDay,
  dots,
  hoverCurrentWeek,
  onDayChange,
}: CalendarWeeksProps) {
  const shownMonth = readDay(set.month).month;
  return (
    <div className={classNames(styles.set, isCurrent && styles.current)}>
      {set.weeks.map((week, index) => (
        <div
          key={String(week[0])}
          className={classNames(styles.week, hoverCurrentWeek && week.includes(value) && styles.shaded)}
          aria-hidden={!isCurrent || (shownWeek ?? index) !== index || undefined}
        >
          {(isShownWeekOnly && index !== shownWeek ? [] : week).map((day) => {
            const { month, weekday } = readDay(day);
            return (
              <CalendarDay
                key={String(day)}
                day={day}
                today={day === today}
                active={day === value}
                focused={day === focusedDay}
                sameMonth={month === shownMonth}
                secondary={WEEKEND.includes(weekday)}
                isNamed={isCurrent}
                eventCalendars={dots.get(day)}
                onChange={onDayChange}
              />
            );
          })}
        </div>
      ))}
    </div>
  );
});
