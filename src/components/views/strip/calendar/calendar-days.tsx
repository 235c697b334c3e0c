/*
 * Draws the previous, the shown and the next set of weeks side by side on one track. The shown set
 * follows viewDate at once, while its neighbours and the dots follow a deferred copy, so that a
 * turned page is drawn before what lies around it. Swipes end in onPage, and keys go up to the
 * parent, which answers with a new focusedDay.
 */
import { type FocusEvent, type KeyboardEvent, useDeferredValue, useMemo, useRef } from 'react';
import { type CalendarDate, getMonthOf } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { classNames, type StyleWithVariables } from '@/kit';
import { useToday } from '@/ui/view-state';
import { useDayCalendarDots } from '../dots/use-day-calendar-dots';
import { messages } from '../messages';
import styles from './calendar-days.module.css';
import { CalendarDaysWeeksHeader } from './calendar-days-weeks-header';
import { CalendarWeeks } from './calendar-weeks';
import { useSettledValue } from './use-settled-value';
import { useSlidingWeeks } from './use-sliding-weeks';
import { getMonthSet, getNeighbourSet, getShownRange, getWeekIndex, type PageStep } from './week-sets';

interface CalendarDaysProps {
  viewDate: CalendarDate;
  value: CalendarDate;
  /**
   * Absent while no day has the keyboard's focus.
   */
  focusedDay?: CalendarDate;
  onlyCurrentWeek: boolean;
  hoverCurrentWeek: boolean;
  areDotsNeeded: boolean;
  onDayChange: (day: CalendarDate) => void;
  onPage: (step: PageStep) => void;
  onKeyDown: (event: KeyboardEvent) => void;
  onFocusLeave: () => void;
}

export function CalendarDays({
  viewDate,
  value,
  focusedDay,
  onlyCurrentWeek,
  hoverCurrentWeek,
  areDotsNeeded,
  onDayChange,
  onPage,
  onKeyDown,
  onFocusLeave,
}: CalendarDaysProps) {
  const days = useRef<HTMLFieldSetElement>(null);
  const today = useToday();
  // What lies out of sight, and the dots, must not hold up the first frame.
  const isFirstFrame = useDeferredValue(false, true);
  const laterDate = useDeferredValue(viewDate);
  // Lags behind by the length of the animation, so the neighbours and the range of the dots are
  // not worked out anew while the strip folds or unfolds.
  const isLaterWeek = useSettledValue(onlyCurrentWeek);
  const dots = useDayCalendarDots({ ...getShownRange(laterDate, isLaterWeek), skip: !areDotsNeeded });
  const { track, onTouchStart } = useSlidingWeeks(viewDate, onlyCurrentWeek, onPage);
  const chooseDay = useLatestCallback((day: CalendarDate) => {
    onDayChange(day);
    // The clicked button may vanish when the weeks change; the fieldset stays, so the arrow keys
    // go on working from there.
    days.current?.focus({ preventScroll: true });
  });
  const handleBlur = ({ currentTarget, relatedTarget }: FocusEvent) => {
    // Blur bubbles in React, so this also runs when the focus passes from one day to another, and
    // that must not count as leaving. If the focus goes nowhere, relatedTarget is null, which does
    // count.
    if (!currentTarget.contains(relatedTarget)) onFocusLeave();
  };

  // Any two days of one month give the same start, so stepping from the 3rd to the 10th keeps the
  // same set and the memoised weeks are spared.
  const monthStart = getMonthOf(viewDate).from;
  const current = useMemo(() => getMonthSet(monthStart), [monthStart]);
  const [previous, next] = useMemo(
    () => [getNeighbourSet(laterDate, -1, isLaterWeek), getNeighbourSet(laterDate, 1, isLaterWeek)] as const,
    [laterDate, isLaterWeek],
  );
  // The row that holds viewDate. The style sheet gets it as a variable, and the collapsed strip
  // uses it to tell which row is shown.
  const weekIndex = getWeekIndex(viewDate);
  const style: StyleWithVariables = { '--current-week-index': weekIndex };
  const common = { value, today, dots, hoverCurrentWeek, onDayChange: chooseDay };

  // The neighbours get no shownWeek, so in the first frame all their rows are empty. In a
  // collapsed strip another month also starts with its shown week alone, until laterDate has
  // caught up with it.
  return (
    <div onTouchStart={onTouchStart}>
      <fieldset
        ref={days}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: one stop for all days; the arrows move between them.
        tabIndex={0}
        aria-label={formatMessage(messages.changeDay)}
        className={classNames(styles.days, onlyCurrentWeek && styles.collapsed)}
        style={style}
        onKeyDown={onKeyDown}
        onBlur={handleBlur}
      >
        <CalendarDaysWeeksHeader />
        <div className={styles.window}>
          <div ref={track} className={styles.track}>
            <CalendarWeeks {...common} set={previous} isShownWeekOnly={isFirstFrame} />
            <CalendarWeeks
              {...common}
              set={current}
              isCurrent
              shownWeek={onlyCurrentWeek ? weekIndex : undefined}
              isShownWeekOnly={onlyCurrentWeek && (isFirstFrame || getMonthOf(laterDate).from !== monthStart)}
              focusedDay={focusedDay}
            />
            <CalendarWeeks {...common} set={next} isShownWeekOnly={isFirstFrame} />
          </div>
        </div>
      </fieldset>
    </div>
  );
}
