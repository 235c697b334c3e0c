import { MS_IN_DAY, startOfUtcDay } from '@/foundation/dates';

/** Surveys count in UTC days, so that all devices of a user agree on them. */
export function getDayStart(now: number): number {
  return startOfUtcDay(now);
}

export function isDateOlderThan(time: number, days: number, now: number): boolean {
  return getDayStart(now) - days * MS_IN_DAY >= time;
}
