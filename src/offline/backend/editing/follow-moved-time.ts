import { joinTimes, moveRule } from '@/foundation/dates';
import type { UpdateEventInput, UpdateEventRecurrenceInput } from '../api/schema.generated';
import { type Instant, toEpochMs } from '../dates/zoned-dates';
import { createEndFinder } from '../recurrence/create-end-finder';
import { toClockDay } from '../recurrence/schedule';
import { placeOnDay, type Times } from './times-on-day';

/** Of a change of an event. */
interface PlacedParts {
  event?: UpdateEventInput;
  ownTimes?: UpdateEventInput;
  recurrenceInput?: UpdateEventRecurrenceInput;
}

/** By its `recurrenceID`, before and now. */
interface MovedTime {
  former: string;
  current: string;
  fullDay: boolean;
  /** That is another time of the series, which stands in for the former one. */
  isOther?: boolean;
}

/** Beside another rule, or another end, a change brings the start that the device knew. */
function followDay(
  { event, ownTimes, recurrenceInput }: PlacedParts,
  moved: MovedTime,
  timezone: string,
): PlacedParts {
  if (!event?.from || !event.to) return {};
  const times = { from: event.from, to: event.to, fullDay: Boolean(event.fullDay) };
  const { former, current, isOther } = moved;
  const toDay = (time: Instant, { fullDay }: Pick<Times, 'fullDay'>) =>
    toClockDay(time, { fullDay }, timezone);
  const distance = toDay(current, moved) - toDay(former, moved);
  const { writeEnd } = createEndFinder(times, timezone);
  /** Others may only have another start: the length is the chosen one. */
  function begin(time: string, { fullDay }: Pick<Times, 'fullDay'>, days = 0) {
    const day = toDay(time, { fullDay }) + days;
    const { from } = placeOnDay({ from: time, to: time, fullDay }, day, timezone);
    return { from: new Date(from), to: new Date(writeEnd(toEpochMs(from))), fullDay };
  }
  const days = isOther ? distance : 0;
  const { from: start } = joinTimes(
    { seen: begin(former, moved, days), older: begin(current, moved), newer: begin(times.from, times, days) },
    timezone,
  );
  const from = start.toISOString();
  const placed = { from, to: writeEnd(start.getTime()) };
  const rule = recurrenceInput?.recurrence;
  return {
    event: { ...event, ...placed },
    // The move of all has taken its own day from it.
    ...(ownTimes && distance !== 0 && { ownTimes: { ...ownTimes, ...placed } }),
    ...(rule && {
      recurrenceInput: { recurrence: moveRule(rule, toDay(times.from, times), toDay(from, times)) },
    }),
  };
}

/**
 * Gives the variables of a change with the name that a time of a series has by now, and on its new day. The hour that a
 * person has chosen stays.
 */
export function followMovedTime(
  variables: Record<string, unknown>,
  moved: MovedTime,
  timezone: string,
): Record<string, unknown> {
  const renamed = JSON.parse(
    JSON.stringify(variables, (name, value) =>
      name === 'recurrenceID' && value === moved.former ? moved.current : value,
    ),
  );
  return { ...renamed, ...followDay(renamed, moved, timezone) };
}
