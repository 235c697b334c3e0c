import { expect, it } from 'vitest';
import { DEFAULT_RECURRENCE, type FormRecurrence } from '@/components/recurrence';
import { recurrenceFromRRule } from './series-record';

const rules: Record<string, FormRecurrence> = {
  'five Tuesdays': {
    ...DEFAULT_RECURRENCE,
    freq: 'WEEKLY',
    weekdays: [{ day: 'TU', offset: 0 }],
    count: 5,
  },
  'the third Tuesday of each month': {
    ...DEFAULT_RECURRENCE,
    freq: 'MONTHLY',
    weekdays: [{ day: 'TU', offset: 3 }],
  },
};

it.each(Object.keys(rules))('%s stay so, unless another day comes back', (name) => {
  const own = rules[name];
  const receive = (day: 'TU' | 'WE') =>
    recurrenceFromRRule({ freq: own?.freq ?? 'never', interval: 1, byday: [day] }, own);
  expect(receive('TU')).toEqual(own);
  expect(receive('WE')).toMatchObject({
    weekdays: [{ day: 'WE', offset: null }],
    monthdays: null,
    count: null,
  });
});
