/*
 * Builds subjects from request names and variables and asks `isTied` about pairs of them. Requests
 * about events yield uids of events and calendars, those about a calendar itself only uids of
 * calendars, so the table has to cover ties through either.
 */
import { expect, it } from 'vitest';
import { getSubject, isTied } from './change-subject';

const create = (uid: string, calendar: string) =>
  getSubject({
    name: 'CreateEvent',
    variables: { input: { uid, calendar, attendees: [{ email: 'a@b.c' }] } },
  });
/**
 * Names two events, `series` by `uid` and `rest` by `newUID`, so it is tied to a change of either.
 * The title reads like a uid but is not collected, since the member's name decides.
 */
const split = getSubject({
  name: 'UpdateEvent',
  variables: { oldUri: { uid: 'series', calendar: 'own' }, newUID: 'rest', event: { title: 'series' } },
});
const ofCalendar = (name: string, variables: object, text?: string) =>
  getSubject({ name, variables, ...(text && { text }) });
/**
 * With empty variables the uid can come only from the text, where the pattern finds `own`.
 */
const addMember = ofCalendar(
  'UpdateCalendarAttendees',
  {},
  'mutation UpdateCalendarAttendees { addAttendee0: appendCalendarAttendee(uid: "own", attendee: {}) { user } }',
);

it.each([
  ['two events of one calendar', create('a', 'own'), create('b', 'own'), false],
  ['a series and what was split from it', split, create('rest', 'own'), true],
  [
    'a new event and its reminders',
    create('a', 'own'),
    getSubject({ name: 'UpdateEvent', variables: { remindersInput: { event: 'a', calendar: 'own' } } }),
    true,
  ],
  [
    'a new calendar and an event in it',
    ofCalendar('CreateCalendar', { input: { uid: 'new' } }),
    create('a', 'new'),
    true,
  ],
  [
    'an event and the end of its calendar',
    create('a', 'own'),
    ofCalendar('DeleteCalendar', { uid: 'own' }),
    true,
  ],
  [
    'an event and the colour of its calendar',
    create('a', 'own'),
    ofCalendar('UpdateCalendar', { uid: 'own', calendar: {} }),
    false,
  ],
  [
    'the colour and the members of one calendar',
    ofCalendar('UpdateCalendar', { uid: 'own', calendar: {} }),
    addMember,
    true,
  ],
])('knows whether the order matters of %s', (_name, first, second, expected) => {
  // An order that matters does so from either side, hence the same result twice.
  expect([isTied(first, second), isTied(second, first)]).toEqual([expected, expected]);
});
