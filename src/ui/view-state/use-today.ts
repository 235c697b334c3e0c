import { getNextMidnight, getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { useClock } from './use-clock';

const getRestOfDay = () => getNextMidnight().getTime() - Date.now();

/** Today in the user's zone. A live one moves on at the user's midnight, which need not be the device's. */
export function useToday(isLive = true): CalendarDate {
  return useClock(getToday, isLive ? getRestOfDay : undefined);
}
