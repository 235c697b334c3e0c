import { moveRule } from '@/foundation/dates';
import type { UpdateEventInput, UpdateEventRecurrenceInput } from '../api/schema.generated';
import { toEpochMs } from '../dates/zoned-dates';
import { createEndFinder } from '../recurrence/create-end-finder';
import { toClockDay } from '../recurrence/schedule';
import { placeOnDay } from './times-on-day';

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
  const day = toClockDay(former, moved, timezone);
  const newDay = toClockDay(current, moved, timezone);
  const chosenDay = toClockDay(times.from, times, timezone);
  // Whoever has chosen another day means that one.
  if (chosenDay !== day && !isOther) return {};

  const isStartKept = times.fullDay === moved.fullDay && toEpochMs(times.from) === toEpochMs(former);
  const placedDay = chosenDay + newDay - day;
  const from = isStartKept ? current : placeOnDay(times, placedDay, timezone).from;
  const placed = { from, to: createEndFinder(times, timezone).writeEnd(toEpochMs(from)) };
  const rule = recurrenceInput?.recurrence;
  return {
    event: { ...event, ...placed },
    // The move of all has taken its own day from it.
    ...(ownTimes && newDay !== day && { ownTimes: { ...ownTimes, ...placed } }),
    ...(rule && { recurrenceInput: { recurrence: moveRule(rule, chosenDay, placedDay) } }),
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
