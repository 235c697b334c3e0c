import { addDays, isValid, parseISO, startOfDay } from 'date-fns';
import { useMemo } from 'react';
import { useSearchParams } from 'react-router';
import { toUserTimezone } from '@/config/user-time';
import { toIsoDate } from '@/foundation/dates';

const DAY_PARAM = 'selectedDate';

export function usePublicDaySelection() {
  const [searchParams, setSearchParams] = useSearchParams();
  const named = searchParams.get(DAY_PARAM) ?? '';

  const selectedDate = useMemo(() => {
    const day = parseISO(named);
    return startOfDay(isValid(day) ? day : toUserTimezone());
  }, [named]);

  const navigateToDate = (date: Date) => setSearchParams({ [DAY_PARAM]: toIsoDate(date) });

  return {
    selectedDate,
    navigateToDate,
    navigateToPrevDay: () => navigateToDate(addDays(selectedDate, -1)),
    navigateToNextDay: () => navigateToDate(addDays(selectedDate, 1)),
  };
}
