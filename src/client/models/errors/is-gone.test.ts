import { expect, it } from 'vitest';
import { EVENT_NOT_FOUND, isGone, NO_ACCESS } from './is-gone';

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
  ['an error of the page', new Error(`${EVENT_NOT_FOUND}lunch`), true],
])('tells what is gone by the first reason: %s', (_case, error, expected) => {
  expect(isGone(error)).toBe(expected);
});
