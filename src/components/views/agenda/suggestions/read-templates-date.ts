import { getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { readRouteDay } from '@/navigation';

/** The day that an address names; today when it names none. */
export function readTemplatesDate(text: string | undefined): CalendarDate {
  return readRouteDay(text) ?? getToday();
}
