/*
 * Checks how two changes to one event are joined, judged against the times both people began with.
 * Cases are written as short texts that toTimes turns into moments, so whole results are compared
 * by value. The tables hold changes that fit together and changes that compete for the start; the
 * single tests add series moved as a whole, extra fields and a night shared out.
 */
import { expect, it } from 'vitest';
import { joinTimes } from './join-times';

const ZONE = 'Europe/Berlin';

/** "17T22:00 – 18T06:00" by the clocks there, which are put forward on the 28th; "17 – 18" is one whole day. */
function toTimes(text: string) {
  const [from = '', to = ''] = text.split(' – ');
  const fullDay = !text.includes('T');
  // A date alone is read as UTC midnight, the form joinTimes needs for whole days. The offset is
  // picked by comparing text: "29T10:00" sorts after "28T02" and gets +02:00.
  const toDate = (time: string) =>
    new Date(fullDay ? `2027-03-${time}` : `2027-03-${time}${time >= '28T02' ? '+02:00' : '+01:00'}`);
  return { from: toDate(from), to: toDate(to), fullDay };
}

type Times = ReturnType<typeof toTimes>;

it.each([
  [
    'an end, another start',
    '17T10:00 – 17T12:00',
    '17T10:00 – 17T14:30',
    '17T09:00 – 17T12:00',
    '17T09:00 – 17T14:30',
  ],
  [
    'an end, other hours',
    '17T10:00 – 17T12:00',
    '17T10:00 – 17T14:30',
    '17T15:00 – 17T17:00',
    '17T15:00 – 17T19:30',
  ],
  [
    'an end, somewhat later hours',
    '17T20:00 – 17T20:30',
    '17T20:00 – 17T21:15',
    '17T20:30 – 17T21:00',
    '17T20:30 – 17T21:15',
  ],
  [
    'the end of a night that becomes a day',
    '17T20:00 – 18T08:00',
    '17T20:00 – 18T10:00',
    '17T08:00 – 17T20:00',
    '17T08:00 – 17T22:00',
  ],
  [
    'an end, another day and start',
    '17T10:00 – 17T12:00',
    '17T10:00 – 17T13:00',
    '18T09:00 – 18T12:00',
    '18T09:00 – 18T13:00',
  ],
  [
    'a day, another length',
    '17T10:00 – 17T11:00',
    '19T10:00 – 19T11:00',
    '17T10:00 – 17T13:00',
    '19T10:00 – 19T13:00',
  ],
  ['a longer visit, another first day', '17 – 18', '17 – 20', '22 – 23', '22 – 25'],
])('joins %s', (_name, seen, mine, theirs, joined) => {
  const [older, newer] = [toTimes(mine), toTimes(theirs)];
  expect(joinTimes({ seen: toTimes(seen), older, newer }, ZONE)).toEqual(toTimes(joined));
  // Swapping the two must change nothing here, as each has touched another part.
  expect(joinTimes({ seen: toTimes(seen), older: newer, newer: older }, ZONE)).toEqual(toTimes(joined));
});

// Half past midnight is within twelve hours of 22:00, so it counts as another hour of the same
// night, not as another day.
it.each([
  ['another hour, another day', '17T10:00 – 17T11:00', '17T14:00 – 17T15:00', '18T10:00 – 18T11:00'],
  [
    'a night after midnight, another day',
    '17T22:00 – 18T06:00',
    '18T00:30 – 18T08:30',
    '19T22:00 – 20T06:00',
  ],
  ['whole days, another day', '17T15:00 – 17T16:00', '17 – 18', '18T15:00 – 18T16:00'],
])('lets the newer word hold where both have moved the start: %s', (_name, before, mine, theirs) => {
  const [seen, first, second] = [before, mine, theirs].map(toTimes) as [Times, Times, Times];
  expect(joinTimes({ seen, older: first, newer: second }, ZONE)).toEqual(second);
  expect(joinTimes({ seen, older: second, newer: first }, ZONE)).toEqual(first);
});

it('joins an hour with a day of summer time on which all of a series lies by now', () => {
  const [seen, older, newer] = ['17T10:00 – 17T11:00', '29T10:00 – 29T11:00', '17T14:00 – 17T15:00'].map(
    toTimes,
  ) as [Times, Times, Times];
  // The day comes from the older and the hour from the newer; 14:00 is written with the offset of
  // the 29th.
  expect(joinTimes({ seen, older, newer, isSeriesMoved: true }, ZONE)).toEqual(
    toTimes('29T14:00 – 29T15:00'),
  );
});

it('lets the newer word hold where both have chosen another hour', () => {
  const [seen, older, newer] = ['17T10:00 – 17T11:00', '18T14:00 – 18T15:00', '17T15:00 – 17T16:00'].map(
    toTimes,
  );
  if (!seen || !older || !newer) throw new Error('No times');
  // The title must not turn up in the result, which has only the three time fields.
  const event = { ...newer, title: 'Lunch' };
  expect(joinTimes({ seen, older, newer: event }, ZONE)).toEqual(newer);
  expect(joinTimes({ seen, older, newer, isSeriesMoved: true }, ZONE)).toEqual(
    toTimes('18T15:00 – 18T16:00'),
  );
  const shorter = toTimes('17T14:00 – 17T14:30');
  expect(joinTimes({ seen, older: shorter, newer }, ZONE)).toEqual(newer);
});

it('lets the newer word hold where each has taken a part of the time', () => {
  const [seen, first, second] = ['17T20:00 – 18T08:00', '17T20:00 – 18T00:00', '18T00:00 – 18T08:00'].map(
    toTimes,
  );
  if (!seen || !first || !second) throw new Error('No times');
  // Counted from the 17th, one now ends at hour 24 and the other starts there. Joined, nothing
  // would be left, so the newer is taken whole.
  expect(joinTimes({ seen, older: first, newer: second }, ZONE)).toEqual(second);
  expect(joinTimes({ seen, older: second, newer: first }, ZONE)).toEqual(first);
});
