import { getTimezoneOffset, MS_IN_DAY, MS_IN_MINUTE } from '@/foundation/dates';

/**
 * What the clocks of a zone show, written as if they stood in Greenwich: 09:00 in Moscow is the number that
 * 09:00 UTC has. Days and weekdays can then be counted without a thought for clock changes.
 */
export type WallClock = number;

function readOffset(timestamp: number, timezone: string): number {
  return getTimezoneOffset(timezone, new Date(timestamp)) * MS_IN_MINUTE;
}

export function toWallClock(timestamp: number, timezone: string): WallClock {
  return timestamp + readOffset(timestamp, timezone);
}

/**
 * The instant at which the clocks show that time. A time that comes twice (clocks set back) is the first of the
 * two; one that never comes (clocks set forward) is as long after the change as it claims to be.
 */
export function fromWallClock(wallClock: WallClock, timezone: string): number {
  const offsetBefore = readOffset(wallClock - MS_IN_DAY, timezone);
  const offsetAfter = readOffset(wallClock + MS_IN_DAY, timezone);
  const beforeChange = wallClock - offsetBefore;
  if (offsetBefore === offsetAfter || readOffset(beforeChange, timezone) === offsetBefore)
    return beforeChange;

  const afterChange = wallClock - offsetAfter;
  return readOffset(afterChange, timezone) === offsetAfter ? afterChange : beforeChange;
}

export function startOfWallDay(wallClock: WallClock): WallClock {
  return Math.floor(wallClock / MS_IN_DAY) * MS_IN_DAY;
}

export function getWallTimeOfDay(wallClock: WallClock): number {
  return wallClock - startOfWallDay(wallClock);
}
