/*
 * Pins down two rules: an event ends on the day after the last day of vacation, and a range names
 * its month once or twice.
 */
import { expect, it } from 'vitest';
import { setDateLibraryDefaults } from '@/config/date-texts';
import { makeDay } from '@/foundation/dates';
import { formatDateRange } from '../pages/format-date-range';
import { createVacationEventPayload } from './create-vacation-event-payload';

const march = (day: number) => makeDay(2024, 3, day);

it('ends the event on the day after the vacation, and leaves an open end to the form', () => {
  expect(createVacationEventPayload(march(1), march(14)).to).toEqual(march(15));
  expect(createVacationEventPayload(march(1))).not.toHaveProperty('to');
});

// The two blanks after the dash are expected: one belongs to the separator, the other begins every
// day that is written with its month.
it.each([
  [march(5), undefined, /^ 5 марта$/],
  [march(5), march(5), /^ 5 марта$/],
  [march(5), march(7), /^5 — {2}7 мар/],
  [makeDay(2024, 2, 28), march(3), /^ 28 фев\S* — {2}3 мар/],
])('names the months of a range as often as they change', (from, to, text) => {
  setDateLibraryDefaults();
  expect(formatDateRange(from, to)).toMatch(text);
});
