/*
 * Defines what a reminder is, which ones a new list starts from, and which of them the form shows
 * under the current configuration.
 */
import { ReminderType } from '@/config';
import { WEB_PUSH_REMINDERS } from '@/config/constants';

export interface Reminder {
  /** Seconds before the start. */
  interval: number;
  type: ReminderType;
}

/**
 * All in seconds, like the interval of a reminder.
 */
export const ReminderInterval = {
  IN_THE_MOMENT: 0,
  IN_5_MINUTES: 300,
  IN_15_MINUTES: 900,
  IN_30_MINUTES: 1800,
  IN_1_HOUR: 3600,
  IN_1_DAY: 86_400,
  IN_1_WEEK: 604_800,
} as const;
export type ReminderInterval = (typeof ReminderInterval)[keyof typeof ReminderInterval];

export const DEFAULT_REMINDERS: readonly [Reminder, Reminder] = [
  { interval: ReminderInterval.IN_15_MINUTES, type: ReminderType.email },
  { interval: ReminderInterval.IN_THE_MOMENT, type: ReminderType.email },
];

export function isReminderShown({ type }: Reminder): boolean {
  // Web reminders are hidden unless the flag is on; other types are shown either way.
  return WEB_PUSH_REMINDERS || type !== ReminderType.web;
}

/** The reminders that the form shows, in a form that may be sent back. */
export function filterFormReminders(reminders: readonly Reminder[]): Reminder[] {
  // Builds new objects from the two fields, so anything else that a reminder carries at runtime is
  // left behind.
  return reminders.filter(isReminderShown).map(({ interval, type }) => ({ interval, type }));
}
