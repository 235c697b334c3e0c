import { isSameMonth, isSameWeek, lightFormat } from 'date-fns';
import { type KeyboardEvent, useEffect, useState } from 'react';
import { useHapticEvents } from '@/client/native';
import { getTestIdProps } from '@/client/test-attributes';
import { DATE_PICKER_IN_TOUCH_VIEWS_SWITCH_ON_SWIPE } from '@/config/constants';
import { toUserTimezone } from '@/config/user-time';
import { FROM_MONDAY, withYear } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { getNextFocusedDay, normalizedKeyOf, withTimeOf } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import styles from './calendar.module.css';
import { CalendarDays } from './calendar-days';
import { CalendarFooter } from './calendar-footer';
import { type PageStep, turnPage } from './week-sets';

// In the app the native toolbar names the month.
const MonthHeader = lazyComponent(async () => (await import('./month-header')).MonthHeader);

export interface StripCalendarProps {
  /** The page's day. */
  value: Date;
  /** Shown in place of the date that the user has paged to. */
  viewDate?: Date;
  onlyCurrentWeek: boolean;
  hideHeader: boolean;
  hoverCurrentWeek: boolean;
  isHidden: boolean;
  loading: boolean;
  onChange: (date: Date) => void;
  onChangeViewDate: (date: Date) => void;
  onTodayClick: () => void;
  onNext: () => void;
  onPrev: () => void;
  onToggle: () => void;
}

/** A month or a week that can be paged through without moving the page under it. */
export function StripCalendar({
  value,
  viewDate: givenViewDate,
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
  const [focusedDay, setFocusedDay] = useState<Date>();
  const [paged, setPaged] = useState({ date: value, from: value });
  // Another day of the page brings the strip along in the same frame.
  if (paged.from !== value) setPaged({ date: value, from: value });
  const viewDate = givenViewDate ?? paged.date;

  const reportViewDate = useLatestCallback(onChangeViewDate);
  useEffect(() => reportViewDate(value), [value, reportViewDate]);

  const setViewDate = (date: Date) => {
    if (DATE_PICKER_IN_TOUCH_VIEWS_SWITCH_ON_SWIPE) onChange(date);
    onChangeViewDate(date);
    setPaged({ date, from: value });
  };
  const page = (step: PageStep) => {
    sendHapticEvent(actions.changeWeek);
    (step > 0 ? onNext : onPrev)();
    setViewDate(turnPage(viewDate, step, onlyCurrentWeek));
  };
  const moveFocus = (event: KeyboardEvent) => {
    const next = getNextFocusedDay(focusedDay ?? value, normalizedKeyOf(event));
    if (!next) return;
    event.preventDefault();
    // Of a collapsed strip only one week can be seen.
    const isShown = onlyCurrentWeek ? isSameWeek(next, viewDate, FROM_MONDAY) : isSameMonth(next, viewDate);
    if (!isShown) setViewDate(next);
    setFocusedDay(next);
  };
  const showToday = () => {
    setViewDate(toUserTimezone());
    onTodayClick();
  };

  return (
    <div
      {...rest}
      className={styles.calendar}
      {...getTestIdProps(`calendar-month-${lightFormat(viewDate, 'MM-yyyy')}`)}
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
        onDayChange={(day) => onChange(withTimeOf(day, value))}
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
        onYearChange={(year) => setViewDate(withYear(viewDate, year))}
      />
    </div>
  );
}
