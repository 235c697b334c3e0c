import { expect, it } from 'vitest';
import { DEFAULT_RECURRENCE, type FormRecurrence } from '@/components/recurrence';
import { followStart } from './follow-start';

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
