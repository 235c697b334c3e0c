/*
 * Checks the text, the retry flag and the test id that the calendar error tables give for the same
 * kinds of failure, and how people who could not be added are named.
 */
import { ApolloError } from '@apollo/client/core';
import { expect, it } from 'vitest';
import { markNetworkError } from '@/foundation/errors';
import { changeCalendarErrors, createCalendarErrors } from './calendar-errors';
import { formatFailedAttendeesText } from './failed-attendees';

/**
 * It carries no `extraInfo`, so the list of failed attendees is empty.
 */
const refusal = (message: string) => new ApolloError({ graphQLErrors: [{ message }] });
const FAILED = 'Не смогли сохранить календарь';

// Without names both tables fall back to the general text, but a created calendar still forbids a
// retry, while a failed change allows one.
it.each([
  ['no error', createCalendarErrors, undefined, FAILED, true, 'create-clnd-error-message'],
  [
    'a bare list of errors',
    changeCalendarErrors,
    [{ message: 'no' }],
    FAILED,
    true,
    'change-clnd-saved-error-message',
  ],
  [
    'no network',
    createCalendarErrors,
    markNetworkError(refusal('no'), true),
    'Подключитесь к интернету, чтобы создать календарь',
    true,
    'network-error-message',
  ],
  [
    'a calendar made without attendees whom nobody names',
    createCalendarErrors,
    refusal('partial update of attendees'),
    FAILED,
    false,
    'create-clnd-error-message',
  ],
  [
    'an unknown attendee whom nobody names',
    changeCalendarErrors,
    refusal('attendee was not found by value x'),
    FAILED,
    true,
    'attendee-error-message',
  ],
])('%s', (_name, table, error, errorText, allowRetry, testId) => {
  expect([table.getErrorData(error), table.getErrorTestId(error)]).toEqual([
    { errorText, allowRetry },
    testId,
  ]);
});

// 40 letters are cut to 32 before the dots. Of seven names five are shown and 2 counted, and the
// verb follows the number of people.
it.each([
  [['a'.repeat(40)], `A${'a'.repeat(31)}... пока не пользуется`],
  [[...'abc'], 'A, b и c пока не пользуются'],
  [[...'abcdefg'], 'A, b, c, d, e и ещё 2 пока не пользуются'],
])('names %j', (emails, text) => {
  expect(formatFailedAttendeesText(emails.map((email) => ({ email })))).toBe(`${text} Календарем Korvalo`);
});
