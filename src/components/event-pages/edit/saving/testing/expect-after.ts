import type { RecurrenceRange } from '@/config';
import { fromDay, fromWall, toDay, toTimeOfDay, toWall, toWeek, toWeekday } from './clocks';
import type { Shown } from './open-device';

type Times = Pick<Shown, 'from' | 'to' | 'fullDay'>;

export interface Rule {
  /** Days of the week, if it names several. */
  weekdays: readonly number[];
  /** Takes place every so many weeks on them, or every so many days. */
  interval: number;
}

/** One change that a person makes to one time of a series. */
export interface Edit {
  title?: string;
  /** By so many days, counted as the form shows them. */
  days?: number;
  /** The new start and end, of which the day has moved already. */
  times?: Times;
  /** In place of the old one; as the form shows it. */
  rule?: Rule;
}

interface Situation {
  /** All times of the series as they were, with those that were taken out. */
  before: readonly Shown[];
  /** The one that was open. */
  open: Shown;
  range: RecurrenceRange;
  series: Rule & { title: string; fullDay: boolean };
  /** Of the account, and of the device. */
  timeZone: string;
  deviceTimeZone: string;
  /** The last day that is looked at. */
  lastDay: number;
}

export const slotOf = ({ recurrenceID, from }: Shown) => (recurrenceID ? Date.parse(recurrenceID) : from);

export const dayOf = (time: number, fullDay: boolean, timeZone: string) =>
  toDay(fullDay ? time : toWall(time, timeZone));

/** By how many days another time moves when the open one moves by so many. */
function follow(
  day: number,
  distance: number,
  {
    weekdays,
    interval,
    openDay,
    isOwn,
    isSameNight,
  }: Rule & Record<'isOwn' | 'isSameNight', boolean> & { openDay: number },
): number {
  if (weekdays.length < 2 || distance % 7 === 0 || isSameNight) return distance;
  // The days of one week stay together, also in a week that the rule has left out.
  const stay = 7 * ((toWeek(openDay + distance) - toWeek(openDay)) % interval);
  if (!weekdays.includes(toWeekday(openDay + distance)))
    return toWeekday(day) === toWeekday(openDay) ? distance : stay;
  // On the day of another one, which nobody has changed by itself, it changes places with that one.
  const isInPlace = day + stay === openDay + distance && !isOwn;
  return isInPlace ? openDay + stay - day : stay;
}

/**
 * What a person must see after their change, as plain days and times. Where a day and a rule are new, the others first follow
 * to the day.
 */
export function expectAfter({ title, days = 0, times, rule }: Edit, situation: Situation): Shown[] {
  const { before, open, range, series, timeZone, deviceTimeZone, lastDay } = situation;
  const edited = { ...open, title: title ?? open.title, ...times };
  if (range === 'ONE') return before.map((shown) => (shown === open ? edited : shown));

  const isMeant = (shown: Shown) => range === 'ALL' || slotOf(shown) >= slotOf(open);
  const others = before.filter((shown) => !isMeant(shown));
  const meant = before.filter(isMeant);
  const { fullDay } = edited;
  // On its usual day at the new time of day, by the clocks of the device: to the account that may be another day.
  const shownDay = dayOf(edited.from, fullDay, deviceTimeZone);
  const usualDay = dayOf(slotOf(open), series.fullDay, deviceTimeZone);
  if (rule && shownDay !== usualDay) {
    const { from, to } = edited;
    const move = { title, days: shownDay - usualDay, times: { from, to, fullDay } };
    const moved = expectAfter(move, { ...situation, before: meant });
    const [first] = moved.filter(({ from }) => from === edited.from);
    const opened = { ...open, ...first, recurrenceID: new Date(edited.from).toISOString() };
    const inPlace = moved.map((one) => (one === first ? opened : one));
    const next = {
      ...situation,
      before: inPlace,
      open: opened,
      range: 'ALL',
      series: { ...series, title: title ?? series.title, fullDay },
    } as const;
    return [...others, ...expectAfter({ rule }, next)];
  }
  const toAccountDay = (time: number) => dayOf(time, fullDay, timeZone);
  const toSlotDay = (shown: Shown) => dayOf(slotOf(shown), series.fullDay, timeZone);
  const [startDay, openDay] = [toAccountDay(edited.from), toSlotDay(open)];
  const lengthOf = ({ from, to, ...one }: Times) =>
    one.fullDay ? to - from : toWall(to, timeZone) - toWall(from, timeZone);
  const length = lengthOf(edited);

  const distance = days && shownDay - usualDay;
  // Unless the account has them all on that day: then it is none of its own.
  const isOnUsualDay = startDay === openDay && dayOf(open.from, open.fullDay, timeZone) === openDay;
  const timeOfDay = times ? edited.from : slotOf(open);
  const usualStart =
    days || rule || isOnUsualDay || fullDay
      ? edited.from
      : fromWall(fromDay(usualDay, toTimeOfDay(toWall(timeOfDay, deviceTimeZone))), deviceTimeZone);
  const turned = (fullDay && !days && !rule ? usualDay : toAccountDay(usualStart)) - openDay - distance;
  const place = (day: number) => {
    const wall = fromDay(day, fullDay ? 0 : toTimeOfDay(toWall(usualStart, timeZone)));
    if (fullDay) return { from: wall, to: wall + length, fullDay };
    const from = fromWall(wall, timeZone);
    return { from, to: fromWall(toWall(from, timeZone) + length, timeZone), fullDay };
  };
  const slots = meant.map(toSlotDay);
  const toSlot = (day: number) => ({ ...place(day), recurrenceID: new Date(place(day).from).toISOString() });
  if (rule) {
    const { weekdays, interval } = rule;
    const ahead = startDay - shownDay;
    const isInRule = (day: number) =>
      weekdays.length > 0
        ? weekdays.includes(toWeekday(day - ahead)) && (toWeek(day) - toWeek(startDay)) % interval === 0
        : (day - startDay) % interval === 0;
    // Whoever has no hours of their own gives the others none.
    const virtual = meant.find(({ isVirtual }) => isVirtual) ?? open;
    const isUsual = open.from === slotOf(open) && lengthOf(open) === lengthOf(virtual);
    const shown: Shown[] = [];
    for (let day = range === 'ALL' ? Math.min(...slots) + turned : startDay; day <= lastDay; day += 1) {
      if (!isInRule(day)) continue;
      const own = meant.find((other) => !other.isVirtual && toSlotDay(other) + turned === day);
      if (day === startDay) shown.push(edited);
      else if (own && !times && isUsual) shown.push({ ...own, title: title ?? own.title });
      else
        shown.push({
          ...open,
          ...(own && { uid: own.uid, isGone: own.isGone, isVirtual: false }),
          ...toSlot(day),
          title: title ?? own?.title ?? series.title,
        });
    }
    return [...others, ...shown];
  }
  const { weekdays, interval } = series;
  const isDayOfRule = (day: number) =>
    weekdays.includes(toWeekday(day - turned)) && (toWeek(day) - toWeek(startDay)) % interval === 0;
  // A rule that leaves weeks out cannot take a Sunday into the next one.
  const isWeekKept = interval === 1 || !weekdays.includes(distance > 0 ? 6 : 0);
  const isSameNight =
    distance !== 0 &&
    !fullDay &&
    !series.fullDay &&
    isWeekKept &&
    // By the clocks of the form, or else by those of the account.
    [
      toWall(edited.from, deviceTimeZone) - toWall(slotOf(open), deviceTimeZone),
      toWall(edited.from, timeZone) - toWall(slotOf(open), timeZone) - fromDay(turned),
    ].some((shift) => Math.abs(shift) < fromDay(1) / 2);
  const isRuleKept = !isSameNight && weekdays.length > 1 && distance % 7 !== 0 && isDayOfRule(startDay);
  const isOwn = (shown: Shown) => !shown.isVirtual && !shown.isGone;
  const changed = meant.map((shown) => {
    if (shown === open) return edited;
    const named = { ...shown, title: title ?? shown.title };
    if (!times) return named;
    const day = toSlotDay(shown);
    const others = { ...series, openDay, isOwn: isOwn(shown), isSameNight };
    return { ...named, ...toSlot(day + turned + follow(day, distance, others)) };
  });
  const isOnOwn = meant.some(
    (shown) => shown !== open && isOwn(shown) && toSlotDay(shown) + turned === startDay,
  );
  if (!isRuleKept || range === 'ALL' || isOnOwn) return [...others, ...changed];

  // The rule has said on which days there are any, from the first one on.
  const toNewDay = (shown: Shown) => (shown === edited ? startDay : toAccountDay(slotOf(shown)));
  const kept = changed.filter((one) => !one.isVirtual || toNewDay(one) >= startDay);
  const taken = new Set(kept.map(toNewDay));
  // Some have ended, with a split. Into a week that the rule leaves out, the end goes along.
  const weeks = (toWeek(openDay + distance) - toWeek(openDay)) % interval;
  const end = Math.max(...slots) + turned + 7 * weeks;
  for (let day = startDay; day <= end; day += 1) {
    if (isDayOfRule(day) && !taken.has(day))
      kept.push({ ...open, ...toSlot(day), isVirtual: true, title: title ?? series.title });
  }
  return [...others, ...kept];
}

/** One line for each; two that nobody can tell apart count once. */
export function toLines(shown: readonly Shown[], timeZone: string, from: number, to: number): string[] {
  const lines = shown
    .filter((one) => !one.isGone && one.from >= from && one.from < to)
    .sort((a, b) => a.from - b.from || a.to - b.to || a.title.localeCompare(b.title))
    .map(({ from: start, to: end, title, fullDay }) => {
      const [first, last] = fullDay ? [start, end] : [toWall(start, timeZone), toWall(end, timeZone)];
      const day = new Date(first).toISOString().slice(0, fullDay ? 10 : 16);
      return `${day} +${(last - first) / 3_600_000} ${title}`;
    });
  return [...new Set(lines)];
}
