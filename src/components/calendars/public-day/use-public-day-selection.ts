/*
 * Keeps the selected day in the URL, so reloading or sharing the address keeps it; an absent or
 * unreadable value means today.
 */
import { useSearchParams } from 'react-router';
import { getToday } from '@/config/user-time';
import { type CalendarDate, parseDay, stepDays } from '@/foundation/dates';

const DAY_PARAM = 'selectedDate';

export function usePublicDaySelection() {
  const [searchParams, setSearchParams] = useSearchParams();
  const selectedDate = parseDay(searchParams.get(DAY_PARAM)) ?? getToday();
  // The object form replaces the whole query string, not just this parameter.
  const navigateToDate = (day: CalendarDate) => setSearchParams({ [DAY_PARAM]: String(day) });

  return {
    selectedDate,
    navigateToDate,
    navigateToPrevDay: () => navigateToDate(stepDays(selectedDate, -1)),
    navigateToNextDay: () => navigateToDate(stepDays(selectedDate, 1)),
  };
}
