/*
 * Builds the options of the two selects in a reminder's row, its channel and its interval. Both
 * lists start from a fixed table and take in what the given reminders already use, so a current
 * value can be found among its options. An interval of 900 seconds travels as the string '900' and
 * is turned back into a number by ReminderRow.
 */
import { formatReminderInterval, type Reminder, ReminderInterval } from '@/components/form-model';
import { ReminderType } from '@/config';
import {
  CUSTOM_REMINDERS,
  CUSTOM_REMINDERS_TOUCH,
  IS_TOUCH,
  PUSH_REMINDERS,
  SMS_REMINDERS,
  WEB_PUSH_REMINDERS,
  ZUNTAL_REMINDERS,
} from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';

export interface ReminderOption<Value extends string = string> {
  value: Value;
  label: string;
}

/**
 * Can't clash with an interval, whose value is a number written as a string.
 */
export const CUSTOM_INTERVAL = 'custom';

const PRESET_INTERVALS = [
  ReminderInterval.IN_THE_MOMENT,
  ReminderInterval.IN_15_MINUTES,
  ReminderInterval.IN_30_MINUTES,
  ReminderInterval.IN_1_HOUR,
  ReminderInterval.IN_1_DAY,
  ReminderInterval.IN_1_WEEK,
];

const CHANNELS = [
  { value: ReminderType.email, label: messages.email, isOn: true },
  { value: ReminderType.zuntal, label: messages.zuntal, isOn: ZUNTAL_REMINDERS },
  { value: ReminderType.sms, label: messages.sms, isOn: SMS_REMINDERS },
  { value: ReminderType.push, label: messages.push, isOn: PUSH_REMINDERS },
  { value: ReminderType.web, label: messages.webPush, isOn: WEB_PUSH_REMINDERS },
];

/** A channel that is switched off stays on offer while a reminder uses it. */
export function buildReminderTypeOptions(reminders: readonly Reminder[]): ReminderOption<ReminderType>[] {
  // Filtering the table keeps its order, whatever the order of the reminders.
  return CHANNELS.filter(({ value, isOn }) => isOn || reminders.some(({ type }) => type === value)).map(
    ({ value, label }) => ({ value, label: formatMessage(label) }),
  );
}

/** The usual intervals and those in use, shortest first. */
export function buildReminderIntervalOptions(reminders: readonly Reminder[]): ReminderOption[] {
  // The set drops an interval that is both preset and in use, or used twice.
  const intervals = new Set([...PRESET_INTERVALS, ...reminders.map(({ interval }) => interval)]);
  // Sorted as numbers, since the default order compares text and would put 3600 before 900.
  const options = [...intervals]
    .sort((first, second) => first - second)
    .map((interval) => ({ value: String(interval), label: formatReminderInterval(interval) }));
  const isCustomOffered = IS_TOUCH ? CUSTOM_REMINDERS_TOUCH : CUSTOM_REMINDERS;
  return isCustomOffered
    ? [...options, { value: CUSTOM_INTERVAL, label: formatMessage(messages.custom) }]
    : options;
}
