export { getDaysAhead, getRuleErrorData, toAccountRule, toShownRule, UnsaidRuleError } from './account-rule';
export {
  DEFAULT_RECURRENCE,
  type FormRecurrence,
  type WeekdayEntry,
  withRecurrenceDefaults,
} from './form-recurrence';
export { nameDay } from './name-day';
export {
  getRecurrencePresetOptions,
  getRecurrenceSelectOptions,
} from './preset-options';
export { getRecurrenceOptionTestId, RecurrenceOption } from './recurrence-option';
export { recurrenceToText } from './recurrence-to-text';
export {
  MONTH_DAY_NUMBERS,
  ORDINAL_WORDS,
  WEEKDAY_GENDER,
  WEEKDAY_WORD_FORMS,
} from './vocabulary';
export {
  getWeekdayOccurrence,
  getWeekdayOfDate,
  toWeekdayEntries,
} from './weekdays';
