/*
 * Follows a row of overlapping attempts and checks which fields each earlier one is told have been
 * changed since. The sets returned are live, so later calls alter what earlier variables hold, and
 * the order of the steps matters.
 */
import { expect, it } from 'vitest';
import { startAttempt } from './start-attempt';

it('tells an attempt what newer ones have changed since', () => {
  const [monday, tuesday] = ['2027-03-15T09:00:00Z', '2027-03-16T09:00:00Z'];
  const series = startAttempt(['title', 'place'], { uid: 'A' });
  const other = startAttempt(['title'], { uid: 'B' });
  const first = startAttempt(['title'], { uid: 'A', recurrenceID: monday });
  expect([...series]).toEqual(['title']);
  const second = startAttempt(['place'], { uid: 'A', recurrenceID: tuesday });
  expect([...first]).toEqual([]);
  // The same instant as `monday`, written with another offset. `color` is not a field of `series`,
  // so it does not get into `inPart`.
  startAttempt(['color'], { uid: 'A', recurrenceID: '2027-03-15T12:00:00+03:00' });
  expect([series, first, second, other].map((fields) => [...fields])).toEqual([
    ['title', 'place', 'color'],
    ['color'],
    [],
    [],
  ]);
  expect([...series.inPart]).toEqual(['title', 'place']);
  // A change of the whole series covers all its times, so `title` is no longer changed in part
  // only; `place` still is.
  startAttempt(['title'], { uid: 'A' });
  expect([...second]).toEqual(['title']);
  expect([...series.inPart, ...second.inPart]).toEqual(['place']);
  // Reaches from `tuesday` on without end: the change on `monday` falls outside, the one a day
  // after `tuesday` inside.
  const later = startAttempt(['title'], { uid: 'A', recurrenceID: tuesday, isWithFollowing: true });
  startAttempt(['title'], { uid: 'A', recurrenceID: monday });
  expect([...later]).toEqual([]);
  startAttempt(['place'], { uid: 'A', recurrenceID: '2027-03-17T09:00:00Z' });
  expect([...later]).toEqual(['place']);
});
