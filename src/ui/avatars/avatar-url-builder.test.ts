/*
 * Checks that characters with a meaning in a query, such as a plus or an ampersand, stay inside
 * the email parameter.
 */
import { expect, it } from 'vitest';
import { avatarUrlBuilder } from './avatar-url-builder';

it.each(['a+b@x.ru', 'a&width=1@x.ru'])('asks for the picture of %s and of nobody else', (email) => {
  const url = avatarUrlBuilder.getUrl(email, 28);
  expect(Object.fromEntries(new URL(url).searchParams)).toEqual({ email, width: '28px', height: '28px' });
  expect(url).toContain('@x.ru');
});
