/*
 * Feeds isGone errors shaped like a failed GraphQL request, and one plain Error, to check which
 * server texts count as gone and that a forbidden part overrules them.
 */
import { expect, it } from 'vitest';
import { EVENT_NOT_FOUND, isGone, NO_ACCESS } from './is-gone';

/**
 * Joined, the message starts like the first part alone, so a later part is found only through
 * graphQLErrors.
 */
const refuse = (...messages: string[]) => ({
  message: messages.join('\n'),
  graphQLErrors: messages.map((message) => ({ message })),
});

it.each([
  ['an event that is gone', refuse(`${EVENT_NOT_FOUND}lunch`, 'another'), true],
  ['a calendar that is gone', refuse(NO_ACCESS), true],
  [
    'a refusal, whose other parts miss what it was to make',
    refuse('forbidden', `${EVENT_NOT_FOUND}new`),
    false,
  ],
  [
    'a later time that is gone, and what was to be made of it',
    refuse('invalid', `${EVENT_NOT_FOUND}new`),
    true,
  ],
  ['an error of the page', new Error(`${EVENT_NOT_FOUND}lunch`), true],
])('tells what is gone by what the server says: %s', (_case, error, expected) => {
  expect(isGone(error)).toBe(expected);
});
