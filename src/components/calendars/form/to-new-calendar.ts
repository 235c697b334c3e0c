import { getMaxSortWeight, type ListedCalendar } from '@/client/models';
import type { CalendarType } from '@/config';
import type { CalendarFormState } from './calendar-form-model';

/** What every new calendar is sent with. It comes last among those of its type. */
export function toNewCalendar(
  uid: string,
  { title, description, color, freebusyEnabled, reminders }: CalendarFormState,
  type: CalendarType,
  calendars: readonly Pick<ListedCalendar, 'type' | 'sortWeight'>[],
) {
  return {
    uid,
    sortWeight: getMaxSortWeight(calendars.filter((calendar) => calendar.type === type)) + 1,
    title,
    description,
    color,
    freebusyEnabled,
    reminders: [...reminders],
  };
}
