/*
 * Checks the match on origin and whole path segments: `/apiary` fails against `/api`, and
 * `/api/../admin` fails once the URL parser has resolved the dots.
 */
import { expect, it } from 'vitest';
import { isUnderAddress } from './is-under-address';

it.each([
  ['https://cloud.example/api/v1/user', true],
  ['https://cloud.example/api', true],
  ['https://cloud.example/apiary', false],
  ['https://cloud.example/api/../admin', false],
  ['https://cloud.example.evil.example/api/v1', false],
  ['https://evil.example/?next=https://cloud.example/api', false],
])('%s', (address, isUnder) => {
  expect(isUnderAddress(address, 'https://cloud.example/api')).toBe(isUnder);
});
