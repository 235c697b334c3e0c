/*
 * Checks the order of calendars and the rules for offering and deleting them, on one list that
 * mixes types, weights and access. Where a flag matters, the module is loaded again through
 * `loadWithFlags` and the same list is put to it.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { CalendarType } from '@/config';
import { loadWithFlags } from '@/config/testing/load-with-flags';
import { orderCalendarsForUser } from './calendar-order';
import { canDeleteCalendar, filterCalendarsForEvent } from './calendar-rules';

const user = { email: 'a' };

/**
 * FULL access makes the user the owner, any other makes it somebody else. The uids 'main' and
 * 'holidays' carry meaning: they set the default and the unsubscribable mark.
 */
function make(
  uid: string,
  type: CalendarType,
  sortWeight: number,
  access: 'FULL' | 'WRITE' | 'READ' = 'FULL',
) {
  const owner = { email: access === 'FULL' ? user.email : 'other', name: null };
  return {
    uid,
    type,
    sortWeight,
    access,
    owner,
    isDefault: uid === 'main',
    isUnsubscribable: uid === 'holidays',
  };
}

const calendars = [
  make('holidays', 'HOLIDAYS', 0, 'READ'),
  make('imported', 'LOCKED', 0),
  make('by-link', 'SHARED_BY_TOKEN', 0, 'READ'),
  make('s', 'SHARED', 5, 'WRITE'),
  make('more-tasks', 'TASKS', 2),
  make('tasks', 'TASKS', 1),
  make('mail', 'ML', 0),
  make('work', 'PERSONAL', 9),
  make('main', 'PERSONAL', 8),
];
const list = (found: readonly { uid: string }[]) => found.map(({ uid }) => uid).join(' ');

afterEach(() => vi.unstubAllGlobals());

it('lists own calendars first, then shared, imported and public ones', async () => {
  expect(list(orderCalendarsForUser(calendars, 'a'))).toBe('main work mail s by-link imported holidays');

  // The hashes of "a" and of "s".
  const flags = { 'calendar-tasks-enabled': true, 'special-user-with-default-share-calendar': '97,115' };
  // Tasks now appear, but only the calendar of weight 1. For 'a' the shared 's' moves to the
  // front; 'b' hashes to 98, matches no login and keeps the plain order.
  const order = (await loadWithFlags(flags, () => import('./calendar-order'))).orderCalendarsForUser;
  expect(list(order(calendars, 'a'))).toBe('s main work mail tasks by-link imported holidays');
  expect(list(order(calendars, 'b'))).toBe('main work mail tasks s by-link imported holidays');
});

it('lists calendars of the same weight in one order, whoever has answered', () => {
  // With equal weights the uid decides, so the answer and its reverse must come out alike.
  const equal = ['b', 'a', 'c'].map((uid) => make(uid, 'SHARED', 1));
  for (const answer of [equal, [...equal].reverse()])
    expect(list(orderCalendarsForUser(answer, 'a'))).toBe('a b c');
});

it.each([
  ['create', 'imported s work main'],
  ['edit', 'more-tasks tasks work main'],
])('offers the form that is to %s an event the calendars that can take it', (mode, offered) => {
  // The filter keeps the order it was given, hence 'work' before 'main' despite weights 9 and 8.
  expect(list(filterCalendarsForEvent(calendars, user, mode))).toBe(offered);
});

it('lets the user delete all but the built-in calendars, and those they can only leave', async () => {
  const deletable = (test: typeof canDeleteCalendar) =>
    list(calendars.filter((calendar) => test(user, calendar)));
  // 'main' is missing as the default calendar, and mail and tasks by their type. With the flag on,
  // 'holidays' drops out too, through its unsubscribable mark.
  expect(deletable(canDeleteCalendar)).toBe('holidays imported by-link s work');
  const rules = await loadWithFlags(
    { 'is-unsubscribable-calendars-enabled': true },
    () => import('./calendar-rules'),
  );
  expect(deletable(rules.canDeleteCalendar)).toBe('imported by-link s work');
});
