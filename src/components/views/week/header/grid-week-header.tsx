import { format } from 'date-fns';
import { memo } from 'react';
import { formatDayMonth, getWeekdayName } from '@/config/date-texts';
import { toIsoDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { startOpenFormCreate } from '@/telemetry/keeper';
import { messages } from '../messages';
import type { WeekDay } from '../week-days';
import styles from './header.module.css';

interface GridWeekHeaderProps {
  days: readonly WeekDay[];
  onDayClick: (day: Date) => void;
}

export const GridWeekHeader = memo(function GridWeekHeader({ days, onDayClick }: GridWeekHeaderProps) {
  return (
    <div className={styles.captions} data-role="header">
      {days.map(({ day, ...facts }) => (
        <GridWeekHeaderDay key={day.getTime()} dayTime={day.getTime()} {...facts} onClick={onDayClick} />
      ))}
    </div>
  );
});

interface GridWeekHeaderDayProps extends Omit<WeekDay, 'day'> {
  /** Not the date: re-centring the strip makes new ones of the same days. */
  dayTime: number;
  onClick: (day: Date) => void;
}

const GridWeekHeaderDay = memo(function GridWeekHeaderDay(props: GridWeekHeaderDayProps) {
  const { isPast, isCurrent, isSelected, onClick } = props;
  const day = new Date(props.dayTime);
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
      data-day={toIsoDate(day)}
      data-role="week-caption-day"
      onClick={() => {
        startOpenFormCreate();
        onClick(day);
      }}
    >
      <span className={styles.weekday}>{format(day, 'eeeeee')}</span>
      <span className={styles.number}>{day.getDate()}</span>
    </button>
  );
});
