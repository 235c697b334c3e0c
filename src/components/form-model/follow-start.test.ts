import { afterEach, expect, it, vi } from 'vitest';
import { DEFAULT_RECURRENCE, type FormRecurrence } from '@/components/recurrence';
import { followMovedTime, followStart } from './follow-start';

afterEach(() => vi.unstubAllEnvs());

const monday = new Date(2027, 2, 1);
const weekly = (...days: ('MO' | 'TU' | 'WE' | 'TH' | 'FR' | 'SA' | 'SU')[]): Partial<FormRecurrence> => ({
  freq: 'WEEKLY',
  weekdays: days.map((day) => ({ day, offset: 0 })),
});

it.each<[string, Partial<FormRecurrence>, number, Partial<FormRecurrence> | null]>([
  ['weekly takes the new weekday', weekly('MO'), 3, weekly('WE')],
  ['a week later nothing changes', weekly('MO'), 8, null],
  ['monthly takes the new day', { freq: 'MONTHLY', monthdays: [1] }, 12, { monthdays: [12] }],
  ['working days become the weekend', weekly('MO', 'TU', 'WE', 'TH', 'FR'), 6, weekly('SA', 'SU')],
  ['a rule with a count does so, too', { ...weekly('MO'), count: 5 }, 3, { ...weekly('WE'), count: 5 }],
  ['one of several days moves alone', weekly('MO', 'FR'), 3, weekly('WE', 'FR')],
  ['a rule of several days keeps one that it has', weekly('MO', 'FR'), 5, null],
  ['and so is no rule', {}, 3, null],
])('%s', (_name, fields, newDay, expected) => {
  const rule = { ...DEFAULT_RECURRENCE, ...fields };
  const followed = followStart(rule, monday, new Date(2027, 2, newDay));
  if (expected) expect(followed).toMatchObject(expected);
  else expect(followed).toBe(rule);
});

it('the day after the first Friday, moved to that Friday, is the first Friday', () => {
  const weekdays = [{ day: 'SA', offset: 0 } as const];
  const rule: FormRecurrence = {
    ...DEFAULT_RECURRENCE,
    freq: 'MONTHLY',
    weekdays,
    monthdays: [2, 3, 4, 5, 6, 7, 8],
  };
  const followed = followStart(rule, new Date(2027, 2, 6), new Date(2027, 2, 5));
  expect(followed).toMatchObject({ weekdays: [{ day: 'FR', offset: 1 }], monthdays: null });
});

it.each([
  ['one that was moved onto another of its days', '2027-03-01T20:00Z', 3, 4, ['WE', 'TH']],
  ['one that has got hours in a series of whole days', '2027-03-01T00:00Z', 1, 2, ['TU', 'WE']],
  ['one that stays on a day of its own', '2027-03-01T20:00Z', 2, 2, ['MO', 'WE']],
])('the others follow %s', (_name, recurrenceID, day, newDay, expected) => {
  vi.stubEnv('TZ', 'America/New_York');
  const recurrence = { ...DEFAULT_RECURRENCE, ...weekly('MO', 'WE') };
  const seen = { from: new Date(2027, 2, day, 15), fullDay: false, recurrence, recurrenceID };
  const { weekdays } = followMovedTime(seen, { from: new Date(2027, 2, newDay, 16), fullDay: false });
  expect(weekdays?.map((named) => named.day)).toEqual(expected);
});
