/*
 * Checks that form times survive the way to booking instants and back, and that whole days stay
 * whole when hours come back.
 */
import { expect, it } from 'vitest';
import { getFormInstants, toFormEnd, toFormStart } from './form-instants';

const day = (date: number) => new Date(Date.UTC(2027, 2, date));

it.each([
  ['an hour', new Date(2027, 2, 17, 23), new Date(2027, 2, 18), false],
  ['two whole days', day(17), day(19), true],
])('%s comes back from the booking as it went', (_name, from, to, fullDay) => {
  const instants = getFormInstants({ from, to, fullDay });
  expect([toFormStart(instants.from, fullDay), toFormEnd(instants.to, fullDay)]).toEqual([from, to]);
});

it('a whole day that is booked for an hour stays a whole day', () => {
  const [start, end] = [new Date(2027, 2, 20, 0, 30), new Date(2027, 2, 20, 1, 30)];
  // The end is exclusive: 01:30 less a millisecond, plus a day, falls on the 21st.
  expect([toFormStart(start, true), toFormEnd(end, true)]).toEqual([day(20), day(21)]);
});
