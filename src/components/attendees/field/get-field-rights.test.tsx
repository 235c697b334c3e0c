/*
 * Checks, role by role, who may add and who may delete attendees. Each row lists only the facts in
 * which it differs from the organizer below, followed by the two expected answers.
 */
import { expect, it } from 'vitest';
import { Access } from '@/config';
import { type FieldFacts, getFieldRights } from './get-field-rights';

const organizer: FieldFacts = {
  access: Access.FULL,
  isOwner: true,
  isTask: false,
  isConfroom: false,
  attendeesCanInvite: false,
  attendeesCount: 3,
  isLoaded: true,
  isFreeBusyViewVisible: false,
  isPlannerOpen: false,
};
/**
 * Write access is below the full access that deleting takes, so no guest row expects
 * `allowToDelete`, even where inviting is allowed.
 */
const guest = { access: Access.WRITE, isOwner: false };

it.each<[string, Partial<FieldFacts>, boolean, boolean]>([
  ['the organizer', {}, true, true],
  ['the organizer before all are loaded', { isLoaded: false }, false, false],
  ['a guest', guest, false, false],
  ['a guest who may invite', { ...guest, attendeesCanInvite: true }, true, false],
  ['a reader', { access: Access.READ, attendeesCanInvite: true }, false, false],
  ['a performer of a task', { ...guest, isTask: true, attendeesCanInvite: true }, false, false],
  ["the owner of a room's entry", { isConfroom: true }, false, false],
])('%s', (_name, facts, allowToAdd, allowToDelete) => {
  expect(getFieldRights({ ...organizer, ...facts }).picker).toMatchObject({ allowToAdd, allowToDelete });
});
