import { createHash } from 'node:crypto';
import { MS_IN_DAY } from '@/foundation/dates';
import type { EventInput } from '@/offline/backend';
import { holidays, type PublicCalendar } from './public-calendars';

/** Far enough back for whoever pages into the past. */
const FIRST_YEAR = 2020;

/** A public calendar as events: each day of it is a series that comes round every year. */
export function toYearlyEvents({ uid, days }: PublicCalendar): EventInput[] {
  return days.map(([date, title, length = 1]) => {
    const from = Date.parse(`${FIRST_YEAR}-${date}T00:00:00Z`);
    return {
      uid: createHash('sha1').update(`${uid} ${date}`).digest('hex').toUpperCase(),
      title,
      description: '',
      from: new Date(from).toISOString(),
      to: new Date(from + length * MS_IN_DAY).toISOString(),
      fullDay: true,
      timeReserved: false,
      recurrence: { freq: 'YEARLY' },
    };
  });
}

/** The days off between two dates, both included. */
export function findHolidays(from: string, to: string): { kind: string; date: string }[] {
  const first = Date.parse(from.slice(0, 10));
  const last = Date.parse(to.slice(0, 10));
  const found: { kind: string; date: string }[] = [];
  for (let year = new Date(first).getUTCFullYear(); year <= new Date(last).getUTCFullYear(); year += 1) {
    for (const [date, , length = 1] of holidays) {
      for (let day = 0; day < length; day += 1) {
        const time = Date.parse(`${year}-${date}`) + day * MS_IN_DAY;
        if (time >= first && time <= last) {
          found.push({ kind: 'HOLIDAY', date: new Date(time).toISOString().slice(0, 10) });
        }
      }
    }
  }
  return found;
}
