/*
 * Turns the form's state into the input for creating a personal calendar.
 */
import type { ListedCalendar, NewCalendar } from '@/client/models';
import { Access, AccessInput, CalendarType } from '@/config';
import { SHARED_REMINDERS_ENABLED } from '@/config/constants';
import type { CalendarFormState } from '../form/calendar-form-model';
import { toNewCalendar } from '../form/to-new-calendar';

export function buildCalendarInput(
  uid: string,
  state: CalendarFormState,
  calendars: readonly Pick<ListedCalendar, 'type' | 'sortWeight'>[],
): NewCalendar {
  // The owner is known only by full access, so any entry with it is dropped.
  const guests = state.attendees.filter(({ access }) => access !== Access.FULL);
  // Attendees come last to win over those of the spread. With the flag off, `shareReminders` is
  // absent altogether.
  return {
    ...toNewCalendar(uid, state, CalendarType.PERSONAL, calendars),
    ...(SHARED_REMINDERS_ENABLED && { shareReminders: state.shareReminders }),
    attendees: guests.map(({ user, access }) => ({
      ...user,
      access: access === Access.READ ? AccessInput.READ : AccessInput.WRITE,
    })),
  };
}
