/*
 * Draws one month as a grid of day buttons and reports the chosen day, while the value itself
 * stays with the parent. Its own state is the date in view and, once an arrow was pressed, the
 * focused day. An arrow key sets both, the next render marks the matching cell with
 * `data-focused`, and an effect in `useFocusedDay` then finds and focuses it.
 */
import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { useConfigProvider } from '../platform/kit-config';
import { normalizedKeyOf } from '../tappable/normalized-key';
import { Tappable } from '../tappable/tappable';
import { Footnote } from '../typography/typography';
import {
  addMonths,
  getMonthWeeks,
  getNextFocusedDay,
  getWeekdayNames,
  isDayBefore,
  isSameDay,
  isSameMonth,
  type Weekday,
  withTimeOf,
} from './calendar-dates';
import { dispatchCalendarFocus } from './calendar-focus-event';
import { CalendarHeader, type CalendarHeaderProps } from './calendar-header';
import { useTodayDate } from './use-today-date';
import './calendar.css';

export interface CalendarProps
  extends Omit<KitElementProps, 'value' | 'onChange'>,
    Pick<
      CalendarHeaderProps,
      'prevMonthIcon' | 'nextMonthIcon' | 'prevMonthProps' | 'nextMonthProps' | 'disablePickers'
    > {
  value?: Date | null;
  /**
   * Gets the tapped day with the time of `value`, or midnight when there is no value.
   */
  onChange?: (date: Date) => void;
  /**
   * Compared by day, so the day of the minimum can itself be chosen, whatever its time.
   */
  minDate?: Date | null;
  weekStartsOn?: Weekday;
  /**
   * When false, the days of other months become empty spans, which still take up their places in
   * the week.
   */
  showNeighboringMonth?: boolean;
  /** Attributes of the day cells, such as test ids. */
  dayProps?: Record<string, unknown>;
  headerContent?: ReactNode;
}

/** One month to choose a day from. */
export function Calendar({
  value,
  onChange,
  minDate,
  weekStartsOn = 1,
  showNeighboringMonth = true,
  dayProps,
  prevMonthIcon,
  nextMonthIcon,
  prevMonthProps,
  nextMonthProps,
  disablePickers,
  ...rest
}: CalendarProps) {
  const { locale } = useConfigProvider();
  const today = useTodayDate();
  const [viewDate, setViewDate] = useState(value ?? today);
  const [knownValue, setKnownValue] = useState(value);
  // Setting state during the render turns the page before the old month is shown. `knownValue` has
  // to be stored in the same step, or the condition would hold again and loop. Times are compared
  // because a parent may build an equal Date on each render. A cleared value leaves the page where
  // it is.
  if (value?.getTime() !== knownValue?.getTime()) {
    setKnownValue(value);
    if (value) setViewDate(value);
  }
  const { focusedDay, setFocusedDay, days, forget } = useFocusedDay();
  const isTooEarly = (day: Date) => Boolean(minDate && isDayBefore(day, minDate));
  // One day of the month can be reached by Tab, the others from there by the arrows.
  const wantedDay = [focusedDay, value, today].find((day) => day && isSameMonth(day, viewDate)) ?? viewDate;
  // A disabled cell can't take the focus, so an entry day that is too early gives way to the
  // minimum: with value 18 March and minimum 29 March, Tab reaches the 29th.
  const entryDay = minDate && isTooEarly(wantedDay) ? minDate : wantedDay;
  const onKeyDown = (event: KeyboardEvent) => {
    // Steps from the entry day, not from `focusedDay`, which is still undefined when the first
    // arrow follows Tab.
    const next = getNextFocusedDay(entryDay, normalizedKeyOf(event));
    if (!next) return;
    // Stands before the check of the minimum, so that a refused step doesn't scroll the page
    // either.
    event.preventDefault();
    if (isTooEarly(next)) return;
    // A step out of the month turns the page.
    setViewDate(next);
    // Set together with the view, so the cell of a new month is already drawn when the effect
    // looks for it.
    setFocusedDay(next);
  };
  // One formatter serves the labels of all the cells in a render; `format` is bound to it and can
  // be taken off.
  const formatFullDate = new Intl.DateTimeFormat(locale, { dateStyle: 'full' }).format;

  return (
    <KitElement {...rest} baseClassName="kestoCalendar">
      <CalendarHeader
        viewDate={viewDate}
        onChange={setViewDate}
        onPrevMonth={() => setViewDate(addMonths(viewDate, -1))}
        onNextMonth={() => setViewDate(addMonths(viewDate, 1))}
        prevMonthIcon={prevMonthIcon}
        nextMonthIcon={nextMonthIcon}
        prevMonthProps={prevMonthProps}
        nextMonthProps={nextMonthProps}
        disablePickers={disablePickers}
      />
      <div aria-hidden="true" className="kestoCalendar__week">
        {getWeekdayNames(locale, weekStartsOn).map((name) => (
          <Footnote key={name} className="kestoCalendar__weekday">
            {name}
          </Footnote>
        ))}
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the arrows move between the buttons inside. */}
      <div ref={days} onKeyDown={onKeyDown} onBlur={forget}>
        {getMonthWeeks(viewDate, weekStartsOn).map((week) => (
          <div key={week[0]?.getTime()} className="kestoCalendar__week">
            {week.map((day) => {
              const isInMonth = isSameMonth(day, viewDate);
              if (!isInMonth && !showNeighboringMonth) {
                return <span key={day.getTime()} className="kestoCalendar__day" />;
              }
              const isChosen = Boolean(value && isSameDay(day, value));
              // `dayProps` can add attributes but not replace those after it, on which the choice,
              // Tab and the focus effect depend.
              return (
                <Tappable
                  key={day.getTime()}
                  Component="button"
                  {...dayProps}
                  disabled={isTooEarly(day)}
                  tabIndex={isSameDay(day, entryDay) ? 0 : -1}
                  aria-label={formatFullDate(day)}
                  aria-pressed={isChosen}
                  aria-current={isSameDay(day, today) ? 'date' : undefined}
                  data-focused={focusedDay && isSameDay(day, focusedDay) ? true : undefined}
                  onClick={() => onChange?.(withTimeOf(day, value))}
                  className={classNames(
                    'kestoCalendar__day',
                    !isInMonth && 'kestoCalendar__day--secondary',
                    isSameDay(day, today) && 'kestoCalendar__day--today',
                    isChosen && 'kestoCalendar__day--active',
                  )}
                >
                  {day.getDate()}
                </Tappable>
              );
            })}
          </div>
        ))}
      </div>
    </KitElement>
  );
}

/** Keeps the focus on the day that the arrows stand on, until it leaves the days. */
function useFocusedDay() {
  // Set by the arrows alone; a day focused by Tab or a click leaves it as it is.
  const [focusedDay, setFocusedDay] = useState<Date>();
  const days = useRef<HTMLDivElement>(null);

  useEffect(() => {
    const cell = focusedDay && days.current?.querySelector<HTMLElement>('[data-focused]');
    if (!cell) return;
    // Dispatch is synchronous, so listeners have run before the focus moves.
    dispatchCalendarFocus(cell);
    cell.focus();
  }, [focusedDay]);

  const forget = (event: { relatedTarget: EventTarget | null }) => {
    // In React a blur bubbles, so a move from one day to another arrives here too. `relatedTarget`
    // is what takes the focus, or null when nothing on the page does; the day is forgotten unless
    // that lies within the days.
    if (!(event.relatedTarget instanceof Node && days.current?.contains(event.relatedTarget))) {
      setFocusedDay(undefined);
    }
  };
  return { focusedDay, setFocusedDay, days, forget };
}
