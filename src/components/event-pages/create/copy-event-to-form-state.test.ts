/*
 * Pins down what a copy takes from its original and what it gets anew. The cases share one
 * original, a daily meeting of a colleague and the user, and vary its calendar, guests or length.
 * The last one passes the copy through OpenEvent, where it has to give way to the user's own
 * edits.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import {
  type EventFormState,
  getDefaultEventFormState,
  OpenEvent,
  virtualAttendeeFromEmail,
} from '@/components/form-model';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { copyEventToFormState } from './copy-event-to-form-state';

// At ten past noon the next free hour is 13:00, which the expected times below rely on.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 17, 12, 10) }));
afterEach(() => vi.useRealTimers());

const user = { email: 'me@korvalo.example', name: 'Я' };
/**
 * Built while the module loads, before the hook stops the clock, so no time in it stems from the
 * stopped one.
 */
const opened = getDefaultEventFormState();
const original: EventFormState = {
  ...opened,
  uid: 'A',
  title: 'Планёрка',
  description: 'Что решить',
  calendar: { ...opened.calendar, uid: 'WORK' },
  recurrence: withRecurrenceDefaults({ freq: 'DAILY' }),
  note: { uid: 'NOTE' },
  attendees: [
    {
      ...virtualAttendeeFromEmail({ email: 'oleg@korvalo.example', status: 'accepted' }, '1'),
      isOrganizer: true,
    },
    virtualAttendeeFromEmail({ email: 'Me@Korvalo.example' }),
  ],
};

it("makes a single event of the user's own, to which the former organizer is invited", () => {
  // This calendar does not count as a colleague's, so the user is dropped from the guests although
  // the address differs in case. One guest and the organizer make 2.
  const copy = copyEventToFormState(opened, original, user);
  expect(copy).toMatchObject({
    uid: '',
    title: 'Планёрка',
    from: new Date(2027, 2, 17, 13),
    to: new Date(2027, 2, 17, 13, 30),
    recurrence: { freq: 'never' },
    note: null,
    organizer: user,
    attendeesCount: 2,
    attendees: [{ email: 'oleg@korvalo.example', isOrganizer: false, isEditable: true }],
  });
  // toMatchObject would let an extra status pass. Oleg accepted the original, not the copy.
  expect(copy.attendees[0]).not.toHaveProperty('status');
});

it("keeps the user among the guests of a meeting in a colleague's calendar", () => {
  // Another owner's address makes the calendar shared: both guests stay, and with the organizer
  // the count is 2 + 1 = 3.
  const calendar = {
    ...original.calendar,
    owner: { ...original.calendar.owner, email: 'oleg@korvalo.example' },
  };
  const { attendees, attendeesCount } = copyEventToFormState(opened, { ...original, calendar }, user);
  expect(attendees.map(({ email }) => email)).toEqual(['oleg@korvalo.example', 'Me@Korvalo.example']);
  expect(attendeesCount).toBe(3);
});

it('invites nobody to a copy of an event without guests', () => {
  // Only the organizer is left, who must not turn into a guest of the copy. The count of 1 is the
  // new organizer.
  const attendees = original.attendees.slice(0, 1);
  const copy = copyEventToFormState(opened, { ...original, attendees, attendeesCount: 1 }, user);
  expect(copy).toMatchObject({ attendees: [], attendeesCount: 1 });
});

it('puts a copy of whole days on today', () => {
  // Whole days are stored as UTC midnights with the end exclusive, so 17 to 18 March is one day.
  expect(copyEventToFormState(opened, { ...original, fullDay: true }, user)).toMatchObject({
    from: new Date('2027-03-17T00:00Z'),
    to: new Date('2027-03-18T00:00Z'),
  });
});

it('leaves what the user has done while the original was on its way', () => {
  const file = (name: string) => ({ filename: name, shareID: name, size: 1, url: null });
  const form = new OpenEvent(opened);
  // What comes through receive yields to a later receive, what comes through change does not.
  form.receive((state) => ({ ...state, calendar: { ...state.calendar, uid: 'HOME' } }));
  form.change((state) => ({ ...state, title: 'Своё', to: new Date(2030, 0), attaches: [file('Своё')] }));
  const withFile = { ...original, attaches: [file('План')] };
  form.receive((state) => copyEventToFormState(state, withFile, user));
  // Only the end was changed, yet the start stays with it, and the files of both sides are joined.
  expect(form.getShown()).toMatchObject({
    title: 'Своё',
    from: opened.from,
    to: new Date(2030, 0),
    description: 'Что решить',
    // The form had picked one by itself.
    calendar: { uid: 'WORK' },
    attaches: [file('Своё'), file('План')],
  });
});
