/*
 * Draws one day of the year grid, in one of two modes: a plain calendar day, or a day to pick for
 * a vacation with its cost beneath. What it shows comes from its props, and a click hands the
 * whole day back to the owner. The memo works only as long as the owner passes the same day
 * objects and the same handler between renders.
 */
import { memo } from 'react';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { type YearDay, YearDayType } from '../year-model/year-months';
import styles from './grid-year.module.css';
import type { RangeFlags } from './vacation-range';

/** For those who cannot see the colours. */
const DAY_TYPE_NAMES: Partial<Record<YearDayType, string>> = {
  weekend: formatMessage(messages.dayOff),
  holiday: formatMessage(messages.holiday),
  reduced: formatMessage(messages.shortDay),
};

/**
 * The range flags are optional because a day without an entry in the month's flags gets none of
 * them.
 */
interface DayProps extends Partial<RangeFlags> {
  mode: 'view' | 'range';
  day: YearDay;
  /** "марта", for screen readers. */
  monthName: string;
  cost?: string;
  isSelected: boolean;
  isToday: boolean;
  onDayClick: (day: YearDay) => void;
}

/** A year draws some 430 of them: it has no hooks and formats no dates. */
export const Day = memo(function Day(props: DayProps) {
  const { mode, day, cost, isSelected, isToday, onDayClick } = props;
  // The cost takes precedence over the type: a weekend in a range reads "7 марта, +1365", while a
  // holiday, which has no cost, reads "9 мая, праздник". An ordinary day without a cost is left
  // with its date alone.
  const name = [`${day.number} ${props.monthName}`, cost ?? DAY_TYPE_NAMES[day.type]]
    .filter(Boolean)
    .join(', ');

  if (day.type === YearDayType.otherMonth) {
    // The empty element still fills a cell of the grid, so the days after it stay under their
    // weekdays.
    if (mode === 'range') return <span />;
    return (
      // Keys and screen readers meet this day in its own month.
      <button
        type="button"
        tabIndex={-1}
        aria-hidden
        className={classNames(styles.day, styles.viewDay, styles.otherMonth)}
        onClick={() => onDayClick(day)}
      >
        {day.number}
      </button>
    );
  }

  if (mode === 'view') {
    return (
      <button
        type="button"
        className={classNames(
          styles.day,
          styles.viewDay,
          styles[day.type],
          isToday && styles.today,
          isSelected && styles.active,
        )}
        aria-label={name}
        aria-current={isToday ? 'date' : undefined}
        onClick={() => onDayClick(day)}
        {...getTestIdProps('year-day')}
        {...getTestDataProps({
          'data-date': day.date,
          'data-selected': isSelected,
          'data-today': isToday,
        })}
      >
        {day.number}
      </button>
    );
  }

  // A single selected day gets no in-range style. An emoji replaces the cost on screen only, as
  // the label above does not use it. `fitCosts` finds the cost by `data-cost` and compares it with
  // its parent's width, so it must stay a direct child of the square.
  return (
    <button
      type="button"
      className={classNames(
        styles.day,
        styles.rangeDay,
        props.isRangeDaySelected && !props.isRangeDaySingleSelected && styles.inRange,
        props.isRangeDaySelectionStart && styles.rangeStart,
        props.isRangeDaySelectionEnd && styles.rangeEnd,
        props.isRangeDayActive && styles.active,
      )}
      aria-label={name}
      aria-pressed={props.isRangeDaySelected}
      onClick={() => onDayClick(day)}
      {...getTestIdProps('year-range-day')}
      {...getTestDataProps({
        'data-date': day.date,
        'data-selected-from': props.isRangeDaySelectionStart,
        'data-selected-end': props.isRangeDaySelectionEnd,
      })}
    >
      <span className={styles.square}>
        {day.number}
        <span className={styles.cost} data-cost>
          {day.emoji ?? cost}
        </span>
      </span>
    </button>
  );
});
