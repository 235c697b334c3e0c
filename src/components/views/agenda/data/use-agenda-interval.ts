import { addDays, set, startOfDay } from 'date-fns';
import { useMemo } from 'react';
import type { Interval } from '@/foundation/dates';

/** So many whole days from the date on, to the last second of the last one. */
export function useAgendaInterval(date: Date, days = 7): Interval {
  const start = startOfDay(date).getTime();
  return useMemo(
    () => ({
      from: new Date(start),
      to: set(addDays(start, days - 1), { hours: 23, minutes: 59, seconds: 59 }),
    }),
    [start, days],
  );
}
