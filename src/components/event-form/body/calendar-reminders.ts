import type { DetailedCalendar } from '@/client/models';
import {
  areRemindersChanged,
  type EventFormMode,
  type EventFormState,
  type FormCalendar,
  filterFormReminders,
  type Reminder,
} from '@/components/form-model';
import { Access, AttendeeStatus, CalendarType, NEW_TASKS_CALENDAR_UID } from '@/config';
import { SHARED_REMINDERS_ENABLED } from '@/config/constants';

type RemindingCalendar = FormCalendar &
  Pick<DetailedCalendar, 'reminders' | 'shareReminders' | 'receiveSharedReminders'>;

const isShared = ({ type }: FormCalendar) => SHARED_REMINDERS_ENABLED && type === CalendarType.SHARED;

/** The owner shares the calendar's reminders and the person accepts them. */
export function hasSharedReminders(calendar: RemindingCalendar): boolean {
  return isShared(calendar) && calendar.shareReminders && calendar.receiveSharedReminders;
}

export function isReminderListShown(calendar: DetailedCalendar): boolean {
  return calendar.access === Access.FULL || (isShared(calendar) && calendar.receiveSharedReminders);
}

export const isSilent = (calendar: RemindingCalendar) => isShared(calendar) && !hasSharedReminders(calendar);

/** Nothing where it has none: an empty list would say that the person wants none in any calendar. */
const getOwnReminders = ({ reminders }: RemindingCalendar): Reminder[] | undefined =>
  reminders?.length ? filterFormReminders(reminders) : undefined;

const getCalendarReminders = (calendar: RemindingCalendar) =>
  isSilent(calendar) ? [] : getOwnReminders(calendar);

/** Those of the new calendar, unless the event has been saved with some or the person wants others than the old one's. */
export function moveReminders(
  mode: EventFormMode,
  {
    reminders,
    calendar,
  }: { reminders: EventFormState['reminders']; calendar: RemindingCalendar | undefined },
  to: RemindingCalendar,
): EventFormState['reminders'] {
  const isSaved = mode === 'edit' && reminders?.length;
  const isChosen = isSaved || areRemindersChanged(calendar && getCalendarReminders(calendar), reminders);
  return isChosen && !isSilent(to) ? reminders : getCalendarReminders(to);
}

export interface FillFacts {
  mode: EventFormMode;
  status?: AttendeeStatus;
  state: EventFormState;
  calendar: RemindingCalendar;
}

/** What a form that has just opened takes from its calendar; null for nothing. */
export function getCalendarFill({
  mode,
  status,
  state,
  calendar,
}: FillFacts): Partial<EventFormState> | null {
  // A draft may name one that is gone by now. The one for the first task is yet to be made.
  const isKnown = [calendar.uid, NEW_TASKS_CALENDAR_UID].includes(state.calendar.uid);
  const needsCalendar = mode === 'create' && !isKnown;
  // Without its calendar a new event could never be saved, whichever rule gives it its reminders.
  const fill = needsCalendar ? { calendar } : {};
  const own = getOwnReminders(calendar);

  if (mode === 'create' && isSilent(calendar)) return { ...fill, reminders: [] };
  // Saved with the answer, and so only where the person has set none for the invitation.
  if (status === AttendeeStatus.NEEDS_ACTION && own)
    return { ...fill, reminders: state.reminders?.length ? state.reminders : own };
  // A shared calendar may have taken none: then nobody has wanted the list to be empty.
  const isChosen = Boolean(state.reminders?.length) || !isShared(state.calendar);
  const reminders = isChosen ? (state.reminders ?? own) : own;
  return needsCalendar ? { ...fill, reminders } : null;
}
