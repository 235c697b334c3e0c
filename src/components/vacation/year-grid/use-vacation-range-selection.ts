/*
 * Ties the days of one month to the vacation dates in the shared store. A tap is turned into new
 * dates and stored, the selector hands them back, and the flags of the month follow from them.
 */
import { useMemo } from 'react';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { vacationDatesSelector, vacationStore } from '../state/vacation-store';
import type { YearDay, YearMonth } from '../year-model/year-months';
import { applyTap, getRangeFlags } from './vacation-range';

function onDayChange({ date }: YearDay): void {
  const dates = applyTap(vacationStore.get(), date);
  // After a tap that begins a range, `to` is undefined.
  getVexor().send('click_date_calculate_pay', { dwh: { from: dates.vacationStart, to: dates.vacationEnd } });
  vacationStore.set(() => dates);
}

export function useVacationRangeSelection({ days }: YearMonth, isEnabled: boolean) {
  const dates = useGlobalStateSelector(vacationDatesSelector);
  // The keys are the day values themselves. While disabled there is no map at all, not an empty
  // one.
  const rangeFlags = useMemo(
    () => (isEnabled ? new Map(days.map(({ date }) => [date, getRangeFlags(date, dates)])) : undefined),
    [days, dates, isEnabled],
  );
  return { rangeFlags, onDayChange };
}
