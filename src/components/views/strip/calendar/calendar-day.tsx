/*
 * Draws one day of the strip: its number, its state as classes and, when it has calendars, the
 * dots below. It is memoised, so a day is drawn again only when one of its props changes, and
 * onChange and eventCalendars have to keep their identity for that to help.
 */
import { format } from 'date-fns';
import { memo } from 'react';
import { type CalendarDate, readDay, toClockDate } from '@/foundation/dates';
import { classNames, dispatchCalendarFocus } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import type { DotCalendar } from '../dots/build-day-calendars';
import { CalendarEventsPoints } from '../dots/calendar-events-points';
import styles from './calendar-day.module.css';

interface CalendarDayProps {
  day: CalendarDate;
  today: boolean;
  active: boolean;
  focused: boolean;
  /**
   * Compared with the month of the set that the day is drawn in, so a day at the edge of two
   * months can be true in one set and false in the next.
   */
  sameMonth: boolean;
  secondary: boolean;
  /** Days that wait out of sight have no name, or each date would be found twice. */
  isNamed: boolean;
  eventCalendars?: readonly DotCalendar[];
  onChange: (day: CalendarDate) => void;
}

/**
 * React calls this when the cell becomes the focused one, and with null when it stops being so. It
 * stands outside the component to stay the same function: an inline one would be called on every
 * render and take the focus again.
 */
function takeFocus(cell: HTMLElement | null): void {
  if (!cell) return;
  dispatchCalendarFocus(cell);
  cell.focus({ preventScroll: true });
}

/** A plain button: the strip draws more than a hundred of them as it opens. */
export const CalendarDay = memo(function CalendarDay({
  day,
  today,
  active,
  focused,
  sameMonth,
  secondary,
  isNamed,
  eventCalendars,
  onChange,
}: CalendarDayProps) {
  return (
    <button
      type="button"
      ref={focused ? takeFocus : undefined}
      tabIndex={-1}
      className={classNames(
        styles.day,
        (secondary || !sameMonth) && styles.secondary,
        !sameMonth && styles.otherMonth,
        today && styles.today,
        active && styles.active,
      )}
      aria-pressed={active}
      aria-current={today ? 'date' : undefined}
      onClick={() => onChange(day)}
      {...(isNamed && {
        'aria-label': format(toClockDate(day), 'EEEE, d MMMM yyyy'),
        ...getTestIdProps(`date-picker-day-${day}`),
      })}
    >
      {readDay(day).date}
      {eventCalendars && (
        <CalendarEventsPoints
          eventCalendars={eventCalendars}
          isToday={today}
          isActive={active}
          sameMonth={sameMonth}
        />
      )}
    </button>
  );
});
