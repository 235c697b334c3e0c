/*
 * Checks that a rule's days can be shifted by one day and shifted back to the very same rule, for
 * weekdays, dates and months.
 */
import { expect, it } from 'vitest';
import { type RuleDays, turnRule } from './turn-rule';

/**
 * Offset 0 names no week of the month; turnRule writes it when the dates fit none, as 9 to 15.
 */
const on = (day: string, offset = 0) => ({ weekdays: [{ day, offset }], monthdays: null, months: null });
const dates = (...monthdays: number[]) => ({ weekdays: undefined, monthdays, months: null });

it.each<[string, RuleDays, number, RuleDays]>([
  ['a day of the week', on('SU'), 1, on('MO')],
  ['the second Wednesday', on('WE', 2), 1, { ...on('TH'), monthdays: [9, 10, 11, 12, 13, 14, 15] }],
  ['the first Wednesday', on('WE', 1), -1, { ...on('TU'), monthdays: [-1, 1, 2, 3, 4, 5, 6] }],
  ['the last Wednesday', on('WE', -1), 1, { ...on('TH'), monthdays: [-6, -5, -4, -3, -2, -1, 1] }],
  ['the first', dates(1), -1, dates(-1)],
  ['the 31st, which some months have', dates(31), 1, { ...dates(1), months: [1, 2, 4, 6, 8, 9, 11] }],
  [
    'a day after which the 30th need not come',
    dates(31),
    -1,
    { ...dates(30), months: [1, 3, 5, 7, 8, 10, 12] },
  ],
  ['New Year', { ...dates(1), months: [1] }, -1, { ...dates(31), months: [12] }],
  ['1 March', { ...dates(1), months: [3] }, -1, { ...dates(-1), months: [2] }],
])('%s is seen from elsewhere, and back again', (_name, rule, days, turned) => {
  expect(turnRule(rule, days)).toEqual(turned);
  // Back from Thursday, 9 to 15 become 8 to 14, which is the second week again, so the dates give
  // way to offset 2.
  expect(turnRule(turned, -days)).toEqual(rule);
});
