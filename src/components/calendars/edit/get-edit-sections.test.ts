import { expect, it } from 'vitest';
import { Access, CalendarType } from '@/config';
import { getEditSections } from './get-edit-sections';

it.each([
  [
    CalendarType.TASKS,
    Access.FULL,
    {
      titleIsEditable: false,
      enableReminders: false,
      enableBusyCheckbox: false,
      enableDescription: false,
      enableAttendees: false,
    },
  ],
  [
    CalendarType.LOCKED,
    Access.READ,
    { titleIsEditable: true, enableImportLink: true, enableAttendees: false, enableCalDavLink: false },
  ],
  [
    CalendarType.SHARED,
    Access.WRITE,
    { enableReminders: false, enableAttendees: true, enableCalDavLink: false },
  ],
  [
    CalendarType.PERSONAL,
    Access.FULL,
    { enableReminders: true, enableRemindersEdit: true, enableAttendees: true, enableCalDavLink: true },
  ],
])('the settings of a %s calendar', (type, access, expected) => {
  expect(
    getEditSections({ type, access }, { shareReminders: true, receiveSharedReminders: true }),
  ).toMatchObject(expected);
});
