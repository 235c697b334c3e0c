/*
 * Checks which settings are offered for five pairs of calendar type and access. Only the fields
 * named in a row are compared, since toMatchObject ignores the rest.
 */
import { expect, it } from 'vitest';
import { Access, CalendarType } from '@/config';
import { toOwnerEntry } from '../form/access/access-entries';
import { getEditSections } from './get-edit-sections';

const oleg = toOwnerEntry({ email: 'oleg@korvalo.example', name: 'Олег Белов' });

// The rows depend on the build's constants: reminders of the SHARED row are off only while
// SHARED_REMINDERS_ENABLED is off, because shareReminders is true here.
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
  [CalendarType.HOLIDAYS, Access.READ, { enableDescription: true, enableAttendees: false }],
  [
    CalendarType.PERSONAL,
    Access.FULL,
    { enableReminders: true, enableRemindersEdit: true, enableAttendees: true, enableCalDavLink: true },
  ],
])('the settings of a %s calendar', (type, access, expected) => {
  // Someone without full access sees attendees only if the list is not empty, so the SHARED row
  // needs one entry.
  const attendees = type === CalendarType.SHARED ? [oleg] : [];
  expect(
    getEditSections({ type, access }, { shareReminders: true, receiveSharedReminders: true, attendees }),
  ).toMatchObject(expected);
});
