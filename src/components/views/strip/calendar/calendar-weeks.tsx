import { isSameDay, isWeekend } from 'date-fns';
import { memo } from 'react';
import { classNames } from '@/kit';
import type { DayCalendars } from '../dots/build-day-calendars';
import { CalendarDay } from './calendar-day';
import styles from './calendar-days.module.css';
import type { WeekSet } from './week-sets';

interface CalendarWeeksProps {
  set: WeekSet;
  /** Not one of the two that wait out of sight. */
  isCurrent?: boolean;
  /** The only row that can be seen, while the strip is collapsed. */
  shownWeek?: number;
  /** The other rows stay empty, for the first frame of the strip or of another month. */
  isShownWeekOnly?: boolean;
  value: Date;
  today: Date;
  focusedDay?: Date;
  dots: DayCalendars;
  hoverCurrentWeek: boolean;
  onDayChange: (day: Date) => void;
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
  const [valueKey, todayKey, focusedKey] = [value, today, focusedDay].map((date) => date?.toDateString());
  return (
    <div className={classNames(styles.set, isCurrent && styles.current)}>
      {set.weeks.map((week, index) => (
        <div
          key={week[0]?.getTime()}
          className={classNames(
            styles.week,
            hoverCurrentWeek && week.some((day) => isSameDay(day, value)) && styles.shaded,
          )}
          aria-hidden={!isCurrent || (shownWeek ?? index) !== index || undefined}
        >
          {(isShownWeekOnly && index !== shownWeek ? [] : week).map((day) => {
            const key = day.toDateString();
            return (
              <CalendarDay
                key={key}
                day={day}
                today={key === todayKey}
                active={key === valueKey}
                focused={key === focusedKey}
                sameMonth={day.getMonth() === set.month.getMonth()}
                secondary={isWeekend(day)}
                isNamed={isCurrent}
                eventCalendars={dots.get(key)}
                onChange={onDayChange}
              />
            );
          })}
        </div>
      ))}
    </div>
  );
});
