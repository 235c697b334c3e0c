/*
 * Checks for the same intervals both the sentence shown for a reminder and the amount and unit
 * that its fields would hold.
 */
import { expect, it } from 'vitest';
import { formatReminderInterval, toAmountAndUnit } from './reminder-interval-text';

const [HOUR, DAY, WEEK] = [3600, 86_400, 604_800];

// The two may differ in unit: a day and 30 minutes reads as both parts, but as a single amount it
// needs minutes, 24 × 60 + 30 = 1470.
it.each([
  [0, 'в момент события', 0, 'MINS'],
  [90, 'за 1 мин.', 1, 'MINS'],
  [5400, 'за 1 час 30 мин.', 90, 'MINS'],
  [5 * HOUR, 'за 5 часов', 5, 'HOURS'],
  [DAY + 1800, 'за 1 день 30 мин.', 1470, 'MINS'],
  [DAY + 3 * HOUR, 'за 1 день 3 часа', 27, 'HOURS'],
  [WEEK + 5 * HOUR, 'за 1 неделю 5 часов', 173, 'HOURS'],
  [WEEK + DAY, 'за 1 неделю 1 день', 8, 'DAYS'],
  [2 * WEEK, 'за 2 недели', 2, 'WEEKS'],
])('%i seconds read "%s"', (seconds, text, amount, unit) => {
  expect(formatReminderInterval(seconds)).toBe(text);
  expect(toAmountAndUnit(seconds)).toEqual({ amount, unit });
});
