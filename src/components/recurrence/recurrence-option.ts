import { ERepeatEventValues } from '@/telemetry/radar';

/** The choices of a repetition, as test ids and statistics name them. */
export const RecurrenceOption = {
  ...ERepeatEventValues,
  DAILYCUSTOM: 'dailycustom',
  WEEKLYDAILYCUSTOM: 'weeklydailycustom',
  WEEKDAYCUSTOM: 'weekdayscustom',
  WEEKLYCUSTOM: 'weeklycustom',
  EVERYMONTHCUSTOM: 'everymonthcustom',
  EVERYYEARCUSTOM: 'everyyearcustom',
  CUSTOM: 'custom',
} as const;
export type RecurrenceOption = (typeof RecurrenceOption)[keyof typeof RecurrenceOption];

export function getRecurrenceOptionTestId(option: RecurrenceOption): string {
  return `recurrence-${option}`;
}
