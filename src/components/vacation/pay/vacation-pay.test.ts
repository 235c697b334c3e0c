/*
 * Checks day types, pay and day costs against the calendar built for a real year, with a Monday to
 * Friday working week. The expected sums are whole rubles for a salary of 40 000.
 */
import { expect, it } from 'vitest';
import { makeDay, readDay } from '@/foundation/dates';
import { buildYearMonths } from '../year-model/year-months';
import { computeVacationPay, getDayCosts } from './vacation-pay';

const build = (year: number) => buildYearMonths(year, ['MO', 'TU', 'WE', 'TH', 'FR']);
const day = (text: string) => {
  const [year = 0, month = 0, date = 0] = text.split('-').map(Number);
  return makeDay(year, month, date);
};

it.each([
  ['2025-11-01', 'reduced'],
  ['2024-04-27', 'ordinary'],
  ['2026-05-09', 'holiday'],
  ['2026-01-09', 'weekend'],
])('%s is %s', (text, type) => {
  const date = day(text);
  const { year, month } = readDay(date);
  const cell = build(year)[month - 1]?.days.find((one) => one.date === date);
  expect(cell?.type).toBe(type);
});

// A day is worth 40 000 / 29.3, rounded to 1 365. From 1 to 10 January only two days are no
// holidays, hence 2 730. In the second case 16 of 21 working days in March give 30 476 and 19 of
// 22 in April 34 545; their sum is rounded once, from the unrounded wages, to 65 022.
it.each([
  ['01-01', '01-10', { vacationPay: 2730, firstMonthSalary: 40000, countOfMonth: 1 }],
  [
    '03-25',
    '04-05',
    { vacationPay: 16380, firstMonthSalary: 30476, nextMonthSalary: 34545, userSalary: 65022 },
  ],
  ['03-25', '05-10', { firstMonthSalary: 0, nextMonthSalary: 0, countOfMonth: 3 }],
  ['03-25', '05-31', { firstMonthSalary: 30476, nextMonthSalary: 0, userSalary: 30476 }],
])('pay for %s to %s', (from, to, expected) => {
  expect(computeVacationPay(40000, build(2026), day(`2026-${from}`), day(`2026-${to}`))).toMatchObject(
    expected,
  );
});

// With 22 working days a day of work brings 1 818, so a vacation day at 1 365 loses 453.
it('tells what a day gains or loses', () => {
  expect([22, 15, 31].map((count) => getDayCosts(40000, count).ordinary)).toEqual(['-453', '-1302', '+75']);
});
