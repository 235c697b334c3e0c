/*
 * Checks the moves between the two access groups and how entries look as attendees.
 */
import { expect, it } from 'vitest';
import { accessEntriesToAttendees, toOwnerEntry } from './access-entries';
import { attendeesAccessReducer, splitAttendeesByAccess } from './attendees-access-reducer';

const owner = toOwnerEntry({ email: 'me@x.ru', name: 'Me' });
const olga = { email: 'olga@x.ru', name: null };

it('adding somebody to the other group moves them there', () => {
  const groups = splitAttendeesByAccess([owner, { user: olga, access: 'READ' }]);
  // The address differs in case on purpose: it must still match the old entry, which gives way to
  // the new spelling.
  const user = { ...olga, email: 'Olga@x.ru' };
  expect(attendeesAccessReducer(groups, { type: '@attendeesAccess/ADD_WRITE', user })).toEqual({
    attendeesRead: [],
    attendeesWrite: [owner, { user, access: 'WRITE' }],
  });
  // Deleting from the write group must not touch the same person in the read group.
  expect(attendeesAccessReducer(groups, { type: '@attendeesAccess/DELETE_WRITE', user })).toEqual(groups);
});

it('somebody without a name or an answer is shown by the address, as free', () => {
  expect(accessEntriesToAttendees([owner, { user: olga, access: 'READ' }])).toMatchObject([
    { id: 'me@x.ruMe', status: 'accepted', isOrganizer: true },
    { id: 'olga@x.ru', name: 'olga@x.ru', status: 'free', isOrganizer: false },
  ]);
});
