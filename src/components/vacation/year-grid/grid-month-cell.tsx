/*
 * Draws one month of the year grid and decides which mode its days work in. In range mode clicks
 * go to the selection hook, which also supplies the flags of the chosen days; otherwise they go to
 * the owner of the grid. A month out of sight draws its frame without days.
 */
import { format } from 'date-fns';
import { memo } from 'react';
import { type CalendarDate, DAYS_IN_WEEK } from '@/foundation/dates';
import { classNames, type StyleWithVariables } from '@/kit';
import { getDayCosts } from '../pay/vacation-pay';
import type { YearDay, YearMonth } from '../year-model/year-months';
import { Day } from './day';
import styles from './grid-year.module.css';
import { useVacationRangeSelection } from './use-vacation-range-selection';
import { WeekdayNames } from './weekdays';

interface GridMonthCellProps {
  month: YearMonth;
  year: number;
  /** False for a month out of sight: it only keeps its place, at its full height. */
  hasDays: boolean;
  isRangeMode: boolean;
  salary: number;
  /** It holds the first day of a range whose last is still to be picked. */
  hasOpenRange: boolean;
  selectedDate: CalendarDate;
  today: CalendarDate;
  onDayClick: (day: YearDay) => void;
}

export const GridMonthCell = memo(function GridMonthCell(props: GridMonthCellProps) {
  const { month, year, isRangeMode } = props;
  // Called in both modes, since a hook may not be skipped; the second argument tells it which mode
  // is on.
  const { rangeFlags, onDayChange } = useVacationRangeSelection(month, isRangeMode);
  // Costs differ from month to month: at 40 000, a working day off loses 453 in a month of 22
  // working days and 1 302 in one of 15.
  const costs = isRangeMode ? getDayCosts(props.salary, month.workingDaysInMonthCount) : undefined;
  // `monthNumber` counts from 0, as `Date` expects. This name goes into the days' labels, while
  // the heading has its own text.
  const monthName = format(new Date(year, month.monthNumber), 'MMMM');
  const days = props.hasDays ? month.days : [];
  // Rows are counted from the full month and not from `days`, which is empty out of sight: 35
  // cells make 5 weeks either way, so the page does not jump while scrolling.
  const size: StyleWithVariables = { '--weeks': month.days.length / DAYS_IN_WEEK };

  return (
    <section
      className={classNames(styles.month, props.hasOpenRange && styles.startMonth)}
      data-month={month.monthNumber}
    >
      <h2 className={styles.monthName}>{month.month}</h2>
      {props.hasDays ? (
        <WeekdayNames className={styles.monthWeekdays} />
      ) : (
        <div className={styles.monthWeekdays} />
      )}
      <div className={styles.days} style={size}>
        {days.map((day) => (
          <Day
            key={String(day.date)}
            mode={isRangeMode ? 'range' : 'view'}
            day={day}
            monthName={monthName}
            cost={costs?.[day.type]}
            isSelected={day.date === props.selectedDate}
            isToday={day.date === props.today}
            onDayClick={isRangeMode ? onDayChange : props.onDayClick}
            {...rangeFlags?.get(day.date)}
          />
        ))}
      </div>
    </section>
  );
});
