/*
 * Writes the heading of a list entry, which is either one day or a run of days. Whether `toDate`
 * is set decides it: a run shows its range alone, one day shows its date and then a weekday or
 * relative name.
 */
import type { AgendaDayEntry } from '@/client/agenda-rows';
import { EVENT_LIST_TEST_IDS } from '@/components/form-model';
import { formatDateRangeText, formatDayMonth, getDayOfWeekOrRelative } from '@/config/date-texts';
import type { CalendarDate } from '@/foundation/dates';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './agenda.module.css';

interface AgendaDayHeadingProps extends Pick<AgendaDayEntry, 'date' | 'toDate'> {
  today: CalendarDate;
  isSelected: boolean;
}

export function AgendaDayHeading({ date, toDate, today, isSelected }: AgendaDayHeadingProps) {
  // The id goes by the first date, so a run that merely contains today does not get it.
  // `isSelected || undefined` leaves `aria-current` out instead of writing false.
  return (
    <>
      <span
        id={date === today ? 'agenda-today' : undefined}
        className={classNames(!toDate && styles.oneDay, isSelected && styles.selectedDate)}
        aria-current={isSelected || undefined}
        {...getTestIdProps(EVENT_LIST_TEST_IDS.agendaHeaderDate(date, toDate))}
      >
        {toDate ? formatDateRangeText(date, toDate) : formatDayMonth(date)}
      </span>
      {!toDate && (
        <span className={styles.weekday} {...getTestIdProps(EVENT_LIST_TEST_IDS.agendaHeaderWeekDay(date))}>
          {` ${getDayOfWeekOrRelative(date)}`}
        </span>
      )}
    </>
  );
}
