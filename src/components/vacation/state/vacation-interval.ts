import {
  addDays,
  endOfDay,
  endOfYear,
  isSameYear,
  isValid,
  min,
  parseISO,
  startOfDay,
  startOfYear,
} from 'date-fns';
import { DEFAULT_VACATION_DAYS } from '@/components/services';
import { toUserTimezone } from '@/config/user-time';
import { getWebRouteDateParams, locationService, resolveRouteDate } from '@/navigation';

const ISO_DATE = /^\d{4}-\d\d-\d\d(T|$)/;

/** ISO texts. */
export interface VacationInterval {
  start: string;
  end: string;
}

/** A week, but never into the next year: pay is worked out on one year's calendar. */
export function getDefaultVacationInterval(date: Date): VacationInterval {
  const end = min([endOfDay(addDays(date, DEFAULT_VACATION_DAYS - 1)), endOfYear(date)]);
  return { start: startOfDay(date).toISOString(), end: end.toISOString() };
}

/** A date alone is a day of the local calendar. */
function readDate(text = ''): Date | undefined {
  const date = parseISO(text);
  return ISO_DATE.test(text) && isValid(date) ? date : undefined;
}

function getRouteStart(now: Date): Date | undefined {
  const { pathname } = locationService;
  const params = getWebRouteDateParams(pathname);
  const date = params && resolveRouteDate(pathname.includes('today'), params.year, params.month, params.day);
  if (!date) return undefined;
  return isSameYear(date, now) ? date : startOfYear(date);
}

export function getIntervalFromParams(
  params: Readonly<Record<string, string | undefined>>,
): VacationInterval {
  const now = toUserTimezone();
  const from = readDate(params.from) ?? getRouteStart(now) ?? now;
  const to = readDate(params.to);
  const interval = getDefaultVacationInterval(from);
  const isUsable = to && to >= startOfDay(from) && isSameYear(to, from);
  return isUsable ? { ...interval, end: endOfDay(to).toISOString() } : interval;
}
