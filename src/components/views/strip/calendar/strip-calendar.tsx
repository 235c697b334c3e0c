/*
 * Joins the header, the weeks and the footer, and turns what they ask for into changes of two
 * dates that the parent holds: the page's day and the date the strip shows. Paging, the keyboard,
 * the today button and the year select all move the shown date through setViewDate, while a click
 * on a day goes straight to onChange. The only state kept here is the day that has the keyboard's
 * focus.
 */
import { lightFormat } from 'date-fns';
import { type KeyboardEvent, useState } from 'react';
import { DATE_PICKER_IN_TOUCH_VIEWS_SWITCH_ON_SWIPE } from '@/config/constants';
import { getToday } from '@/config/user-time';
import {
  type CalendarDate,
  getMonthOf,
  getWeekOf,
  isDayInside,
  stepToYear,
  toCalendarDate,
  toClockDate,
} from '@/foundation/dates';
import { getNextFocusedDay, normalizedKeyOf } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { useHapticEvents } from '@/ui/native';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './calendar.module.css';
import { CalendarDays } from './calendar-days';
import { CalendarFooter } from './calendar-footer';
import { type PageStep, turnPage } from './week-sets';

// In the app the native toolbar names the month.
const MonthHeader = lazyComponent(async () => (await import('./month-header')).MonthHeader);

export interface StripCalendarProps {
  /** The page's day. */
  value: CalendarDate;
  /** Lies in the shown month or week. */
  viewDate: CalendarDate;
  onlyCurrentWeek: boolean;
  hideHeader: boolean;
  hoverCurrentWeek: boolean;
  /**
   * While set, no dots are asked for and the footer leaves out the year select.
   */
  isHidden: boolean;
  loading: boolean;
  onChange: (day: CalendarDate) => void;
  onChangeViewDate: (day: CalendarDate) => void;
  onTodayClick: () => void;
  onNext: () => void;
  onPrev: () => void;
  onToggle: () => void;
}

/** A month or a week that can be paged through without moving the page under it. */
export function StripCalendar({
  value,
  viewDate,
  onlyCurrentWeek,
  hideHeader,
  hoverCurrentWeek,
  isHidden,
  loading,
  onChange,
  onChangeViewDate,
  onTodayClick,
  onNext,
  onPrev,
  onToggle,
  ...rest
}: StripCalendarProps) {
  const { actions, sendHapticEvent } = useHapticEvents();
  const [focusedDay, setFocusedDay] = useState<CalendarDate>();

  const setViewDate = (date: CalendarDate) => {
    // With this setting a turn of the strip also chooses the day it lands on; without it the page
    // stays where it is.
    if (DATE_PICKER_IN_TOUCH_VIEWS_SWITCH_ON_SWIPE) onChange(date);
    onChangeViewDate(date);
  };
  const page = (step: PageStep) => {
    sendHapticEvent(actions.changeWeek);
    // The parent hears of the direction before the date changes. The date itself comes from
    // turnPage, which steps by a week or a month depending on onlyCurrentWeek.
    (step > 0 ? onNext : onPrev)();
    setViewDate(turnPage(viewDate, step, onlyCurrentWeek));
  };
  const moveFocus = (event: KeyboardEvent) => {
    // The first key starts from the chosen day, later ones from wherever the focus has got to.
    const moved = getNextFocusedDay(toClockDate(focusedDay ?? value), normalizedKeyOf(event));
    // A key that leads to no day keeps its default action, because preventDefault comes only after
    // this check.
    if (!moved) return;
    const next = toCalendarDate(moved);
    event.preventDefault();
    // Of a collapsed strip only one week can be seen.
    const shown = onlyCurrentWeek ? getWeekOf(viewDate) : getMonthOf(viewDate);
    // Only the shown weeks are given the focused day, so the strip must turn to it or no cell
    // would take the focus. A step from 30 April to 1 May turns an unfolded strip to May; a
    // collapsed one turns only if the new day is in another week.
    if (!isDayInside(shown, next)) setViewDate(next);
    setFocusedDay(next);
  };
  const showToday = () => {
    // Today is read at the click and not at render, so a strip left open past midnight still goes
    // to the right day.
    setViewDate(getToday());
    onTodayClick();
  };

  // The remaining props, such as data attributes, come first, so they cannot replace the class
  // name or the test attributes.
  return (
    <div
      {...rest}
      className={styles.calendar}
      {...getTestIdProps(`calendar-month-${lightFormat(toClockDate(viewDate), 'MM-yyyy')}`)}
    >
      {!hideHeader && (
        <div className={styles.header}>
          <MonthHeader viewDate={viewDate} onChange={setViewDate} onPage={page} />
        </div>
      )}
      <CalendarDays
        viewDate={viewDate}
        value={value}
        focusedDay={focusedDay}
        onlyCurrentWeek={onlyCurrentWeek}
        hoverCurrentWeek={hoverCurrentWeek}
        areDotsNeeded={!loading && !isHidden}
        onDayChange={onChange}
        onPage={page}
        onKeyDown={moveFocus}
        onFocusLeave={() => setFocusedDay(undefined)}
      />
      <CalendarFooter
        viewDate={viewDate}
        collapsed={onlyCurrentWeek}
        hidden={isHidden}
        onToggle={onToggle}
        onTodayClick={showToday}
        onYearChange={(year) => setViewDate(stepToYear(viewDate, year))}
      />
    </div>
  );
}
