/** The choices of a repetition, as test ids and statistics name them. */
export const RecurrenceOption = {
  NEVER: 'never',
  EVERYDAY: 'everyday',
  EVERYWEEK: 'everyweek',
  EVERYMONTH: 'everymonth',
  EVERYMONTHWEEKDAY: 'everymonthweekday',
  EVERYYEAR: 'everyyear',
  WEEKDAYS: 'weekdays',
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
