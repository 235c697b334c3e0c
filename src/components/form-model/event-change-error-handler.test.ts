import { ApolloError } from '@apollo/client';
import { expect, it } from 'vitest';
import { eventChangeErrorHandler } from './event-change-error-handler';

const refused = (...texts: string[]) =>
  new ApolloError({ graphQLErrors: texts.map((message) => ({ message })) });

it.each([
  [refused('event was not found by value 42'), 'Не удалось найти событие'],
  [
    refused('other', 'attendee already invited in ics request event'),
    'Этот пользователь уже приглашён на встречу',
  ],
  [refused('other'), 'Не смогли сохранить изменения'],
])('%s', (error, text) => {
  expect(eventChangeErrorHandler.getErrorMessage(error)).toBe(text);
});
