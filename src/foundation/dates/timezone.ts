import { memoize } from 'es-toolkit';
import { MS_IN_DAY, MS_IN_MINUTE } from './time-units';

/** Prefix of the zones with a fixed offset. */
export const ETC_GMT = 'Etc/GMT';

/** Minutes east of UTC at an instant. */
type OffsetReader = (timestamp: number) => number;

/** The server's name for a zone that it does not tell apart from Moscow's. */
export function normalizeTimezoneName(name: string): string {
  return name === 'Europe/Volgograd' ? 'Europe/Moscow' : name;
}

const createOffsetReader = memoize((timezone: string): OffsetReader => {
  const format = new Intl.DateTimeFormat('en-US', {
    timeZone: timezone,
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
  });

  function readOffset(timestamp: number): number {
    const [month = 0, day = 0, year = 0, hour = 0, minute = 0] = (
      format.format(timestamp).match(/\d+/g) ?? []
    ).map(Number);
    const minuteStart = Math.floor(timestamp / MS_IN_MINUTE) * MS_IN_MINUTE;
    return (Date.UTC(year, month - 1, day, hour, minute) - minuteStart) / MS_IN_MINUTE;
  }

  // Formatting is slow and a list asks for thousands of instants, but clocks change on few days only:
  // between two equal midnights the offset holds all day.
  const readMidnightOffset = memoize((day: number) => readOffset(day * MS_IN_DAY));

  return (timestamp) => {
    const day = Math.floor(timestamp / MS_IN_DAY);
    const offset = readMidnightOffset(day);
    return offset === readMidnightOffset(day + 1) ? offset : readOffset(timestamp);
  };
});

function getOffsetReader(timezone: string): OffsetReader | null {
  try {
    return createOffsetReader(timezone);
  } catch {
    return null;
  }
}

export function getDeviceTimezone(): string {
  return new Intl.DateTimeFormat().resolvedOptions().timeZone;
}

/** Minutes east of UTC that the zone has at that date; NaN for an unknown zone or an invalid date. */
export function getTimezoneOffset(timezone: string, date: Date): number {
  const timestamp = date.getTime();
  if (Number.isNaN(timestamp)) return Number.NaN;
  return getOffsetReader(timezone)?.(timestamp) ?? Number.NaN;
}

let listedTimezones: ReadonlySet<string> | undefined;

/** Without other names of the same zones; old web views have no such list. */
function isListed(timezone: string): boolean {
  const listValues: ((kind: 'timeZone') => string[]) | undefined = Reflect.get(Intl, 'supportedValuesOf');
  listedTimezones ??= new Set(listValues?.('timeZone'));
  return listedTimezones.has(timezone);
}

/** Every start asks. The list tells at once, while a page's first formatter takes twenty times as long to make. */
export function isValidTimezone(timezone: string): boolean {
  return isListed(timezone) || getOffsetReader(timezone) !== null;
}

/*
 * A reading of a clock is a number of milliseconds, counted as if that clock were never put forward or back. All days
 * have the same length in it.
 */

/** What the device's clock reads at that moment. */
export function getClockReading(date: Date): number {
  return date.getTime() - date.getTimezoneOffset() * MS_IN_MINUTE;
}

/**
 * The moment at which a clock with these offsets shows the reading; an unknown zone's NaN makes it no time. Of a reading
 * that comes twice it is the one by the clock of the moment `near`. One that the clock skips comes as much later as the
 * clock was put forward, and so on the same day.
 */
function findMoment(reading: number, near: number, getOffset: (date: Date) => number): Date {
  const getMoment = (date: Date) => new Date(reading - getOffset(date) * MS_IN_MINUTE);
  const estimate = getMoment(new Date(near));
  const moment = getMoment(estimate);
  return moment >= estimate || getOffset(moment) === getOffset(estimate) ? moment : estimate;
}

/** The moment at which the clock of the zone shows the reading, the first of two. */
export function getMomentInTimezone(reading: number, timezone: string): Date {
  return findMoment(reading, reading - MS_IN_DAY, (date) => getTimezoneOffset(timezone, date));
}

/** A date whose local fields show the wall clock of the zone at that instant. */
export function shiftToTimezone(date: Date, timezone: string): Date {
  const reading = date.getTime() + getTimezoneOffset(timezone, date) * MS_IN_MINUTE;
  return findMoment(reading, date.getTime(), (moment) => -moment.getTimezoneOffset());
}

/** The instant at which the wall clock of the zone shows the date's local fields. */
export function shiftFromTimezone(date: Date, timezone: string): Date {
  return findMoment(getClockReading(date), date.getTime(), (moment) => getTimezoneOffset(timezone, moment));
}
