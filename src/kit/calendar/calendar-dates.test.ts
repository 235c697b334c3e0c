/*
 * Checks the date arithmetic of the calendar on months and keys where a simple sum would go wrong,
 * comparing local dates as text.
 */
import { expect, it } from 'vitest';
import {
  addMonths,
  getMonthWeeks,
  getNextFocusedDay,
  getWeekdayNames,
  getYearsAround,
  withTimeOf,
} from './calendar-dates';

/**
 * The time makes the text parse as local; a bare date would be read as UTC and could land on
 * another day.
 */
const day = (text: string) => new Date(`${text}T00:00:00`);
/**
 * The Swedish locale writes year, month, day and time in that order, as the expected texts do.
 */
const toText = (date: Date | undefined) => date?.toLocaleString('sv');

// March 2026 begins on a Sunday: from Monday, 6 + 31 cells need six weeks; from Sunday, 0 + 31
// need five.
it.each([
  ['a month that fills its weeks', '2027-02-10', 1, 4, '2027-02-01', '2027-02-28'],
  ['a month that begins on the last day of the week', '2026-03-18', 1, 6, '2026-02-23', '2026-04-05'],
  ['weeks from Sunday', '2026-03-18', 0, 5, '2026-03-01', '2026-04-04'],
] as const)('%s', (_name, date, weekStartsOn, count, first, last) => {
  const weeks = getMonthWeeks(day(date), weekStartsOn);
  expect([weeks.length, toText(weeks[0]?.[0]), toText(weeks[count - 1]?.[6])]).toEqual([
    count,
    `${first} 00:00:00`,
    `${last} 00:00:00`,
  ]);
});

it('a month later is never two months later', () => {
  expect(toText(addMonths(day('2026-01-31'), 1))).toBe('2026-02-28 00:00:00');
  // Month index 2 - 13 is -11, which Date carries back to February 2025.
  expect(toText(addMonths(day('2026-03-31'), -13))).toBe('2025-02-28 00:00:00');
});

it('arrows lead by days and weeks, other keys nowhere', () => {
  expect(toText(getNextFocusedDay(day('2026-03-01'), 'ArrowLeft'))).toBe('2026-02-28 00:00:00');
  expect(toText(getNextFocusedDay(day('2026-03-30'), 'ArrowDown'))).toBe('2026-04-06 00:00:00');
  expect(getNextFocusedDay(day('2026-03-30'), 'Enter')).toBeUndefined();
});

it('a tapped day keeps the time of the value', () => {
  expect(toText(withTimeOf(day('2026-03-05'), new Date('2026-03-01T15:30:10')))).toBe('2026-03-05 15:30:10');
});

it('names weekdays from the first one and lists years', () => {
  expect(getWeekdayNames('ru')).toEqual(['Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Сб', 'Вс']);
  expect(getWeekdayNames('en', 0)[0]).toBe('Sun');
  const years = getYearsAround(2026);
  expect([years.length, years[0], years[200]]).toEqual([201, 1926, 2126]);
});
