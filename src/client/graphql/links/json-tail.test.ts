/*
 * Compares the tail with what JSON.stringify gives at several lengths, and checks that a token is
 * still cut when its name lies partly before the requested end.
 */
import { expect, it } from 'vitest';
import { getJsonTail } from './json-tail';

const answer = {
  events: [
    { uid: 'a "b"', tags: [1, null, 'я'] },
    { uid: 'c', empty: {}, none: [] },
  ],
  more: false,
};

it.each([1, 7, 30, 60, 1000])('gives the end of the text that JSON would make, %i characters', (length) => {
  // The tail may come out longer than asked, so both sides are sliced.
  expect(getJsonTail(answer, length).slice(-length)).toBe(JSON.stringify(answer).slice(-length));
});

it('knows a token by its name, also when that is left out', () => {
  const calendar = { title: 'Работа', publicAccessToken: 'sEcReT'.repeat(5), sharingToken: null };
  expect(getJsonTail({ calendar }, 40).slice(-40)).toBe('ssToken":"<<CUT>>","sharingToken":null}}');
});
