/*
 * Checks the warnings about a meeting and the decision taken when its form closes. Both tables lay
 * a few fields over one base event, so a row shows just what matters to it. Messages are compared
 * as the formatted Russian texts.
 */
import { expect, it } from 'vitest';
import {
  type EventFormState,
  getDefaultEventFormState,
  virtualAttendeeFromEmail,
} from '@/components/form-model';
import { CloseDecision, getCloseDecision } from './get-close-decision';
import { getEventWarnings } from './get-event-warnings';

type Fields = Partial<EventFormState>;

/**
 * The addresses differ by index. The rows for new events rely on none of these people counting as
 * the organizer.
 */
const people = (count: number): Fields => ({
  attendees: Array.from({ length: count }, (_, index) =>
    virtualAttendeeFromEmail({ email: `${index}@x.ru` }),
  ),
});
/**
 * One attendee who is the organizer: a new event with nobody else in it.
 */
const owner: Fields = {
  attendees: [{ ...virtualAttendeeFromEmail({ email: 'owner@x.ru' }), isOrganizer: true }],
};
/**
 * The start is a fixed day in the past, so the warning about today appears only in rows that set
 * their own start.
 */
const event = {
  ...getDefaultEventFormState(),
  title: 'Обед',
  description: 'Суп',
  from: new Date(2020, 0, 1),
};
const empty = { title: '', description: '' };

// The boolean is warnsOfEmptyDescription. For the limit of 8, seven guests and the organizer make
// 8, which is allowed; eight guests make 9 and bring the warning. In "edit" mode the organizer is
// among the attendees, so people(1) means nobody else.
it.each<[string, 'create' | 'edit', Fields, boolean, string[]]>([
  ['today', 'create', { ...people(1), from: new Date() }, true, ['Начало уже сегодня']],
  ['the organizer alone', 'edit', { ...people(1), ...empty }, true, []],
  ['the organizer of a new event alone', 'create', { ...owner, from: new Date() }, true, []],
  ['no title', 'edit', { ...people(2), title: '' }, true, ['Нет названия']],
  ['no description', 'edit', { ...people(2), description: '' }, true, ['Нет описания']],
  ['neither', 'edit', { ...people(2), ...empty }, true, ['Нет названия и описания']],
  ['neither, where only titles are watched', 'edit', { ...people(2), ...empty }, false, []],
  ['seven guests', 'create', people(7), true, []],
  ['eight', 'create', people(8), true, ['Больше 8 участников']],
])('warnings: %s', (_name, mode, fields, warnsOfEmptyDescription, expected) => {
  const settings = { warnsOfEmptyTitle: true, warnsOfEmptyDescription, attendeesMaxCount: 8 };
  expect(getEventWarnings({ ...event, ...fields }, mode, settings).warningMessages).toEqual(expected);
});

// The first set of fields is the form as opened, the second what was changed since. The row with a
// new title and one person expects Save, so isAttendeesChanged must be false for that change.
it.each<[string, 'create' | 'edit', Fields, Fields, boolean, keyof typeof CloseDecision]>([
  ['an invalid form', 'edit', {}, { title: 'Ужин' }, false, 'Close'],
  ['an untouched one', 'edit', {}, {}, true, 'Close'],
  ['a new event with only a colour', 'create', {}, { color: 'G01' }, true, 'Close'],
  ['a new event with a title', 'create', {}, { title: 'Ужин', ...people(1) }, true, 'Save'],
  ['a new meeting', 'create', {}, people(2), true, 'OpenPopup'],
  ["a meeting's colour", 'edit', people(3), { color: 'G01' }, true, 'Save'],
  ["a meeting's title", 'edit', people(3), { title: 'Ужин' }, true, 'OpenPopup'],
])('closing: %s', (_name, mode, before, changes, isValid, expected) => {
  const initialFormState = { ...event, ...before };
  const currentFormState = { ...initialFormState, ...changes };
  // The table names the decision by its key, which reads better in a row than the number behind
  // it.
  expect(getCloseDecision({ mode, isValid, initialFormState, currentFormState })).toBe(
    CloseDecision[expected],
  );
});
