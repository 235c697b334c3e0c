import { memoize } from 'es-toolkit';

const DAY = 86_400_000;

/** What the clocks of a zone show, written as if it were UTC. */
export type Wall = number;

/** Making one takes longer than all else that a journey does. */
const getFormat = memoize(
  (timeZone: string) =>
    new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' }),
);

export const toWall = (time: number, timeZone: string): Wall =>
  Date.parse(`${getFormat(timeZone).format(time).replace(' ', 'T')}Z`);

/** A time that the clocks skip comes an hour later. */
export function fromWall(wall: Wall, timeZone: string): number {
  const before = wall - (toWall(wall - DAY, timeZone) - (wall - DAY));
  const after = wall - (toWall(wall + DAY, timeZone) - (wall + DAY));
  return toWall(before, timeZone) === wall || toWall(after, timeZone) !== wall ? before : after;
}

export const toDay = (wall: Wall) => Math.floor(wall / DAY);
export const toTimeOfDay = (wall: Wall) => wall - toDay(wall) * DAY;
export const fromDay = (day: number, timeOfDay = 0): Wall => day * DAY + timeOfDay;
/** 0 is a Monday. */
export const toWeekday = (day: number) => (day + 3) % 7;
export const toWeek = (day: number) => Math.floor((day + 3) / 7);
