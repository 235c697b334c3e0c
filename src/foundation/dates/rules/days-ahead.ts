import { MS_IN_DAY, MS_IN_MINUTE } from '../time-units';
import { getTimezoneOffset } from '../timezone';

/** By how many days the clocks of a zone are ahead of those of another at that moment. */
export function countDaysAhead(moment: Date, timezone: string, other: string): number {
  const getDay = (zone: string) =>
    Math.floor((moment.getTime() + getTimezoneOffset(zone, moment) * MS_IN_MINUTE) / MS_IN_DAY);
  return getDay(timezone) - getDay(other);
}
