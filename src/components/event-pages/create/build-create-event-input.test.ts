/*
 * Checks two rules of buildCreateEventInput: a recurrence that ends before the event starts is
 * dropped, and an organizer who is not editable is not sent as an attendee.
 */
import { expect, it } from 'vitest';
import { getDefaultEventFormState, virtualAttendeeFromEmail } from '@/components/form-model';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { buildCreateEventInput } from './build-create-event-input';

it.each([
  ['ends before it begins', '2027-03-18T12:00:00Z', undefined],
  ['ends on its first day', '2027-03-20T02:00:00Z', expect.objectContaining({ freq: 'DAILY' })],
])('of a series that %s, its first time is left at least', (_name, until, recurrence) => {
  // The Date parts are local time and months count from 0, so the event starts on 20 March at
  // 10:00; a series ending on 18 March would not hold even that first time.
  const state = {
    ...getDefaultEventFormState(),
    from: new Date(2027, 2, 20, 10),
    to: new Date(2027, 2, 20, 11),
    recurrence: withRecurrenceDefaults({ freq: 'DAILY', until }),
  };
  expect(buildCreateEventInput(state, undefined).recurrence).toEqual(recurrence);
});

it.each([
  ['only owns the calendar', false, ['guest@x.ru']],
  ['was a guest before the calendar was chosen', true, ['boss@x.ru', 'guest@x.ru']],
])('invites an organizer who %s: %s', (_name, isEditable, invited) => {
  // Between the two cases only isEditable differs; the guest is expected in both, after the
  // organizer.
  const organizer = { ...virtualAttendeeFromEmail({ email: 'boss@x.ru' }), isOrganizer: true, isEditable };
  const attendees = [organizer, virtualAttendeeFromEmail({ email: 'guest@x.ru' })];
  const input = buildCreateEventInput({ ...getDefaultEventFormState(), attendees }, undefined);
  expect(input.attendees?.map(({ email }) => email)).toEqual(invited);
});
