import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { startOfUtcDay } from './full-day';
import type { Interval } from './interval';
import { SAME_NIGHT_MS } from './rules/turn-nights';
import { MS_IN_MINUTE } from './time-units';
import { getMomentInTimezone, getTimezoneOffset } from './timezone';

/** A full-day event has the UTC midnights of its days. */
interface Times extends Interval {
  fullDay: boolean;
}

interface Knowledge {
  /** What both have begun with. */
  seen: Times;
  older: Times;
  newer: Times;
  /** The older one has moved all of a series: its new days are not those of this event alone. */
  isSeriesMoved?: boolean | undefined;
}

/**
 * For an event that two people have changed without hearing of each other: the start and the end are each as the one who has
 * touched them has made them. Where both have moved the start the newer word holds, for the day and for the hour: nobody has
 * agreed to the hour of the one on the day of the other. Only a time of a series that was moved as a whole goes along with its
 * day. Of an end that moved along with the start only the length was meant.
 */
export function joinTimes({ seen, older, newer, isSeriesMoved }: Knowledge, timezone: string): Times {
  // Whoever asks may have more of the event in hand, which is not to be joined here.
  const newest = pick(newer, ['from', 'to', 'fullDay']);
  const read = ({ fullDay }: Times, date: Date) =>
    date.getTime() + (fullDay ? 0 : getTimezoneOffset(timezone, date) * MS_IN_MINUTE);
  const seenStart = read(seen, seen.from);

  function split(times: Times) {
    const { from, to, fullDay } = times;
    const reading = read(times, from);
    // Half past midnight in place of nine in the evening is another hour of the same night.
    const isSameNight = !fullDay && !seen.fullDay && Math.abs(reading - seenStart) < SAME_NIGHT_MS;
    const day = startOfUtcDay(isSameNight ? seenStart : reading);
    return { day, start: reading - day, end: read(times, to) - day, fullDay };
  }
  type Parts = ReturnType<typeof split>;
  const [before, first, last] = [split(seen), split(older), split(newer)];
  const getLength = ({ start, end }: Parts) => end - start;
  const isStartChosen = ({ start, fullDay }: Parts) => start !== before.start || fullDay !== before.fullDay;
  const isEndChosen = (parts: Parts) => parts.end !== before.end && getLength(parts) !== getLength(before);
  const choose = (isChosen: (parts: Parts) => boolean, other = first) =>
    [last, first].find(isChosen) ?? other;

  const isRaced = isStartChosen(first) && isStartChosen(last);
  const isMoved = (parts: Parts) => parts.day !== before.day || isStartChosen(parts);
  const isSameStart = (['day', 'start', 'fullDay'] as const).every((part) => first[part] === last[part]);
  if (!isSeriesMoved && isMoved(first) && isMoved(last) && !isSameStart) return newest;

  const { day } = choose((parts) => parts.day !== before.day);
  // Hours and whole days do not mix.
  const whole =
    first.fullDay === last.fullDay
      ? undefined
      : choose((parts) => isStartChosen(parts) || isEndChosen(parts));
  const begun = whole ?? choose(isStartChosen);
  const ended = whole ?? (isRaced ? begun : choose(isEndChosen, begun));
  const { fullDay, start } = begun;
  const isEndLeft = begun.end === before.end;
  // Two have shared it out between them, and each has taken a part.
  if (isEndLeft && start >= ended.end) return newest;
  const lasting = start + getLength(ended);
  // Where the other one has moved the whole event, it may not become longer than anybody wanted it.
  const latest = isEndLeft ? ended.end : lasting;
  const end = start < ended.end ? Math.min(ended.end, latest) : lasting;
  const write = (reading: number) => (fullDay ? new Date(reading) : getMomentInTimezone(reading, timezone));
  const [from, to] = [write(day + start), write(day + end)];
  // From an hour that the clocks skip on that day it would last no time.
  return { from, to: to > from ? to : new Date(from.getTime() + end - start), fullDay };
}

interface Meeting extends Pick<Knowledge, 'seen' | 'isSeriesMoved'> {
  mine: Times;
  theirs: Times;
  /** Others have written after the person. */
  isOutdated: boolean;
}

/** The same for a person who has to be told when others have moved it, too. */
export function joinWithOthers({ seen, mine, theirs, isOutdated, isSeriesMoved }: Meeting, timezone: string) {
  const whole = joinTimes({ seen, older: theirs, newer: mine, isSeriesMoved }, timezone);
  const left = joinTimes({ seen, older: mine, newer: theirs, isSeriesMoved }, timezone);
  const { from, to, fullDay } = mine;
  const isShown = isEqual(whole, { from, to, fullDay });
  const isContested = !isEqual(whole, left);
  if (isOutdated && isContested) return { times: left, notice: 'given way' as const };
  /** "joined": all that the person has chosen is in it. */
  const isNews = !isShown || (isContested && !isSeriesMoved);
  return { times: whole, notice: isNews && ('joined' as const) };
}
