import { type FormRecurrence, getRecurrencePresetOptions, recurrenceToText } from '@/components/recurrence';
import { moveRule, startOfDayLocal } from '@/foundation/dates';
import { isRecurrenceEqual } from './changes/is-recurrence-equal';
import type { EventFormState } from './event-form-state';
import { getLocalStart } from './range/date-time-range';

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

type Repeated = Pick<EventFormState, 'from' | 'fullDay' | 'recurrence'>;

/** Whether nobody chose the rule: it only keeps its meaning on the day that the event was moved to. */
export function isRuleFollowing(seen: Repeated, shown: Repeated): boolean {
  const start = getLocalStart(shown);
  return isRecurrenceEqual(followStart(seen.recurrence, getLocalStart(seen), start), shown.recurrence, start);
}

/** What the person makes of the event, `next`, with its rule on the day to which they have moved the start. */
export function withFollowingRule<State extends Repeated>(seen: State, shown: State, next: State): State {
  const start = getLocalStart(next);
  if (next.recurrence !== shown.recurrence || start.getTime() === getLocalStart(shown).getTime()) return next;
  // Not step by step: by way of a Tuesday, "Mondays and Wednesdays" would not find back.
  const base = isRuleFollowing(seen, shown) ? seen : shown;
  const recurrence = followStart(base.recurrence, getLocalStart(base), start);
  return recurrence === next.recurrence ? next : { ...next, recurrence };
}
