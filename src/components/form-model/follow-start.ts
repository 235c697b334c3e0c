import { isSameDay } from 'date-fns';
import { type FormRecurrence, getRecurrencePresetOptions, recurrenceToText } from '@/components/recurrence';
import { getClockReading, moveRule, startOfDayLocal, turnNights } from '@/foundation/dates';
import { isRecurrenceEqual } from './changes/is-recurrence-equal';
import type { EventFormState } from './event-form-state';
import { getLocalStart } from './range/date-time-range';
import { getUsualStart } from './range/get-usual-start';
import { moveTo } from './range/move-range';

/**
 * The rule keeps its meaning when the start moves: "every Monday" becomes "every Wednesday", and working days on a
 * Saturday become the weekend. In a rule of several days the one that was moved follows.
 */
export function followStart(recurrence: FormRecurrence, previousStart: Date, start: Date): FormRecurrence {
  const wording = recurrenceToText(recurrence, previousStart);
  const position = getRecurrencePresetOptions(previousStart).findIndex(({ label }) => label === wording);
  const preset = getRecurrencePresetOptions(start)[position];
  if (preset) return preset.label === wording ? recurrence : preset.value;
  return moveRule(recurrence, startOfDayLocal(previousStart).getTime(), startOfDayLocal(start).getTime());
}

type Start = Pick<EventFormState, 'from' | 'fullDay'>;
type Repeated = Start & Pick<EventFormState, 'recurrence' | 'recurrenceID'>;

/**
 * The rule of an event that moves to another start. One time of a series may lie elsewhere by itself: the others follow from
 * the day on which the series has it.
 */
export function followMovedTime(seen: Repeated, next: Start): FormRecurrence {
  const { fullDay, recurrence, recurrenceID } = seen;
  const [previous, start] = [getLocalStart(seen), getLocalStart(next)];
  if (isSameDay(previous, start)) return recurrence;
  // West of Greenwich the ID may mean two days: one in a series of whole days, or the evening before.
  const readings = recurrenceID
    ? [fullDay, !fullDay].map((isWhole) => getUsualStart(recurrenceID, { fullDay: isWhole }))
    : [];
  const usual = readings.find((day) => isSameDay(day, previous)) ?? readings[0] ?? previous;
  // A whole day begins at midnight, too, but is no night.
  const isTimed = !fullDay && !next.fullDay;
  const nights = isTimed && turnNights(recurrence, getClockReading(usual), getClockReading(start));
  return nights || followStart(recurrence, usual, start);
}

/** Whether nobody chose the rule: it only keeps its meaning on the day that the event was moved to. */
export function isRuleFollowing(seen: Repeated, shown: Repeated): boolean {
  return isRecurrenceEqual(followMovedTime(seen, shown), shown.recurrence, getLocalStart(shown));
}

/** The event that was moved from where it is `seen`, with the rule that such a move gives it. */
export const followRule = <State extends Repeated>(seen: Repeated, shown: State): State =>
  isRuleFollowing(seen, shown) ? shown : { ...shown, recurrence: followMovedTime(seen, shown) };

/** What the person makes of the event, `next`, with its rule on the day to which they have moved the start. */
export function withFollowingRule<State extends Repeated>(seen: State, shown: State, next: State): State {
  const isMoved = getLocalStart(next).getTime() !== getLocalStart(shown).getTime();
  if (next.recurrence !== shown.recurrence || !isMoved) return next;
  // Not step by step: by way of a Tuesday, "Mondays and Wednesdays" would not find back.
  const origin = isRuleFollowing(seen, shown) ? seen : { ...shown, recurrenceID: null };
  const recurrence = followMovedTime(origin, next);
  return recurrence === next.recurrence ? next : { ...next, recurrence };
}

/** One time of a series that begins there, since all of them have moved. */
export const startWithSeries = (state: EventFormState, start: Date): EventFormState =>
  withFollowingRule(state, state, { ...state, ...moveTo(state, start) });
