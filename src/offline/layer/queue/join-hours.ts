/*
 * Brings the hours of a waiting change in line with what the event has by now. It compares the
 * times that the person saw, those they chose and those of the newest answer. Where the newest
 * differ from the seen ones, the joined times replace the chosen ones, and the rules sent along
 * follow them. With nothing to join, the very same variables come back.
 */
import isEqual from 'fast-deep-equal';
import type { CalendarEvent, SavedValues } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import {
  getClockReading,
  joinWithOthers,
  moveRule,
  shiftToTimezone,
  toWholeDays,
  turnNights,
} from '@/foundation/dates';
import { toClockDay } from '@/offline/backend/recurrence';
import type { SentRule } from '@/offline/moved-events';
import { type GivingWay, isOvertaken } from './give-way';

interface SentTimes {
  from?: string;
  to?: string;
  fullDay?: boolean;
}

interface SentHours {
  base?: SavedValues;
  event?: SentTimes;
  recurrenceInput?: SentRule;
  turnInput?: SentRule;
}

function toTimes({ from, to, fullDay = false }: SentTimes = {}) {
  if (!from || !to) return undefined;
  const times = { from: new Date(from), to: new Date(to) };
  return { ...(fullDay ? toWholeDays(times) : times), fullDay };
}

/**
 * Others may have moved an event since somebody has chosen its day, its start or its end: what the one has not touched stays as
 * the others have made it.
 */
export function joinHours(
  variables: Record<string, unknown>,
  newest: CalendarEvent,
  options: GivingWay,
): Record<string, unknown> {
  const { base, event, recurrenceInput, turnInput }: SentHours = variables;
  const isSeries = Boolean(newest.recurrence) && !newest.recurrenceID;
  const [seen, chosen, theirs] = [base, event, newest].map(toTimes);
  // An event with a rule but no `recurrenceID` is left alone. Dates are compared by moment, so for
  // timed events 09:00Z and 11:00+02:00 count as unchanged.
  if (!seen || !chosen || !theirs || isSeries || isEqual(seen, theirs)) return variables;
  const timezone = getAccountTimezone();
  const isOutdated = isOvertaken(newest, options);
  const isSeriesMoved = newest.isVirtual;
  const { times, notice } = joinWithOthers(
    { seen, mine: chosen, theirs, isOutdated, isSeriesMoved },
    timezone,
  );
  if (notice === 'given way') options.onGivenWay?.();
  if (notice === 'joined') options.onJoined?.();
  const { from, to, fullDay } = newest;
  const toDay = (placed: typeof times) => toClockDay(placed.from, placed, timezone);
  const toClock = (placed: typeof times) => getClockReading(shiftToTimezone(placed.from, timezone));
  const isTimed = !chosen.fullDay && !times.fullDay;
  // The rule was made for the chosen start. `moveRule` takes over for whole days, or when
  // `turnNights` gives nothing; without a rule the input stays as sent.
  const follow = (rule: SentRule['recurrence']) =>
    rule && {
      recurrence:
        (isTimed && turnNights(rule, toClock(chosen), toClock(times))) ||
        moveRule(rule, toDay(chosen), toDay(times)),
    };
  const [recurrence, turn] = [recurrenceInput, turnInput].map((input) => follow(input?.recurrence));
  // The base takes the newest hours, so a second pass over the same answer changes nothing.
  return {
    ...variables,
    base: { ...base, from, to, fullDay },
    event: { ...event, ...times, from: times.from.toISOString(), to: times.to.toISOString() },
    ...(recurrence && { recurrenceInput: recurrence }),
    ...(turn && { turnInput: turn }),
  };
}
