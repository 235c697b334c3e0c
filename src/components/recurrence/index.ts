export {
  DEFAULT_RECURRENCE,
  type FormRecurrence,
  type WeekdayEntry,
  withRecurrenceDefaults,
} from './form-recurrence';
export {
  getRecurrencePresetOptions,
  getRecurrenceSelectOptions,
  type RecurrencePresetOption,
  type RecurrenceSelectOption,
  type RecurrenceSelectOptions,
} from './preset-options';
export { getRecurrenceOptionTestId, RecurrenceOption } from './recurrence-option';
export { recurrenceToText } from './recurrence-to-text';
export {
  formatOrdinalNumber,
  getIntervalWord,
  INTERVAL_WORDS,
  MONTH_DAY_NUMBERS,
  MONTH_INTERVAL_WORDS,
  ORDINAL_WORDS,
  WEEKDAY_GENDER,
  WEEKDAY_WORD_FORMS,
} from './vocabulary';
export {
  getWeekdayOccurrence,
  getWeekdayOfDate,
  sortWeekdayEntries,
  toWeekdayEntries,
  WEEKDAY_ORDER,
} from './weekdays';
