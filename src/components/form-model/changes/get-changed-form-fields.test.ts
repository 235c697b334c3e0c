/*
 * Pins down which edits count as a change of the form and which leave it as it was. Each case lays
 * two sets of overrides on the same blank state and compares the results, so the fields it does
 * not mention are equal on both sides. Many cases expect an empty list: there the values differ as
 * data but mean the same event.
 */
import { expect, it } from 'vitest';
import { DEFAULT_RECURRENCE, type FormRecurrence } from '@/components/recurrence';
import { type EventFormState, getDefaultEventFormState } from '../event-form-state';
import { virtualAttendeeFromEmail } from '../form-attendee';
import { getChangedFormFields } from './get-changed-form-fields';

type Fields = Partial<EventFormState>;

/**
 * Months count from 0, so this is noon on 17 March 2027, local time. The cases with monthdays [17]
 * and months [3] are equal to a bare rule only because of this date.
 */
const blank = { ...getDefaultEventFormState(), from: new Date(2027, 2, 17, 12) };
const [anna, oleg] = [{ email: 'anna@x.ru' }, { email: 'oleg@x.ru' }].map((who) =>
  virtualAttendeeFromEmail(who),
);
if (!anna || !oleg) throw new Error('No attendees');
const mail = (...intervals: number[]): Fields => ({
  reminders: intervals.map((interval) => ({ interval, type: 'email' })),
});
/**
 * Yearly rather than weekly: a weekly rule without weekdays takes the weekday of the start, so an
 * empty list and a missing one would compare as equal.
 */
const rule = (fields: Partial<FormRecurrence>): Fields => ({
  recurrence: { ...DEFAULT_RECURRENCE, freq: 'YEARLY', ...fields },
});
const calendar = (uid: string): Fields => ({ calendar: { ...blank.calendar, uid } });
const cachedNote = { uid: 'N', __typename: 'Note' };

// A row holds the name, the overrides before and after, and the fields expected to differ. An
// override replaces the whole field, and {} keeps the blank one.
it.each<[string, Fields, Fields, string[]]>([
  ['blanks around a title', { title: 'Обед' }, { title: ' Обед ' }, []],
  ['the organizer appearing alone', {}, { attendees: [anna] }, []],
  [
    'the organizer joining the guests of a copy',
    { attendees: [oleg] },
    { attendees: [{ ...anna, isOrganizer: true }, oleg] },
    [],
  ],
  ['a second attendee', {}, { attendees: [anna, oleg] }, ['attendees']],
  ['one attendee for another', { attendees: [anna] }, { attendees: [oleg] }, ['attendees']],
  ['a role', { attendees: [anna] }, { attendees: [{ ...anna, role: 'OPTIONAL' }] }, ['attendees']],
  ['a new invitation', {}, { attendees: [{ ...anna, isReInvited: true }] }, ['attendees']],
  ['the order of reminders', mail(900, 0), mail(0, 900), []],
  ['one of two equal reminders', mail(900, 900), mail(900, 0), ['reminder']],
  ['no reminders, said otherwise', {}, mail(), []],
  ['the first calendar of a new event', {}, calendar('A'), []],
  ['another calendar', calendar('A'), calendar('B'), ['calendar']],
  ['an interval of one, spelled out', rule({}), rule({ interval: 1, count: 0 }), []],
  ['an endless series cut to one occurrence', rule({}), rule({ count: 1 }), ['recurrence']],
  ['the day and month of the start, spelled out', rule({}), rule({ monthdays: [17], months: [3] }), []],
  ['the month before', rule({}), rule({ months: [2] }), ['recurrence']],
  ['an empty list of weekdays', rule({}), rule({ weekdays: [] }), ['recurrence']],
  ['excluded dates', rule({}), rule({ exdates: ['2028-03-17'] }), []],
  ['rooms while their form is off', {}, { confrooms: ['1'] }, []],
  ['what the cache adds', { note: cachedNote }, { note: { uid: 'N' } }, []],
  [
    'several, in their order',
    {},
    { title: 'Обед', color: 'G01', fullDay: true, call: 'x' },
    ['fullDay', 'color', 'call', 'title'],
  ],
])('%s', (_name, before, after, expected) => {
  // The order is compared too: the last row sets the title first and still expects it at the end,
  // where the table of comparisons has it.
  expect(getChangedFormFields({ ...blank, ...before }, { ...blank, ...after })).toEqual(expected);
});

it('leaves out the fields that it is told to', () => {
  expect(getChangedFormFields(blank, { ...blank, title: 'Обед', call: 'x' }, ['title'])).toEqual(['call']);
});
