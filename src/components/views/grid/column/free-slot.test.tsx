/*
 * Checks which interval a tap proposes among events that the real packing has laid out in columns,
 * so packing and slot search are tested together.
 */
import Fraction from 'fraction.js';
import { expect, it } from 'vitest';
import { toCalendarDate } from '@/foundation/dates';
import { formatClock } from '../geometry/wall-clock';
import { packEventsIntoColumns } from '../packing/pack-events-into-columns';
import { DAY, makeEvents } from '../testing/sample-day';
import { getFreeSlot } from './free-slot';

// Each row holds the events, the height of the tap as a clock time, its distance across the column
// from 0 to 1, and the expected slot.
it.each([
  ['', '10:20', 0.5, '10:00 10:30'],
  ['', '00:10', 0.5, '00:00 00:30'],
  ['', '24:00', 0.5, '23:30 00:00'],
  ['A 09:00 10:10, B 10:40 11:00', '10:20', 0.5, '10:10 10:40'],
  ['A 09:00 10:10, B 10:40 11:00', '10:35', 0.5, '10:30 10:40'],
  ['A 10:00 10:05', '10:20', 0.5, '10:15 10:45'],
  ['A 09:00 09:50, B 09:40 10:15', '10:20', 0.75, '10:15 10:45'],
  ['A 09:00 09:50, B 09:40 10:15', '10:20', 0.25, '10:00 10:30'],
  // The seam of two cards in one column.
  ['A 09:00 10:10, B 10:10 11:00, C 09:30 11:00', '10:10', 0.25, '10:00 10:30'],
])('among [%s] a tap at %s, %f across, proposes %s', (events, clock, left, expected) => {
  const [hours = 0, minutes = 0] = clock.split(':').map(Number);
  // '24:00' becomes 1440/1440, the very bottom edge.
  const point = { top: new Fraction(hours * 60 + minutes, 1440), left: new Fraction(left) };
  // Slots are 30 minutes long and cards count as at least 15, so an event from 10:00 to 10:05
  // blocks until 10:15.
  const { from, to } = getFreeSlot(packEventsIntoColumns(makeEvents(events), DAY, 15), point, DAY, 30, 15);
  expect(`${formatClock(from)} ${formatClock(to)}`).toBe(expected);
  expect(toCalendarDate(from)).toBe(DAY);
});
