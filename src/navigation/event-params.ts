/*
 * Judges whether unknown values have the shape of a recurrence rule or a list of reminders, so
 * that callers may use them as typed. Small tests are combined into shapes, and matchesShape
 * applies them.
 */
import { RecurrenceFreq, ReminderType, WeekDayName } from '@/config';
import { isDateText, isNumber, listOf, matchesShape } from '@/foundation/guards';
import { pickEnumValue } from './pick-enum-value';

/** A recurrence rule as an address carries it: every member present, null where it says nothing. */
export interface RecurrenceParam {
  freq: RecurrenceFreq;
  interval: number | null;
  count: number | null;
  until: string | null;
  months: number[] | null;
  monthdays: number[] | null;
  weekdays: { day: WeekDayName; offset: number | null }[] | null;
}

export interface ReminderParam {
  type: ReminderType;
  /** Seconds before the start. */
  interval: number;
}

type Test = (value: unknown) => boolean;

/**
 * Widens a test to let null through as well; undefined still has to pass the inner test.
 */
const orNull =
  (test: Test): Test =>
  (value) =>
    value === null || test(value);

/**
 * Keep it in step with RecurrenceParam by hand: the compiler takes the type guard at its word.
 */
const recurrenceShape = {
  freq: (value: unknown) => Boolean(pickEnumValue(RecurrenceFreq, value)),
  interval: orNull(isNumber),
  count: orNull(isNumber),
  until: orNull(isDateText),
  months: orNull(listOf(isNumber)),
  monthdays: orNull(listOf(isNumber)),
  weekdays: orNull(
    listOf((weekday) =>
      matchesShape(weekday, {
        day: (day) => Boolean(pickEnumValue(WeekDayName, day)),
        offset: orNull(isNumber),
      }),
    ),
  ),
};

export function isRecurrenceParam(value: unknown): value is RecurrenceParam {
  return matchesShape(value, recurrenceShape);
}

/**
 * The enum member that is found serves only as a yes or no; the value itself is not converted.
 */
export function isReminderParams(value: unknown): value is ReminderParam[] {
  return listOf((reminder) =>
    matchesShape(reminder, {
      type: (type) => Boolean(pickEnumValue(ReminderType, type)),
      interval: isNumber,
    }),
  )(value);
}
