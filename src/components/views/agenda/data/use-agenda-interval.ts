import { useMemo } from 'react';
import { type CalendarDate, type DayInterval, stepDays } from '@/foundation/dates';

/** So many days from the date on. */
export function useAgendaInterval(date: CalendarDate, days = 7): DayInterval {
  return useMemo(() => ({ from: date, to: stepDays(date, days - 1) }), [date, days]);
}
