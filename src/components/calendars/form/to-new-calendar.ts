import { getMaxSortWeight, type ListedCalendar } from '@/client/models';
import type { CalendarType } from '@/config';
import { createUuid } from '@/foundation/ids';
import type { CalendarFormState } from './calendar-form-model';

/** What every new calendar is sent with. It comes last among those of its type. */
export function toNewCalendar(
  state: CalendarFormState,
  type: CalendarType,
  calendars: readonly Pick<ListedCalendar, 'type' | 'sortWeight'>[],
) {
  const { title, description, color, freebusyEnabled, reminders } = state;
  return {
    uid: createUuid().toUpperCase(),
    sortWeight: getMaxSortWeight(calendars.filter((calendar) => calendar.type === type)) + 1,
    title,
    description,
    color,
    freebusyEnabled,
    reminders: [...reminders],
  };
}
