/*
 * Checks that joining two cache extracts merges an event found in both field by field: the later
 * start wins, while the title known only to the earlier copy stays.
 */
import { expect, it } from 'vitest';
import { joinCopies } from './join-copies';

it('keeps what only the earlier copy knows of an event', () => {
  const event = { __typename: 'Event', uid: 'lunch', from: '2027-03-17T13:00:00+03:00' };
  const joined = joinCopies(
    { ROOT_QUERY: { __typename: 'Query' }, lunch: { ...event, title: 'Обед' } },
    { ROOT_QUERY: { __typename: 'Query' }, lunch: { ...event, from: '2027-03-17T14:00:00+03:00' } },
  );
  expect(joined.lunch).toEqual({ ...event, title: 'Обед', from: '2027-03-17T14:00:00+03:00' });
});
