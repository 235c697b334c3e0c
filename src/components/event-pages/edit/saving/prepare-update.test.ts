/*
 * Checks what `prepareUpdate` puts into a save, given an event as it was loaded and as the form
 * shows it. Most cases spread a small change over the same Monday meeting and compare the outcome
 * with `untouched`, the input of a save that changes nothing. The weekday of a series and the
 * booked rooms have tests of their own, since what is sent for them depends on more than a plain
 * difference.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import {
  type EventFormState,
  getDefaultEventFormState,
  virtualAttendeeFromEmail,
} from '@/components/form-model';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { prepareUpdate } from './prepare-update';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

type Change = Partial<EventFormState>;

const blank = getDefaultEventFormState();
const me = { ...virtualAttendeeFromEmail({ email: 'me@korvalo.example' }), isOrganizer: true };
const oleg = virtualAttendeeFromEmail({ email: 'oleg@korvalo.example' });
const olga = virtualAttendeeFromEmail({ email: 'olga@korvalo.example' });
/**
 * The form of a guest in the lists that are sent. The organizer `me` is in the form's list, but
 * not in those.
 */
const toInput = ({ email }: { email: string }) => ({ email, role: 'REQUIRED' });

const hourOn = (day: number) => ({ from: new Date(2027, 2, day, 10), to: new Date(2027, 2, day, 11) });
/**
 * The excluded date is there so that a rule that is sent can be seen to leave it out.
 */
const weeklyOn = (...days: ('MO' | 'TU' | 'FR')[]) =>
  withRecurrenceDefaults({
    freq: 'WEEKLY',
    weekdays: days.map((day) => ({ day, offset: null })),
    exdates: ['x'],
  });

/** On a Monday. */
const meeting: EventFormState = {
  ...blank,
  ...hourOn(15),
  uid: 'A',
  recurrenceID: '2027-03-15T10:00:00+03:00',
  calendar: { ...blank.calendar, uid: 'HOME' },
  title: 'Планёрка',
  description: 'Что решить',
  call: 'https://calls.example/1',
  recurrence: weeklyOn('MO'),
  attendees: [me, oleg],
  reminders: [{ type: 'email', interval: 900 }],
};

/**
 * The time of the series is named in UTC: 10:00 at +03:00 becomes 07:00Z.
 */
const untouched = {
  uri: { uid: 'A', calendar: 'HOME', recurrenceID: '2027-03-15T07:00:00.000Z' },
  event: {},
  calendarType: 'PERSONAL',
  attendees: [],
  initialAttendees: [],
  deletedAttendees: [],
  reInvitedAttendees: [],
  organizer: blank.organizer,
  initialOrganizer: blank.organizer,
};

const { from, to } = hourOn(15);
const later = new Date(2027, 2, 15, 12);

// Emptied fields are sent in ways of their own: the description as empty text, the call as a null
// `url`, the reminders as an empty list. A new end takes the start and `fullDay` with it.
it.each<[string, Change, object]>([
  ['blanks around the title', { title: ' Планёрка ' }, {}],
  ['the title', { title: 'Летучка' }, { event: { title: 'Летучка' } }],
  [
    'the end',
    { to: later },
    { event: { from: from.toISOString(), to: later.toISOString(), fullDay: false } },
  ],
  ['an emptied description', { description: '' }, { event: { description: '' } }],
  ['a removed call', { call: '' }, { event: { call: { url: null } } }],
  [
    'the place',
    { location: { description: 'Кухня', geo: null } },
    { event: { location: { location: { description: 'Кухня', geo: null } } } },
  ],
  ['the last reminder removed', { reminders: undefined }, { reminders: [] }],
  ['the colour', { color: 'G03' }, { color: 'G03' }],
  ['the calendar', { calendar: { ...blank.calendar, uid: 'WORK' } }, { newCalendar: 'WORK' }],
  [
    'no more repeats, on the date that is shown',
    { recurrence: withRecurrenceDefaults() },
    { recurrence: null, event: { from: from.toISOString(), to: to.toISOString(), fullDay: false } },
  ],
  [
    'one guest for another',
    { attendees: [me, olga], deletedAttendees: [oleg.email] },
    { attendees: [toInput(olga)], initialAttendees: [toInput(oleg)], deletedAttendees: [oleg.email] },
  ],
  [
    'a guest invited again',
    { attendees: [me, { ...oleg, isReInvited: true }] },
    { attendees: [toInput(oleg)], initialAttendees: [toInput(oleg)], reInvitedAttendees: [oleg.email] },
  ],
])('a save holds nothing but %s', (_name, change, parts) => {
  // `toStrictEqual` also tells a missing key from one that is undefined, so an unchanged field may
  // not appear at all.
  expect(prepareUpdate(meeting, { ...meeting, ...change }).event).toStrictEqual({ ...untouched, ...parts });
});

describe('the weekday of a series', () => {
  // What the event has before, what the form changes, and the weekdays that are sent; undefined
  // where no rule may be sent. From Monday the 15th to Tuesday the 16th, `MO` gives way to `TU`
  // and `FR` stays. On the 22nd it is Monday again, so there is nothing to send.
  it.each<[string, Change, Change, string[] | undefined]>([
    ['follows a start that moves to another day', {}, hourOn(16), ['TU']],
    ['does so too where the rule names none', { recurrence: weeklyOn() }, hourOn(16), ['TU']],
    ['stays when the start moves by a week', {}, hourOn(22), undefined],
    ['follows among several', { recurrence: weeklyOn('MO', 'FR') }, hourOn(16), ['TU', 'FR']],
    [
      'stays when the start was never on it',
      { recurrence: weeklyOn('FR') },
      { title: 'Летучка', to },
      undefined,
    ],
    ['is the chosen one when the user chose', {}, { ...hourOn(16), recurrence: weeklyOn('FR') }, ['FR']],
  ])('%s', (_name, before, change, days) => {
    const initial = { ...meeting, ...before };
    const { recurrence } = prepareUpdate(initial, { ...initial, ...change }).event;
    if (!days) return expect(recurrence).toBeUndefined();
    expect(recurrence).toMatchObject({ weekdays: days.map((day) => ({ day })) });
    expect(recurrence).not.toHaveProperty('exdates');
  });

  // Midnight in UTC on Tuesday the 16th is 17:00 on Monday in Los Angeles, so the local weekday
  // would leave the rule on `MO`.
  it('is that of the date for whole days, also west of Greenwich', () => {
    vi.stubEnv('TZ', 'America/Los_Angeles');
    const dayOn = (day: number) => ({
      from: new Date(Date.UTC(2027, 2, day)),
      to: new Date(Date.UTC(2027, 2, day + 1)),
    });
    const initial = { ...meeting, ...dayOn(15), fullDay: true };
    expect(prepareUpdate(initial, { ...initial, ...dayOn(16) }).event.recurrence).toMatchObject({
      weekdays: [{ day: 'TU' }],
    });
  });
});

// An empty list is a choice and is sent, while undefined means that the rooms have not come yet,
// and nothing is said of them.
it.each([
  ['given away', [], []],
  ['left alone while they are not known', undefined, undefined],
  ['changed whatever has failed to load since', ['5'], ['5']],
])('booked rooms are %s', async (_name, confrooms, sent) => {
  // The module is imported inside the callback, so that it loads with the flag on; the import at
  // the top has no part in this.
  const withRooms = await loadWithFlags(
    { 'confrooms-using-calendar-form': true },
    () => import('./prepare-update'),
  );
  const booked = { ...meeting, confrooms: ['3'] };
  // The new title gives the save something to hold even where the rooms are left out.
  expect(withRooms.prepareUpdate(booked, { ...booked, title: 'Летучка', confrooms }).event.confrooms).toEqual(
    sent,
  );
});
