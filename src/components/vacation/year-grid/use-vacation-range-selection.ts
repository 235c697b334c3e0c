import { useMemo } from 'react';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { parseVacationDates, vacationDatesSelector, vacationStore } from '../state/vacation-store';
import type { YearDay, YearMonth } from '../year-model/year-months';
import { applyTap, getRangeFlags } from './vacation-range';

function onDayChange({ date }: YearDay): void {
  const { start, end } = applyTap(parseVacationDates(vacationStore.get()), date);
  getVexor().send('click_date_calculate_pay', { dwh: { from: start, to: end } });
  vacationStore.set(() => ({ vacationStart: start.toISOString(), vacationEnd: end?.toISOString() }));
}

/** The flags are by the time of the day's date. */
export function useVacationRangeSelection({ days }: YearMonth, isEnabled: boolean) {
  const { vacationStart, vacationEnd } = useGlobalStateSelector(vacationDatesSelector);
  const rangeFlags = useMemo(() => {
    if (!isEnabled) return undefined;
    const range = parseVacationDates({ vacationStart, vacationEnd });
    return new Map(days.map(({ date }) => [date.getTime(), getRangeFlags(date, range)]));
  }, [days, vacationStart, vacationEnd, isEnabled]);

  return { rangeFlags, onDayChange };
}
