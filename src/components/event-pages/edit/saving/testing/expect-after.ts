import type { RecurrenceRange } from '@/config';
import { fromDay, fromWall, toDay, toTimeOfDay, toWall, toWeek, toWeekday } from './clocks';
import type { Shown } from './open-device';

/** One change that a person makes to one time of a series. */
export interface Edit {
  title?: string;
  /** By so many days, counted as the form shows them. */
  days?: number;
  /** The new start and end, of which the day has moved already. */
  times?: { from: number; to: number };
  /** Every so many days from then on, in place of the old rule. */
  every?: number;
}

interface Situation {
  /** All times of the series as they were, with those that were taken out. */
  before: readonly Shown[];
  /** The one that was open. */
  open: Shown;
  range: RecurrenceRange;
  /** Of the account. */
  timeZone: string;
  /** Days of the week on which a weekly series of several days takes place. */
  weekdays: readonly number[];
  /** It takes place every so many weeks. */
  interval: number;
  /** The last day that is looked at. */
  lastDay: number;
}

const slotOf = ({ recurrenceID, from }: Shown) => (recurrenceID ? Date.parse(recurrenceID) : from);

const countDays = (from: Date, to: Date) =>
  Math.round((new Date(to).setHours(12) - new Date(from).setHours(12)) / 86_400_000);

/** By how many days another time moves when the open one moves by so many. */
function follow(
  day: number,
  distance: number,
  {
    openDay,
    firstDay,
    weekdays,
    interval,
  }: Record<'openDay' | 'firstDay' | 'interval', number> & Pick<Situation, 'weekdays'>,
): number {
  if (weekdays.length < 2 || distance % 7 === 0) return distance;
  // The days of one week stay together, also in a week that the rule has left out.
  const weeks = toWeek(openDay + distance) - toWeek(openDay);
  const later = ((weeks % interval) + interval) % interval;
  const stay = 7 * (later && weeks > 0 && openDay === firstDay ? later - interval : later);
  if (weekdays.includes(toWeekday(openDay + distance))) return day === openDay ? distance : stay;
  return toWeekday(day) === toWeekday(openDay) ? distance : stay;
}

/** What a person must see after their change, as plain days and times. */
export function expectAfter({ title, days = 0, times, every }: Edit, situation: Situation): Shown[] {
  const { before, open, range, timeZone, weekdays, interval, lastDay } = situation;
  const dayOf = (time: number) => toDay(toWall(time, timeZone));
  const edited = { ...open, title: title ?? open.title, ...times };
  if (range === 'ONE') return before.map((shown) => (shown === open ? edited : shown));

  const isMeant = (shown: Shown) => range === 'ALL' || slotOf(shown) >= slotOf(open);
  const others = before.filter((shown) => !isMeant(shown));
  const meant = before.filter(isMeant);
  const start = edited.from;
  const length = edited.to - edited.from;
  const openDay = dayOf(slotOf(open));
  // On its usual day at the new time of day, by the clocks of the device: to the account that may be another day.
  const usual = new Date(slotOf(open));
  const distance = days && countDays(usual, new Date(start));
  if (times) usual.setHours(new Date(start).getHours(), new Date(start).getMinutes());
  // Unless the account has them all on that day: then it is none of its own.
  const isOnUsualDay = [open.from, start].every((time) => dayOf(time) === openDay);
  const usualStart = days || every || isOnUsualDay ? start : usual.getTime();
  const turned = dayOf(usualStart) - openDay - distance;
  const place = (day: number) => {
    const from = fromWall(fromDay(day, toTimeOfDay(toWall(usualStart, timeZone))), timeZone);
    return { from, to: from + length };
  };
  const firstDay = Math.min(...meant.map((shown) => dayOf(slotOf(shown))));
  if (every) {
    const first = range === 'ALL' ? firstDay + turned : dayOf(start);
    const usualTitle = meant.find(({ isVirtual }) => isVirtual)?.title ?? open.title;
    const newDays: number[] = [];
    for (let day = dayOf(start); day >= first; day -= every) newDays.push(day);
    for (let day = dayOf(start) + every; day <= lastDay; day += every) newDays.push(day);
    const shown = newDays.map((day) => {
      if (day === dayOf(start)) return edited;
      const own = meant.find((other) => !other.isVirtual && dayOf(slotOf(other)) + turned === day);
      if (own && !times && open.isVirtual) return { ...own, title: title ?? own.title };
      const slot = place(day);
      const recurrenceID = new Date(slot.from).toISOString();
      return {
        ...open,
        isGone: own?.isGone,
        recurrenceID,
        ...slot,
        title: title ?? own?.title ?? usualTitle,
      };
    });
    return [...others, ...shown];
  }
  const changed = meant.map((shown) => {
    if (shown === open) return edited;
    const named = { ...shown, title: title ?? shown.title };
    if (!times) return named;
    const day = dayOf(slotOf(shown));
    const slot = place(day + turned + follow(day, distance, { openDay, firstDay, weekdays, interval }));
    return { ...named, ...slot, recurrenceID: new Date(slot.from).toISOString() };
  });
  return [...others, ...changed];
}

/** One line for each; two that nobody can tell apart count once. */
export function toLines(shown: readonly Shown[], timeZone: string, from: number, to: number): string[] {
  const lines = shown
    .filter((one) => !one.isGone && one.from >= from && one.from < to)
    .sort((a, b) => a.from - b.from || a.to - b.to || a.title.localeCompare(b.title))
    .map(
      ({ from: start, to: end, title }) =>
        `${new Date(toWall(start, timeZone)).toISOString().slice(0, 16)} +${(end - start) / 60_000} ${title}`,
    );
  return [...new Set(lines)];
}
