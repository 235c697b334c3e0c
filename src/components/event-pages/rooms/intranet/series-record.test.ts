import { expect, it } from 'vitest';
import { DEFAULT_RECURRENCE, type FormRecurrence } from '@/components/recurrence';
import { recurrenceFromRRule } from './series-record';

const fiveTuesdays: FormRecurrence = {
  ...DEFAULT_RECURRENCE,
  freq: 'WEEKLY',
  weekdays: [{ day: 'TU', offset: 0 }],
  count: 5,
};

it.each([
  ['TU', 5],
  ['WE', null],
] as const)('five Tuesdays that come back on %s have the count %s', (day, count) => {
  expect(recurrenceFromRRule({ freq: 'WEEKLY', interval: 1, byday: [day] }, fiveTuesdays)).toMatchObject({
    weekdays: [{ day, offset: null }],
    monthdays: null,
    count,
  });
});
