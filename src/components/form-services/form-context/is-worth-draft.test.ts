/*
 * Runs one table of cases through the draft decision. Each row overrides parts of a common base: a
 * form opened for 13:00 at 12:10, now in calendar A, which is also the one that the form chose by
 * itself.
 */
import { expect, it } from 'vitest';
import { type EventFormState, getDefaultEventFormState } from '@/components/form-model';
import { type DraftFacts, isWorthDraft } from './is-worth-draft';

const blank = getDefaultEventFormState();
/**
 * Months count from zero, so this is 17 March. At 12:10 the default start is the next full hour,
 * 13:00, which makes this form blank; at 9:10 it would be 10:00, and 13:00 differs.
 */
const opened = { ...blank, from: new Date(2027, 2, 17, 13) };
const inCalendar = (uid: string) => ({ calendar: { ...blank.calendar, uid } });
const byLink = { forDraft: true, createContent: 'android_internal_link' };

it.each<[string, Partial<EventFormState>, Partial<DraftFacts>, boolean]>([
  ['untouched', {}, {}, false],
  ['with a title', { title: 'Обед' }, {}, true],
  ['with other reminders alone', { reminders: [{ type: 'sms', interval: 0 }] }, {}, false],
  ['in another calendar', inCalendar('B'), {}, true],
  ['still without calendars', { title: 'Обед', ...inCalendar('') }, {}, false],
  [
    'without calendars, offline',
    { title: 'Обед', ...inCalendar('') },
    { isWaitingForCalendars: false },
    true,
  ],
  ['opened from outside', {}, { forDraft: true }, true],
  ['opened blank by a link of the app', {}, byLink, false],
  ['opened by such a link for another hour', {}, { ...byLink, now: new Date(2027, 2, 17, 9, 10) }, true],
])('%s', (_name, fields, facts, expected) => {
  const isWorth = isWorthDraft({
    initial: opened,
    current: { ...opened, ...inCalendar('A'), ...fields },
    firstCalendarUid: 'A',
    forDraft: false,
    createContent: undefined,
    isWaitingForCalendars: true,
    now: new Date(2027, 2, 17, 12, 10),
    ...facts,
  });
  expect(isWorth).toBe(expected);
});
