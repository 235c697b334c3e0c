/*
 * Pins the exact text of the CSV export: which cells get quoted, how quotes and leading formula
 * signs are written, and how a whole table is assembled.
 */
import { expect, it } from 'vitest';
import { escapeCsvCell, toAttendeesCsv } from './attendees-csv';

it.each([
  ['Олег Белов', 'Олег Белов'],
  ['Белов; Олег', '"Белов; Олег"'],
  ['Олег "Босс"', '"Олег ""Босс"""'],
  ['Олег ', '"Олег "'],
  ['=1+1', `"'=1+1"`],
  ['=1+1\nОлег', `"'=1+1\nОлег"`],
  ['@SUM(A1)', `"'@SUM(A1)"`],
])('writes %j as %j', (value, cell) => {
  expect(escapeCsvCell(value)).toBe(cell);
});

it('writes a marked table with statuses in words', () => {
  const people = [
    { name: 'Олег', email: 'o@x.ru', status: 'busy' },
    { name: '', email: 'a@x.ru' },
  ];
  // Two people give three lines joined by two \r\n, with none after the last row.
  expect(toAttendeesCsv(people)).toBe(
    '\uFEFFучастник (ФИО);email;статус участия во встрече\r\nОлег;o@x.ru;Занят\r\n;a@x.ru;',
  );
});
