/*
 * Pins down how `buildCalendarInput` places a new calendar, whom it sends as attendees and when it
 * leaves out shared reminders.
 */
import { expect, it } from 'vitest';
import { Access, CalendarType } from '@/config';
import { toOwnerEntry } from '../form/access/access-entries';
import { DEFAULT_CALENDAR_FORM_STATE } from '../form/calendar-form-model';
import { buildCalendarInput } from './build-calendar-input';

it('a new calendar comes after the personal ones, and is sent without its owner', () => {
  const attendees = [
    toOwnerEntry({ email: 'me@x.ru', name: 'Me' }),
    { user: { email: 'olga@x.ru', name: 'Olga' }, access: Access.READ },
  ];
  const state = { ...DEFAULT_CALENDAR_FORM_STATE, attendees };
  // The highest personal weight is 4, so 5 is expected. Counting the imported calendar's 9 would
  // give 10.
  const personal = [1, 4, 2].map((sortWeight) => ({ type: CalendarType.PERSONAL, sortWeight }));
  const imported = { type: CalendarType.LOCKED, sortWeight: 9 };

  const input = buildCalendarInput('TRIPS', state, [...personal, imported]);
  expect(input).toMatchObject({
    uid: 'TRIPS',
    sortWeight: 5,
    attendees: [{ email: 'olga@x.ru', access: 'READ' }],
  });
  expect(input).not.toHaveProperty('shareReminders');
  // With no personal calendar to follow, the weights start at 1.
  expect(buildCalendarInput('TRIPS', state, [imported])).toMatchObject({ sortWeight: 1 });
});
