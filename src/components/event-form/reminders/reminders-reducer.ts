/*
 * Computes the next list of reminders from an action that adds one at the end, or deletes or
 * changes the one at a given place. Each case returns a new array and leaves the old one as it
 * was.
 */
import type { Reminder } from '@/components/form-model';

export const addReminder = (payload: Reminder) => ({ type: '@reminders/ADD_REMINDER', payload }) as const;
export const deleteReminder = (payload: number) => ({ type: '@reminders/DELETE_REMINDER', payload }) as const;
export const changeReminder = (payload: { index: number; reminder: Reminder }) =>
  ({ type: '@reminders/CHANGE_REMINDER', payload }) as const;

export type RemindersAction = ReturnType<typeof addReminder | typeof deleteReminder | typeof changeReminder>;

export function remindersReducer(
  reminders: readonly Reminder[],
  { type, payload }: RemindersAction,
): Reminder[] {
  switch (type) {
    case '@reminders/ADD_REMINDER':
      return [...reminders, payload];
    case '@reminders/DELETE_REMINDER':
      // By index, since equal reminders can't be told apart by value; an index outside the list,
      // such as -1, removes nothing.
      return reminders.filter((_reminder, index) => index !== payload);
    case '@reminders/CHANGE_REMINDER':
      return reminders.map((reminder, index) => (index === payload.index ? payload.reminder : reminder));
  }
}
