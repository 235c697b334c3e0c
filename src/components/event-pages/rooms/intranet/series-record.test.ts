/*
 * Checks what of a repeat rule survives the trip through the booking page, which sends back bare
 * days without a count or an offset. Details of the form's own rule must stay while the days
 * match, and go once they differ.
 */
import { expect, it } from 'vitest';
import { DEFAULT_RECURRENCE, type FormRecurrence } from '@/components/recurrence';
import { recurrenceFromRRule, type SeriesRecord } from './series-record';

const rules: Record<string, FormRecurrence> = {
  'five Tuesdays': {
    ...DEFAULT_RECURRENCE,
    freq: 'WEEKLY',
    interval: 1,
    weekdays: [{ day: 'TU', offset: 0 }],
    count: 5,
  },
  'the third Tuesday of each month': {
    ...DEFAULT_RECURRENCE,
    freq: 'MONTHLY',
    interval: 1,
    weekdays: [{ day: 'TU', offset: 3 }],
  },
};

/**
 * A Tuesday, and the third one of March 2027, so it fits both rules.
 */
const start = new Date(2027, 2, 16, 10);

it.each(Object.keys(rules))('%s stay so, unless another day comes back', (name) => {
  const own = rules[name];
  const receive = (day: 'TU' | 'WE') =>
    recurrenceFromRRule(
      { freq: own?.freq ?? 'never', interval: 1, byday: [day] },
      own && { recurrence: own, start },
    );
  expect(receive('TU')).toEqual(own);
  // With WE against TU the received rule is taken whole, so the count of five or the offset of
  // three goes.
  expect(receive('WE')).toMatchObject({
    weekdays: [{ day: 'WE', offset: null }],
    monthdays: null,
    count: null,
  });
});

it('the third Tuesday of each month stays so when its end comes back, or another one', () => {
  const own = {
    ...DEFAULT_RECURRENCE,
    ...rules['the third Tuesday of each month'],
    until: '2027-06-30T20:59:59.999Z',
  };
  const receive = (until: string) =>
    recurrenceFromRRule({ freq: 'MONTHLY', interval: 1, byday: ['TU'], until }, { recurrence: own, start });
  // Ends are compared in whole seconds: 59.999 and 59 are equal, so the form's own text stays.
  expect(receive('2027-06-30T20:59:59Z')).toEqual(own);
  expect(receive('2027-09-30T20:59:59Z')).toEqual({ ...own, until: '2027-09-30T20:59:59Z' });
});

// One side names no day in each case. It is filled in from the start, Tuesday the 16th, so both
// sides match and the count stays five.
it.each<[string, Partial<FormRecurrence>, Partial<SeriesRecord>]>([
  ['the form', { freq: 'WEEKLY' }, { byday: ['TU'] }],
  ['the page', { freq: 'MONTHLY', monthdays: [16] }, {}],
])('a series of five stays so when %s leaves its day to the start', (_who, rule, series) => {
  const recurrence = { ...DEFAULT_RECURRENCE, interval: 1, count: 5, ...rule };
  const { freq } = recurrence;
  expect(recurrenceFromRRule({ freq, interval: 1, ...series }, { recurrence, start })).toEqual(recurrence);
});
