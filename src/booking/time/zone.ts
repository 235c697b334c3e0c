import { millisecondsInHour, millisecondsInMinute } from 'date-fns/constants';

const clocks = new Map<string | undefined, Intl.DateTimeFormat>();

/** The device's clock without a name, that of Greenwich for a name that no zone has. */
function getClock(timezone: string | undefined): Intl.DateTimeFormat {
  const known = clocks.get(timezone);
  if (known) return known;
  const n = 'numeric';
  const fields = {
    year: n,
    month: n,
    day: n,
    hour: n,
    minute: n,
    hourCycle: 'h23',
    timeZoneName: 'short',
  } as const;
  let clock: Intl.DateTimeFormat;
  try {
    clock = new Intl.DateTimeFormat('en-GB', { ...fields, timeZone: timezone || undefined });
  } catch {
    clock = new Intl.DateTimeFormat('en-GB', { ...fields, timeZone: 'UTC' });
  }
  clocks.set(timezone, clock);
  return clock;
}

/** A date whose UTC fields show the clocks of the zone, to the minute. */
export function getWallDate(instant: Date, timezone?: string): Date {
  const parts = getClock(timezone).formatToParts(instant);
  const read = (field: string) => Number(parts.find(({ type }) => type === field)?.value);
  return new Date(Date.UTC(read('year'), read('month') - 1, read('day'), read('hour'), read('minute')));
}

/** The hours, with their fraction, that lead from the zone's clocks to UTC at that instant. */
export function getExactHourOffset(instant: Date, timezone?: string): number {
  const minute = Math.floor(instant.getTime() / millisecondsInMinute) * millisecondsInMinute;
  return (minute - getWallDate(instant, timezone).getTime()) / millisecondsInHour;
}

/** The same for the present, rounded down to whole hours. */
export function getTimezoneHourOffset(timezone?: string): number {
  return Math.floor(getExactHourOffset(new Date(), timezone));
}

/** When the zone's clocks show that hour on the day of the instant. */
export function atHourOfDay(instant: Date, hour: number, timezone?: string): Date {
  const wall = getWallDate(instant, timezone).setUTCHours(hour, 0);
  const withOffsetAt = (moment: Date) =>
    new Date(wall + getExactHourOffset(moment, timezone) * millisecondsInHour);
  // Twice, since the clocks may change between the instant and that hour.
  return withOffsetAt(withOffsetAt(instant));
}

/** "9:05" */
export function formatClock(instant: Date, timezone?: string): string {
  const wall = getWallDate(instant, timezone);
  return `${wall.getUTCHours()}:${String(wall.getUTCMinutes()).padStart(2, '0')}`;
}

export function getZoneAbbreviation(timezone?: string): string | undefined {
  return getClock(timezone)
    .formatToParts(new Date())
    .find(({ type }) => type === 'timeZoneName')?.value;
}
