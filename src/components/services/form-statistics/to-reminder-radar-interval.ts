import { SECONDS_IN_DAY, SECONDS_IN_HOUR, SECONDS_IN_MINUTE, SECONDS_IN_WEEK } from '@/foundation/dates';

/** The arguments of `changeReminderInterval`: the largest unit that the interval is a whole number of. */
export function toReminderRadarInterval(seconds: number): [amount: number, unit: string] {
  if (seconds === 0 || seconds % SECONDS_IN_HOUR) return [Math.trunc(seconds / SECONDS_IN_MINUTE), 'MINS'];
  if (seconds % SECONDS_IN_DAY) return [seconds / SECONDS_IN_HOUR, 'HOURS'];
  if (seconds % SECONDS_IN_WEEK) return [seconds / SECONDS_IN_DAY, 'DAYS'];
  return [seconds / SECONDS_IN_WEEK, 'WEEKS'];
}
