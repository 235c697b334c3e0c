/*
 * Decides which parts of the calendar form are available, from the calendar's type, the user's
 * access and three values of the form. It is a pure function, so a change to those form values can
 * be answered by calling it again. Build constants can switch whole features off whatever the
 * calendar is.
 */
import type { SingleCalendar } from '@/client/models';
import { Access, CalendarType } from '@/config';
import {
  CALDAV_LINK,
  CALENDAR_ATTENDEES,
  SHARED_CLND,
  SHARED_REMINDERS_ENABLED,
  SHARING_CALENDAR_WITH_NO_AUTH_ENABLED,
} from '@/config/constants';
import type { CalendarFormSections } from '../form/calendar-form';
import type { CalendarFormState } from '../form/calendar-form-model';

const FIXED_TITLE_TYPES: readonly CalendarType[] = [CalendarType.ML, CalendarType.TASKS, CalendarType.FAMILY];
/**
 * For these types attendees stay hidden even from someone with full access.
 */
const UNSHARED_TYPES: readonly CalendarType[] = [CalendarType.LOCKED, CalendarType.ML, CalendarType.TASKS];

/** What can be set for a calendar of that type by somebody with that access. */
export function getEditSections(
  { type, access }: Pick<SingleCalendar, 'type' | 'access'>,
  {
    shareReminders,
    receiveSharedReminders,
    attendees,
  }: Pick<CalendarFormState, 'shareReminders' | 'receiveSharedReminders' | 'attendees'>,
): Required<CalendarFormSections> {
  const isOwn = access === Access.FULL;
  const isPersonal = type === CalendarType.PERSONAL;
  const hasEvents = type !== CalendarType.TASKS;
  // Receiving the owner's reminders makes sense for a SHARED calendar alone, so this gates both
  // the block and its list.
  const mayGetReminders = SHARED_REMINDERS_ENABLED && type === CalendarType.SHARED;

  // With shared reminders enabled, a SHARED calendar with WRITE access, shareReminders true and
  // receiveSharedReminders false gets enableReminders true but showReminderList false: the block
  // stays, so that receiving can be turned on again.
  return {
    titleIsEditable: !FIXED_TITLE_TYPES.includes(type),
    enableReminders: (hasEvents && isOwn) || (mayGetReminders && shareReminders),
    enableRemindersEdit: isOwn || (SHARED_REMINDERS_ENABLED && access === Access.WRITE),
    showReminderList: isOwn || (mayGetReminders && receiveSharedReminders),
    enableShareReminders: SHARED_REMINDERS_ENABLED && isPersonal,
    enableReceiveSharedReminders: mayGetReminders,
    enableBusyCheckbox: hasEvents,
    isSharingAvailable: SHARED_CLND && isPersonal,
    isSharingWithoutAuthAvailable: SHARING_CALENDAR_WITH_NO_AUTH_ENABLED && isPersonal,
    // A public calendar names nobody, and its subscribers may invite nobody.
    enableAttendees: CALENDAR_ATTENDEES && !UNSHARED_TYPES.includes(type) && (isOwn || attendees.length > 0),
    enableDescription: hasEvents,
    enableImportLink: type === CalendarType.LOCKED,
    enableCalDavLink: CALDAV_LINK && isPersonal,
  };
}
