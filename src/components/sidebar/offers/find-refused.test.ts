/*
 * Checks that findRefused picks the right calendars for a full success, a single failure and a
 * failed request.
 */
import { expect, it } from 'vitest';
import { findRefused } from './find-refused';

// Fields go by position, so reactCalendar1 stands for the second calendar, 'b'.
it.each([
  ['none without errors', { data: { reactCalendar0: true, reactCalendar1: true } }, []],
  [
    'the one that failed',
    { data: { reactCalendar0: true, reactCalendar1: null }, errors: [{ path: ['reactCalendar1'] }] },
    ['b'],
  ],
  ['all when the whole request failed', { data: null, errors: [{}] }, ['a', 'b']],
])('finds %s', (_case, answer, refused) => {
  expect(findRefused(['a', 'b'], answer)).toEqual(refused);
});
