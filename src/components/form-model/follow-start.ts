import { type FormRecurrence, getRecurrencePresetOptions, recurrenceToText } from '@/components/recurrence';
import { moveRule, startOfDayLocal } from '@/foundation/dates';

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
