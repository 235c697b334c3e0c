import { useDeferredValue, useEffect, useLayoutEffect, useRef } from 'react';
import {
  CustomScrollbar,
  type CustomScrollbarHandle,
  SCROLLBAR_AUTO_HIDE_DELAY,
} from '@/components/controls';
import { type CalendarDate, readDay } from '@/foundation/dates';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { classNames, followVerticalSwipe } from '@/kit';
import { endViewReady, endViewRoute } from '@/telemetry/keeper';
import { getVexor } from '@/telemetry/radar';
import { useAnimationFrameBatch, useScrollPlace } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { useToday } from '@/ui/view-state';
import { vacationStateSelector } from '../state/vacation-store';
import { useYearMonths } from '../year-model/use-year-months';
import type { YearDay } from '../year-model/year-months';
import { fitCosts } from './fit-costs';
import { GridMonthCell } from './grid-month-cell';
import styles from './grid-year.module.css';
import { useSteadySight } from './use-steady-sight';

/** The most that a phone shows at once. */
const MONTHS_IN_SIGHT = 3;

export const SwipeDirection = { DOWN: 'down', UP: 'up' } as const;
export type SwipeDirection = (typeof SwipeDirection)[keyof typeof SwipeDirection];

interface GridYearProps {
  year: number;
  selectedDate: CalendarDate;
  /** From 1. The year opens there, unless somebody comes back to where they were. */
  openingMonth?: number;
  setSelectedDate?: (day: CalendarDate) => void;
  /** Leaves room for a button that floats over the end of the year. */
  bottomOffset?: boolean;
  handleSwipe?: (direction: SwipeDirection) => void;
}

/** Twelve months. A tap opens a day or, while the calculation is open, picks an end of the vacation. */
export function GridYear({
  year,
  selectedDate,
  openingMonth = 1,
  setSelectedDate,
  bottomOffset,
  handleSwipe,
}: GridYearProps) {
  const months = useYearMonths(year);
  const today = useToday();
  const {
    isVacationCalculationOpen: isRangeMode,
    salary,
    vacationStart,
    vacationEnd,
  } = useGlobalStateSelector(vacationStateSelector);
  const startMonth = readDay(vacationStart).month - 1;
  const hasOpenRange = isRangeMode && !vacationEnd;

  const scrollbarRef = useRef<CustomScrollbarHandle>(null);
  const place = useScrollPlace();
  const firstMonth = isRangeMode ? startMonth : openingMonth - 1;
  // The first frame has the days of the months in sight only; the others keep their room and follow.
  const isComplete = useDeferredValue(true, false);
  const firstInSight = Math.min(firstMonth, months.length - MONTHS_IN_SIGHT);
  const isInSight = (month: number) => month >= firstInSight && month < firstInSight + MONTHS_IN_SIGHT;

  // biome-ignore lint/correctness/useExhaustiveDependencies: neither picking a start nor midnight may pull the grid from under the finger.
  useLayoutEffect(() => {
    const scroller = scrollbarRef.current?.scrollerElement;
    const month = scroller?.querySelector<HTMLElement>(`[data-month="${firstMonth}"]`);
    const keptTop = isRangeMode ? undefined : place.get();
    scroller?.scrollTo({ left: 0, top: keptTop ?? month?.offsetTop });
    // On a small phone the end of a month may lie under the button.
    if (keptTop === undefined) month?.querySelector('[aria-current]')?.scrollIntoView({ block: 'nearest' });
    if (scroller && !isRangeMode) return () => place.keep(scroller);
  }, [isRangeMode]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another salary has other costs.
  useLayoutEffect(() => {
    const month = scrollbarRef.current?.scrollerElement?.querySelector(`[data-month="${firstMonth}"]`);
    if (isRangeMode && month) fitCosts(month);
  }, [isRangeMode, salary]);

  const look = useSteadySight(scrollbarRef);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a tap may mark another day without a scroll.
  useEffect(look, [look, isComplete, vacationStart, vacationEnd]);

  useAnimationFrameBatch(() => {
    endViewReady('year');
    endViewRoute('year');
  });

  const openDay = useLatestCallback(({ date }: YearDay) => {
    setSelectedDate?.(date);
    getVexor().send('click_day_cell_year');
  });

  return (
    <CustomScrollbar
      ref={scrollbarRef}
      className={styles.scrollbar}
      noScrollX
      autoHideDelay={SCROLLBAR_AUTO_HIDE_DELAY}
      onScrollStop={look}
    >
      <div
        onTouchStart={(event) => followVerticalSwipe(event, (direction) => handleSwipe?.(direction))}
        className={classNames(
          styles.year,
          bottomOffset && styles.bottomOffset,
          isRangeMode && styles.withCosts,
          hasOpenRange && styles.picking,
        )}
        {...getTestIdProps('grid-year')}
      >
        {months.map((month) => (
          <GridMonthCell
            key={month.monthNumber}
            month={month}
            year={year}
            hasDays={isComplete || isInSight(month.monthNumber)}
            isRangeMode={isRangeMode}
            salary={salary}
            hasOpenRange={hasOpenRange && month.monthNumber === startMonth}
            selectedDate={selectedDate}
            today={today}
            onDayClick={openDay}
          />
        ))}
      </div>
    </CustomScrollbar>
  );
}
