/*
 * Checks which reminders and calendar a form takes over, first when it opens (getCalendarFill) and
 * then when the person moves the event to another calendar (moveReminders). Both tables draw on a
 * few calendars that differ in one or two fields, so the expected list shows which rule has won.
 */
import { expect, it, vi } from 'vitest';
import { getDefaultEventFormState } from '@/components/form-model';
import { getCalendarFill, moveReminders } from './calendar-reminders';

// With this constant off no calendar would count as shared, and the silent cases could not occur.
vi.mock('@/config/constants', async (original) => ({
  ...(await original<object>()),
  SHARED_REMINDERS_ENABLED: true,
}));

const blank = getDefaultEventFormState();
const reminders = [{ type: 'email' as const, interval: 900 }];
const given = [{ type: 'push' as const, interval: 0 }];
/**
 * Its shareReminders is false, but that has no effect as long as the type is not SHARED.
 */
const own = { ...blank.calendar, uid: 'A', reminders, shareReminders: false, receiveSharedReminders: true };
/**
 * The same settings with the shared type: the owner shares nothing, so the calendar is silent and
 * gives an empty list.
 */
const silent = { ...own, type: 'SHARED' as const };
const shared = { ...silent, shareReminders: true };
/**
 * Names calendar A, so filling it from calendar B stands for a draft whose calendar can no longer
 * be found.
 */
const saved = { ...blank, calendar: own };

// An empty list has two readings here. In an ordinary calendar it is a choice and stays empty,
// while in a silent shared one it was forced, so calendar B's reminders come in. A list that is
// undefined, as moveReminders leaves it for a calendar without reminders, is filled as well. The
// expected null means that the form stays as it is.
it.each<[string, Parameters<typeof getCalendarFill>[0], object | null]>([
  ['a new event', { mode: 'create', state: blank, calendar: own }, { calendar: own, reminders }],
  [
    'one with reminders',
    { mode: 'create', state: { ...blank, reminders: given }, calendar: own },
    { calendar: own, reminders: given },
  ],
  [
    'one in a calendar that shares none',
    { mode: 'create', state: blank, calendar: silent },
    { calendar: silent, reminders: [] },
  ],
  [
    'one in a calendar that does',
    { mode: 'create', state: blank, calendar: shared },
    { calendar: shared, reminders },
  ],
  [
    'a draft whose calendar is gone',
    { mode: 'create', state: { ...saved, reminders: given }, calendar: { ...own, uid: 'B' } },
    { calendar: { ...own, uid: 'B' }, reminders: given },
  ],
  [
    'one that wanted none',
    { mode: 'create', state: { ...saved, reminders: [] }, calendar: { ...own, uid: 'B' } },
    { calendar: { ...own, uid: 'B' }, reminders: [] },
  ],
  [
    'one whose calendar had none',
    {
      mode: 'create',
      state: {
        ...saved,
        reminders: moveReminders('create', { reminders, calendar: own }, { ...own, reminders: [] }),
      },
      calendar: { ...own, uid: 'B' },
    },
    { calendar: { ...own, uid: 'B' }, reminders },
  ],
  [
    'one whose calendar took none',
    { mode: 'create', state: { ...saved, calendar: silent, reminders: [] }, calendar: { ...own, uid: 'B' } },
    { calendar: { ...own, uid: 'B' }, reminders },
  ],
  [
    'a first task, whose calendar is yet to be made',
    {
      mode: 'create',
      state: { ...blank, calendar: { ...blank.calendar, uid: 'new-tasks-calendar' } },
      calendar: own,
    },
    null,
  ],
  [
    'an open invitation',
    { mode: 'edit', status: 'NEEDS_ACTION', state: saved, calendar: own },
    { reminders },
  ],
  [
    'one for which the person has set their own',
    { mode: 'edit', status: 'NEEDS_ACTION', state: { ...saved, reminders: given }, calendar: own },
    { reminders: given },
  ],
  ['an accepted one', { mode: 'edit', status: 'ACCEPTED', state: saved, calendar: own }, null],
])('%s', (_name, facts, expected) => {
  expect(getCalendarFill(facts)).toEqual(expected);
});

/**
 * Differs from A's list, so the result tells whose reminders were taken.
 */
const other = { ...own, uid: 'B', reminders: [{ type: 'push' as const, interval: 600 }] };
/**
 * The form's filter leaves this channel out of the calendar's list, so an event that carries it
 * counts as changed and keeps its list.
 */
const hidden = { type: 'web_push' as const, interval: 900 };

// The event's list is compared with what its old calendar would give. If they are equal, the new
// calendar's list replaces it; if they differ, it stays. A saved event with reminders keeps them
// even when they are equal, and a silent target empties the list in any case.
it.each<[string, Parameters<typeof moveReminders>, object | undefined]>([
  ["the calendar's are those of the next", ['create', { reminders, calendar: own }, other], other.reminders],
  ['the person keeps their own', ['create', { reminders: given, calendar: own }, other], given],
  ['whoever has deleted them wants none', ['create', { reminders: [], calendar: own }, other], []],
  ['nobody has chosen to have none', ['create', { reminders: [], calendar: silent }, other], other.reminders],
  ['a saved event keeps them', ['edit', { reminders, calendar: own }, other], reminders],
  [
    'a saved event without any gets some',
    ['edit', { reminders: [], calendar: silent }, other],
    other.reminders,
  ],
  ['a calendar that takes none', ['create', { reminders: given, calendar: own }, silent], []],
  [
    'one of a hidden channel',
    ['create', { reminders: [...reminders, hidden], calendar: own }, other],
    [...reminders, hidden],
  ],
])('in another calendar: %s', (_name, facts, expected) => {
  expect(moveReminders(...facts)).toEqual(expected);
});
