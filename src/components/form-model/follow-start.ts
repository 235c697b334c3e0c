import { type FormRecurrence, getRecurrencePresetOptions, recurrenceToText } from '@/components/recurrence';

/**
 * A ready-made rule keeps its meaning when the start moves: "every Monday" becomes "every Wednesday". A rule of the
 * person's own making is returned as it is.
 */
export function followStart(recurrence: FormRecurrence, previousStart: Date, start: Date): FormRecurrence {
  const wording = recurrenceToText(recurrence, previousStart);
  const position = getRecurrencePresetOptions(previousStart).findIndex(({ label }) => label === wording);
  const preset = getRecurrencePresetOptions(start)[position];
  return preset && preset.label !== wording ? preset.value : recurrence;
}
