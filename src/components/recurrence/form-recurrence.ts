import type { RecurrenceFreq, WeekDayName } from '@/config';

export interface WeekdayEntry {
  day: WeekDayName;
  /** In a monthly rule: which such weekday of the month, -1 the last. In a weekly rule it means nothing. */
  offset: number | null;
}

/** The API's rule, which in a form may also say that nothing repeats. */
export interface FormRecurrence {
  freq: RecurrenceFreq | 'never';
  interval: number | null;
  weekdays: WeekdayEntry[] | null;
  monthdays: number[] | null;
  months: number[] | null;
  count: number | null;
  /** An instant. */
  until: string | null;
  exdates: string[] | null;
}

export const DEFAULT_RECURRENCE: Readonly<FormRecurrence> = {
  freq: 'never',
  interval: null,
  weekdays: null,
  monthdays: null,
  months: null,
  count: null,
  until: null,
  exdates: null,
};

export function withRecurrenceDefaults(fields?: Partial<FormRecurrence>): FormRecurrence {
  return { ...DEFAULT_RECURRENCE, ...fields };
}
