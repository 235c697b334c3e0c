/*
 * Checks the timeline's arithmetic: places in the day window, zone offsets, slots, the choice of a
 * slot and the texts of busy times, and also the matching of busy times to an attendee. Moments
 * carry explicit offsets and `now` is passed in, so the results do not depend on when the tests
 * run.
 */
import { expect, it } from 'vitest';
import { toAttendeeRow } from '../planner/build-schedule';
import { bookingText } from '../texts/booking-text';
import { getDayWindow, timeToLeftPercent } from '../time/day-window';
import { formatClock, getExactHourOffset, getTimezoneHourOffset } from '../time/zone';
import { cutToWindow, describeBusyTime } from './meetings';
import { chooseSlot, getSlotAt } from './slots';

// The window holds 15 hours: 9:00 is 1 / 15 = 6.67%, and 15:30 is 7.5 / 15 = 50%.
it.each([
  ['Asia/Vladivostok', '2027-03-17T09:00+10:00', '6.67%'],
  ['Asia/Kolkata', '2027-03-17T15:30+05:30', '50.00%'],
  ['America/Los_Angeles', '2027-03-17T20:00-07:00', '80.00%'],
  // The clocks went forward that night.
  ['America/Los_Angeles', '2027-03-14T08:00-07:00', '0.00%'],
])('places the time of %s, %s', (zone, time, left) => {
  const { from } = getDayWindow(new Date(time), zone);
  expect(formatClock(from, zone)).toBe('8:00');
  // The offset is taken at the window's opening, after the night's clock change; one from midnight
  // would be an hour off.
  expect(timeToLeftPercent(new Date(time), getExactHourOffset(from, zone))).toBe(left);
});

it('rounds the offset of a zone down, and knows none for a wrong name', () => {
  // The sign is that of UTC minus the zone, so -5.5 rounds down to -6.
  expect(['Asia/Kolkata', 'Europe/Moscow', 'Nowhere'].map(getTimezoneHourOffset)).toEqual([-6, -3, 0]);
});

it('finds the nearest half hour', () => {
  expect([16, 46, 6].map((x) => getSlotAt(x, 600))).toEqual([0, 2, -1]);
  expect(() => getSlotAt(16, 0)).toThrow('booking-planner timesheets width is 0');
});

const at = (time: string, day = 17) => new Date(`2027-03-${day}T${time}Z`);
const rules = {
  viewDate: at('10:00'),
  timezone: 'UTC',
  newBooking: { start: at('10:00'), endTime: at('11:30') },
};

// The present is 12:10 in these cases, and the edited event lasts 90 minutes, which a move has to
// keep.
it.each([
  ['keeps the length past midnight', 29, { canMoveInPast: true }, [at('22:30'), at('00:00', 18)]],
  ['takes 23:00 for 22:00', 30, { canMoveInPast: true }, [at('22:00'), at('23:30')]],
  ['skips what has passed', 0, {}, [at('12:30'), at('14:00')]],
  ['moves only the end of a running event', 0, { isStarted: true }, [at('10:00'), at('12:30')]],
  ['leaves a forbidden room alone', 20, { confroom: { id: 1, name: 'A', userCanBook: false } }, null],
])('a tap %s', (_name, slot, more, expected) => {
  const click = chooseSlot(slot, { ...rules, ...more }, at('12:10'));
  // `click &&` lets null through, to be compared with the expected null.
  expect(click && [click.start, click.endTime]).toEqual(expected);
});

it.each([
  [at('07:00'), at('09:00'), '8:00 — 9:00'],
  [at('00:00', 16), at('00:00', 18), 'весь день'],
])('tells of a meeting from %s', (start, end, text) => {
  // `describeBusyTime` reads the cut start, so the meeting goes through `cutToWindow` first: 7:00
  // becomes 8:00.
  const meetings = cutToWindow(
    [{ id: 1, start, end, startTime: start, endTime: end }],
    getDayWindow(at('10:00'), 'UTC'),
  );
  expect(meetings.map((meeting) => describeBusyTime(meeting, 'UTC', bookingText))).toEqual([text]);
});

it('finds the busy times of an address whatever its case', () => {
  const busy = [{ from: '2027-03-17T10:00Z', to: '2027-03-17T11:00Z' }];
  const row = toAttendeeRow({ id: '1', email: 'Anna@X.ru' }, [{ user: 'anna@x.ru', freeBusy: busy }]);
  expect(row.meetings).toHaveLength(1);
});
