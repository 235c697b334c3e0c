/*
 * Checks how an address path turns into a view and a calendar day, and that the last day read is
 * remembered. The expectations run in order against one loaded module, so the first and last
 * depend on the calls between them.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

afterEach(() => {
  vi.unstubAllGlobals();
});

it('reads the date and view of a path and remembers the last date', async () => {
  const { getDateAndViewFromPath, getLastRouteDate } = await loadWithFlags({}, () => import('./route-date'));
  const noon = new Date(2024, 2, 5, 12).getTime();
  const fifth = '2024-03-05';
  expect(getLastRouteDate()).toBeUndefined();
  expect(
    [`/agenda/${noon}`, '/mlevents/2024-03-05', '/week/2024/3/5', '/year/2024/3/5'].map(
      getDateAndViewFromPath,
    ),
  ).toEqual([
    { date: fifth, view: 'agenda' },
    { date: fifth, view: 'mlEvents' },
    { date: fifth, view: 'week' },
    { date: fifth, view: 'yearView' },
  ]);
  expect(getDateAndViewFromPath('/day/2024/2/30')).toEqual({ date: '2024-03-01', view: 'day' });
  // Month 0 is falsy, so dateFromYmd gives null without calling makeDay; the view is still
  // reported.
  expect(getDateAndViewFromPath('/day/2024/0/5')).toEqual({ date: null, view: 'day' });
  expect(getDateAndViewFromPath('/agenda/NaN')).toEqual({ date: null, view: 'agenda' });
  // A view looks around its day, and there the calendar ends.
  expect(getDateAndViewFromPath('/agenda/9999-12-31')).toEqual({ date: null, view: 'agenda' });
  expect(getDateAndViewFromPath('/day/9999/12/31')).toEqual({ date: null, view: 'day' });
  expect(getDateAndViewFromPath('/inbox')).toEqual({});
  // The null dates and the empty result since the rolled-over 30 February leave the remembered day
  // as it was.
  expect(getLastRouteDate()).toBe('2024-03-01');
});
