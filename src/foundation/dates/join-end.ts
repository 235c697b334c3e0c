import type { Interval } from './interval';

/**
 * For somebody who has `chosen` another end while others have given the event another start, which is not what they chose: it
 * begins as it does now, and has that end, or the length, where others have moved the end, too. Otherwise nothing.
 */
export function joinEnd(seen: Interval, chosen: Interval, newest: Interval): Interval | undefined {
  const [start, end] = [newest.from.getTime(), chosen.to.getTime()];
  const isEndChosen = chosen.from.getTime() === seen.from.getTime() && end !== seen.to.getTime();
  if (!isEndChosen || start === seen.from.getTime()) return undefined;
  const isEndKept = [seen, chosen].some(({ to }) => to.getTime() === newest.to.getTime());
  const to = isEndKept && start < end ? end : start + end - chosen.from.getTime();
  return { from: newest.from, to: new Date(to) };
}
