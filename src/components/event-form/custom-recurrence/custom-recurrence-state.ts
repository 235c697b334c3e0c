/*
 * Holds the rule while it is being edited and the changes that can be made to it.
 * `getInitialState` turns the form's rule into editor state, the reducer applies the actions, and
 * `toFormRecurrence` turns the result back for the form. In between, the end is a Date on the
 * user's clock instead of a string. The reducer keeps the end type in step with `count` and
 * `until`, and keeps weekdays and days of the month from being set together.
 */
import { addMonths } from 'date-fns';
import {
  type FormRecurrence,
  getWeekdayOfDate,
  toWeekdayEntries,
  type WeekdayEntry,
  withRecurrenceDefaults,
} from '@/components/recurrence';
import { RecurrenceFreq } from '@/config';
import { toUserZoneIfEnabled, toZonedDate } from '@/ui/view-state';

/**
 * The constant and the type share one name, so a single import serves both as value and as type.
 */
export const RecurrenceUntilType = { COUNT: 'COUNT', DATE: 'DATE', INFINITY: 'INFINITY' } as const;
export type RecurrenceUntilType = (typeof RecurrenceUntilType)[keyof typeof RecurrenceUntilType];

/** Its end shows the clock of the user's zone. */
type EditedRecurrence = Omit<FormRecurrence, 'until'> & { until: Date | null };

export interface CustomRecurrenceState {
  recurrence: EditedRecurrence;
  untilType: RecurrenceUntilType;
  /** The start of the event. */
  date: Date;
  /** False while the field is empty. */
  isIntervalValid: boolean;
  /**
   * False once the number of repeats has been emptied. `recurrence.count` still holds the last
   * number then.
   */
  isUntilCountValid: boolean;
}

const DEFAULT_COUNT = 10;
const DEFAULT_MONTHS_UNTIL_END = 3;

/**
 * `as const` keeps each `type` a literal, which lets the reducer's switch know the payload of each
 * case.
 */
export const actions = {
  setFreq: (payload: RecurrenceFreq) => ({ type: '@recurrence/SET_FREQ', payload }) as const,
  setInterval: (payload: number | null) => ({ type: '@recurrence/SET_INTERVAL', payload }) as const,
  setWeekdays: (payload: WeekdayEntry[]) => ({ type: '@recurrence/SET_WEEKDAYS', payload }) as const,
  setMonthDays: (payload: number[]) => ({ type: '@recurrence/SET_MONTH_DAYS', payload }) as const,
  setCount: (payload: number | null) => ({ type: '@recurrence/SET_COUNT', payload }) as const,
  setUntil: (payload: Date) => ({ type: '@recurrence/SET_UNTIL', payload }) as const,
  setUntilType: (payload: RecurrenceUntilType) => ({ type: '@recurrence/SET_UNTIL_TYPE', payload }) as const,
};

export type CustomRecurrenceAction = ReturnType<(typeof actions)[keyof typeof actions]>;

/** What every part of the editor works with. */
export interface EditorProps {
  state: CustomRecurrenceState;
  dispatch: (action: CustomRecurrenceAction) => void;
  /** Sends the statistic that ends with these words. */
  report: (suffix: string) => void;
}

/**
 * A rule with both an end date and a count is shown as ending on the date.
 */
function getUntilType({ until, count }: FormRecurrence): RecurrenceUntilType {
  if (until) return RecurrenceUntilType.DATE;
  return count ? RecurrenceUntilType.COUNT : RecurrenceUntilType.INFINITY;
}

/** An event that does not repeat yet starts from "every week on its day". */
export function getInitialState(given: FormRecurrence | undefined, date: Date): CustomRecurrenceState {
  const weekly = {
    freq: RecurrenceFreq.WEEKLY,
    interval: 1,
    weekdays: toWeekdayEntries([getWeekdayOfDate(date)]),
  };
  // A rule with the frequency "never" is treated like a missing one, as the editor has no such
  // choice.
  const rule = given && given.freq !== 'never' ? given : withRecurrenceDefaults(weekly);
  return {
    recurrence: { ...rule, until: rule.until ? toZonedDate(rule.until) : null },
    untilType: getUntilType(rule),
    date,
    isIntervalValid: true,
    isUntilCountValid: true,
  };
}

export function toFormRecurrence(recurrence: EditedRecurrence): FormRecurrence {
  const { until } = recurrence;
  // Undoes the zone shift made in `getInitialState`. An endless rule keeps its null.
  return { ...recurrence, until: until && toUserZoneIfEnabled(until).toISOString() };
}

export function customRecurrenceReducer(
  state: CustomRecurrenceState,
  { type, payload }: CustomRecurrenceAction,
): CustomRecurrenceState {
  // Merges into the present rule, so fields that an action does not name survive.
  const change = (rule: Partial<EditedRecurrence>, rest?: Partial<CustomRecurrenceState>) => ({
    ...state,
    ...rest,
    recurrence: { ...state.recurrence, ...rule },
  });

  switch (type) {
    case '@recurrence/SET_FREQ':
      // Choosing the same frequency again must not clear the chosen days.
      if (payload === state.recurrence.freq) return state;
      // The days belong to the old frequency: a weekly rule on MO and WE must not carry them into
      // a monthly one.
      return change({ freq: payload, weekdays: null, monthdays: null, months: null });
    case '@recurrence/SET_INTERVAL':
      // Emptying the field only lowers the flag. An interval of 2 stays 2 in the rule, and saving
      // is blocked until a number is back.
      return change(payload === null ? {} : { interval: payload }, { isIntervalValid: payload !== null });
    case '@recurrence/SET_WEEKDAYS':
      return change({ weekdays: payload, monthdays: null });
    case '@recurrence/SET_MONTH_DAYS':
      return change({ monthdays: payload, weekdays: null });
    case '@recurrence/SET_UNTIL_TYPE':
      if (payload === state.untilType) return state;
      // Each end type brings its own value and clears the other: COUNT sets 10 repeats, DATE sets
      // three months after the start, INFINITY sets neither. The flag is raised again, so a count
      // left empty does not block saving after a switch. `addMonths` stays within the target
      // month, so 30 November leads to the last day of February.
      return change(
        {
          until:
            payload === RecurrenceUntilType.DATE ? addMonths(state.date, DEFAULT_MONTHS_UNTIL_END) : null,
          count: payload === RecurrenceUntilType.COUNT ? DEFAULT_COUNT : null,
        },
        { untilType: payload, isUntilCountValid: true },
      );
    case '@recurrence/SET_COUNT':
      return change(payload === null ? {} : { count: payload, until: null }, {
        untilType: RecurrenceUntilType.COUNT,
        isUntilCountValid: payload !== null,
      });
    case '@recurrence/SET_UNTIL':
      // An end date replaces a count, so the two are not both set.
      return change({ until: payload, count: null }, { untilType: RecurrenceUntilType.DATE });
    default:
      return state;
  }
}
