/*
 * Builds the options of a select for how an event repeats. The start date is turned into a list of
 * preset rules, each labelled by `recurrenceToText`, and any other rule is then matched to them by
 * that same label. The label thus works as an identity: a change of wording there can change which
 * rules count as presets.
 */
import { RecurrenceFreq, type WeekDayName } from '@/config';
import { type FormRecurrence, withRecurrenceDefaults } from './form-recurrence';
import { getRecurrenceOptionTestId, RecurrenceOption } from './recurrence-option';
import { recurrenceToText } from './recurrence-to-text';
import { getWeekdayOccurrence, getWeekdayOfDate } from './weekdays';

interface RecurrenceSelectOption {
  value: FormRecurrence;
  label: string;
  /** A rule that is none of the presets has none. */
  testId?: string;
}

export interface RecurrencePresetOption extends RecurrenceSelectOption {
  testId: string;
}

export interface RecurrenceSelectOptions {
  options: RecurrenceSelectOption[] | null;
  activeOption: RecurrenceSelectOption;
}

const WORKING_DAYS: readonly WeekDayName[] = ['MO', 'TU', 'WE', 'TH', 'FR'];
const WEEKEND: readonly WeekDayName[] = ['SA', 'SU'];

/**
 * The offset only fills its field, as a weekly rule does not use it.
 */
function getWeeklyRule(days: readonly WeekDayName[]): Partial<FormRecurrence> {
  return { freq: RecurrenceFreq.WEEKLY, weekdays: days.map((day) => ({ day, offset: 0 })) };
}

/**
 * For Friday, 20 March 2026, the monthly presets are the 20th and the third Friday, and the
 * working days are offered; a start on a Saturday or Sunday offers the weekend instead. The yearly
 * rule names no date, and its label takes it from `start`.
 */
export function getRecurrencePresetOptions(start: Date): RecurrencePresetOption[] {
  const day = getWeekdayOfDate(start);
  const presets: [RecurrenceOption, Partial<FormRecurrence>][] = [
    [RecurrenceOption.NEVER, {}],
    [RecurrenceOption.EVERYDAY, { freq: RecurrenceFreq.DAILY }],
    [RecurrenceOption.WEEKDAYS, getWeeklyRule(WEEKEND.includes(day) ? WEEKEND : WORKING_DAYS)],
    [RecurrenceOption.EVERYWEEK, getWeeklyRule([day])],
    [RecurrenceOption.EVERYMONTH, { freq: RecurrenceFreq.MONTHLY, monthdays: [start.getDate()] }],
    [
      RecurrenceOption.EVERYMONTHWEEKDAY,
      { freq: RecurrenceFreq.MONTHLY, weekdays: [{ day, offset: getWeekdayOccurrence(start) }] },
    ],
    [RecurrenceOption.EVERYYEAR, { freq: RecurrenceFreq.YEARLY }],
  ];
  return presets.map(([option, fields]) => {
    const value = withRecurrenceDefaults(fields);
    return { value, testId: getRecurrenceOptionTestId(option), label: recurrenceToText(value, start) };
  });
}

/**
 * Rules that read alike are the same choice. Beside the presets there is one more at most: the chosen rule or, while that
 * is a preset, the one with which the form opened, since nothing else could bring it back.
 */
export function getRecurrenceSelectOptions(
  rule: FormRecurrence,
  start: Date,
  isCustomOptionHidden = false,
  opened = rule,
): RecurrenceSelectOptions {
  const presets = getRecurrencePresetOptions(start);
  // A match returns the preset itself, with its value: a weekly rule on all seven days reads
  // "Каждый день" and comes back as the daily rule.
  const toOption = (value: FormRecurrence): RecurrenceSelectOption => {
    const label = recurrenceToText(value, start);
    return presets.find((option) => option.label === label) ?? { value, label };
  };
  const activeOption = toOption(rule);
  // Here a rule outside the presets gives no list at all, though `activeOption` still carries its
  // label.
  if (isCustomOptionHidden) return { options: activeOption.testId ? presets : null, activeOption };
  // A missing `testId` marks a rule that is no preset. The order matters: a chosen rule of this
  // sort wins over the one from the opening. With "never" chosen and "1 and 15" opened, the latter
  // becomes the eighth option.
  const custom = [activeOption, toOption(opened)].find(({ testId }) => !testId);
  return { options: custom ? [...presets, custom] : presets, activeOption };
}
