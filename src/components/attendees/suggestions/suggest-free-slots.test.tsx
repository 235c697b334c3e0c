/*
 * Checks the search for free slots and their labels on fixed days of March 2027, where the 19th is
 * a Friday and the 22nd a Monday. The helper suggest fills in a whole request, lets a case
 * override part of it, and reduces the slots to their starts, so that a result is one readable
 * string.
 */
import { format } from 'date-fns';
import { afterEach, expect, it, vi } from 'vitest';
import { setDateLibraryDefaults } from '@/config/date-texts';
import { formatFreeSlotLabels } from './format-free-slot-labels';
import { type SlotRequest, suggestFreeSlots } from './suggest-free-slots';

/** Of March 2027, whose 17th is a Wednesday. */
const at = (day: number, hour = 0, minute = 0) => new Date(2027, 2, day, hour, minute);
/**
 * Date carries an hour of 24 over to the next day, so a slot from 23:30 ends at 0:30.
 */
const hourFrom = (day: number, hour: number, minute = 0) => ({
  from: at(day, hour, minute),
  to: at(day, hour + 1, minute),
});
/**
 * The strings are moments in UTC, so the busy time stays the same moment in whatever zone the test
 * runs.
 */
const busy = (from: Date, to: Date) => [
  { email: 'a@x.ru', freebusy: [{ from: from.toISOString(), to: to.toISOString() }] },
];

/**
 * By default it is Wednesday 10:40 and the event is on Friday at 15:00. A case that replaces
 * eventInterval still has a duration of 3600 seconds unless it gives another.
 */
function suggest(request: Partial<SlotRequest>): string {
  const slots = suggestFreeSlots({
    eventInterval: hourFrom(19, 15),
    duration: 3600,
    now: at(17, 10, 40),
    holidays: [],
    userWorkingDays: ['MO', 'TU', 'WE', 'TH', 'FR'],
    userWorkingTime: { from: '09:00', to: '18:00' },
    freeBusy: [],
    ...request,
  });
  return slots.map(({ from }) => format(from, 'd H:mm')).join(', ');
}

// Without this the zone set by one test would leak into the next.
afterEach(() => void vi.unstubAllEnvs());

// Days past the end of the month run on: at(49) is 18 April.
it.each<[string, Partial<SlotRequest>, string]>([
  [
    'today, from now and around the event',
    { eventInterval: hourFrom(17, 12) },
    '17 10:30, 17 11:00, 17 13:00, 17 13:30',
  ],
  ['over the weekend', { freeBusy: busy(at(19), at(19, 17)) }, '19 17:00, 22 9:00, 22 9:30, 22 10:00'],
  [
    'at any hour after a week',
    { freeBusy: busy(at(19), at(29, 20)) },
    '29 20:00, 29 20:30, 29 21:00, 29 21:30',
  ],
  ['nothing beyond what is known', { freeBusy: busy(at(19), at(49)) }, ''],
  ['nothing for a very long event', { eventInterval: { from: at(19), to: at(19, 21) } }, ''],
  ['nothing without working days', { userWorkingDays: [] }, ''],
  ['nothing without working hours', { userWorkingTime: { from: '', to: '' } }, ''],
])('offers %s', (_name, request, starts) => {
  expect(suggest(request)).toBe(starts);
});

// The zones lie on both sides of Greenwich, where a date read as UTC midnight falls on different
// local days. With Friday the 19th off and the weekend after it, the first slot is on Monday the
// 22nd.
it.each(['America/Los_Angeles', 'Pacific/Auckland'])('skips the very day of a holiday in %s', (zone) => {
  vi.stubEnv('TZ', zone);
  expect(suggest({ holidays: [{ date: '2027-03-19' }], limit: 1 })).toBe('22 9:00');
});

it('names a day once, and today not at all', () => {
  // The Russian names of days and months expected below depend on these defaults.
  setDateLibraryDefaults();
  // The third slot shares its day with the second and shows hours alone; the fourth crosses
  // midnight, so both of its ends are named in full.
  const slots = [hourFrom(17, 16), hourFrom(18, 9), hourFrom(18, 9, 30), hourFrom(18, 23, 30)];
  expect(formatFreeSlotLabels(slots, at(17))).toEqual([
    '16:00 — 17:00',
    expect.stringMatching(/^Чт, 18 мар\.? 9:00 — 10:00$/),
    '9:30 — 10:30',
    expect.stringMatching(/^Чт, 18 мар\.? 23:30 — Пт, 19 мар\.? 0:30$/),
  ]);
});
