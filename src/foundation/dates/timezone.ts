import { MS_IN_DAY, MS_IN_MINUTE } from './time-units';

/** Prefix of the zones with a fixed offset. */
export const ETC_GMT = 'Etc/GMT';

/** Minutes east of UTC at an instant. */
type OffsetReader = (timestamp: number) => number;

const offsetReaders = new Map<string, OffsetReader>();

/** The server's name for a zone that it does not tell apart from Moscow's. */
export function normalizeTimezoneName(name: string): string {
  return name === 'Europe/Volgograd' ? 'Europe/Moscow' : name;
}

function createOffsetReader(timezone: string): OffsetReader {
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
  const midnightOffsets = new Map<number, number>();

  function readMidnightOffset(day: number): number {
    let offset = midnightOffsets.get(day);
    if (offset === undefined) {
      offset = readOffset(day * MS_IN_DAY);
      midnightOffsets.set(day, offset);
    }
    return offset;
  }

  return (timestamp) => {
    const day = Math.floor(timestamp / MS_IN_DAY);
    const offset = readMidnightOffset(day);
    return offset === readMidnightOffset(day + 1) ? offset : readOffset(timestamp);
  };
}

function getOffsetReader(timezone: string): OffsetReader | null {
  let reader = offsetReaders.get(timezone);
  if (!reader) {
    try {
      reader = createOffsetReader(timezone);
    } catch {
      return null;
    }
    offsetReaders.set(timezone, reader);
  }
  return reader;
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

/** Adds minutes; an unknown zone's NaN makes the date invalid. */
function moveByMinutes(date: Date, minutes: number): Date {
  return new Date(date.getTime() + minutes * MS_IN_MINUTE);
}

/** A date whose local fields show the wall clock of the zone at that instant. */
export function shiftToTimezone(date: Date, timezone: string): Date {
  const offset = getTimezoneOffset(timezone, date);
  const estimate = moveByMinutes(date, offset + date.getTimezoneOffset());
  // The device's clocks may change between the two dates, and the fields are read at the second.
  return moveByMinutes(date, offset + estimate.getTimezoneOffset());
}

/** The instant at which the wall clock of the zone shows the date's local fields. */
export function shiftFromTimezone(date: Date, timezone: string): Date {
  const deviceOffset = date.getTimezoneOffset();
  const estimate = moveByMinutes(date, -deviceOffset - getTimezoneOffset(timezone, date));
  return moveByMinutes(date, -deviceOffset - getTimezoneOffset(timezone, estimate));
}
