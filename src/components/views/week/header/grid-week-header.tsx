/*
 * Draws a row of day buttons over the week's grid, each of which hands its day to `onDayClick`.
 * The list spreads the facts of a day into separate props. The label for a screen reader says what
 * a press does, while the eye gets a short weekday and a number.
 */
import { format } from 'date-fns';
import { memo } from 'react';
import { formatDayMonth, getWeekdayName } from '@/config/date-texts';
import { type CalendarDate, readDay, toClockDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { startOpenFormCreate } from '@/telemetry/keeper';
import { messages } from '../messages';
import type { WeekDay } from '../week-days';
import styles from './header.module.css';

interface GridWeekHeaderProps {
  days: readonly WeekDay[];
  onDayClick: (day: CalendarDate) => void;
}

export const GridWeekHeader = memo(function GridWeekHeader({ days, onDayClick }: GridWeekHeaderProps) {
  return (
    <div className={styles.captions} data-role="header">
      {days.map((facts) => (
        <GridWeekHeaderDay key={String(facts.day)} {...facts} onClick={onDayClick} />
      ))}
    </div>
  );
});

/**
 * Flat props let memo compare one fact at a time: a new `days` array redraws only the buttons
 * whose facts differ, as long as `onDayClick` stays the same function.
 */
interface GridWeekHeaderDayProps extends WeekDay {
  onClick: (day: CalendarDate) => void;
}

const GridWeekHeaderDay = memo(function GridWeekHeaderDay(props: GridWeekHeaderDayProps) {
  const { day, isPast, isCurrent, isSelected, onClick } = props;
  return (
    <button
      type="button"
      className={classNames(
        styles.caption,
        isPast && styles.past,
        isSelected && styles.selected,
        isCurrent && styles.current,
      )}
      aria-label={formatMessage(messages.createFullDay, {
        date: formatDayMonth(day),
        weekday: getWeekdayName(day),
      })}
      aria-current={isCurrent ? 'date' : undefined}
      data-day={day}
      data-role="week-caption-day"
      onClick={() => {
        // Comes first, so that whatever `onClick` sets off falls after this start.
        startOpenFormCreate();
        onClick(day);
      }}
    >
      <span className={styles.weekday}>{format(toClockDate(day), 'eeeeee')}</span>
      <span className={styles.number}>{readDay(day).date}</span>
    </button>
  );
});
