import { getMaxSortWeight, type ListedCalendar } from '@/client/models';
import type { CalendarType } from '@/config';
import { createUuid } from '@/foundation/ids';
import type { CalendarFormState } from './calendar-form-model';

/** Tried again as it was, a calendar keeps its uid: the server may have it, and only the answer be lost. */
const uids = new WeakMap<CalendarFormState, string>();

function getUid(state: CalendarFormState): string {
  const uid = uids.get(state) ?? createUuid().toUpperCase();
  uids.set(state, uid);
  return uid;
}

/** What every new calendar is sent with. It comes last among those of its type. */
export function toNewCalendar(
  state: CalendarFormState,
  type: CalendarType,
  calendars: readonly Pick<ListedCalendar, 'type' | 'sortWeight'>[],
) {
  const { title, description, color, freebusyEnabled, reminders } = state;
  return {
    uid: getUid(state),
    sortWeight: getMaxSortWeight(calendars.filter((calendar) => calendar.type === type)) + 1,
    title,
    description,
    color,
    freebusyEnabled,
    reminders: [...reminders],
  };
}
