/*
 * Notes saves by hand with `noteSave` and asks `findRenamed` what a time of the first series is
 * called after them. The saves build on one another, so their order is part of the test.
 */
import { expect, it } from 'vitest';
import { type EventFormState, getDefaultEventFormState, noteSave } from '@/components/form-model';
import { findRenamed } from './own-saves';

const WEEK = 7 * 24 * 3_600_000;
const FIRST = Date.UTC(2027, 2, 17, 15);

/** Of a weekly series, `later` hours after its usual time. */
function getTime(uid: string, week: number, later = 0): EventFormState {
  const start = FIRST + week * WEEK + later * 3_600_000;
  return {
    ...getDefaultEventFormState(),
    uid,
    from: new Date(start),
    to: new Date(start + 3_600_000),
    recurrenceID: new Date(start).toISOString(),
  };
}

const toUri = ({ uid, calendar, recurrenceID }: EventFormState) => ({
  uid,
  calendar: calendar.uid,
  recurrenceID,
});

it('follows the times of a series through the saves that have renamed them, and leaves the search for others to the server', () => {
  const save = (base: EventFormState, saved: EventFormState, isForOthers = true) =>
    noteSave({ base, saved, isForOthers, sentAt: 0 });
  const find = (week: number) => findRenamed(toUri(getTime('A', week)));
  // Its title alone: it goes by the name that it had.
  save(getTime('A', 1), { ...getTime('A', 1), title: 'Альт' }, false);
  // Noted as no matter for others, the save changed neither the series nor the time, so there is
  // no new name to give.
  expect(find(1)).toBeUndefined();

  // Splits the series at week 1 and moves it by three hours: week 0 stays in A, and week 2 goes
  // along to B.
  save(getTime('A', 1), getTime('B', 1, 3));
  expect([0, 1, 2].map(find)).toEqual([undefined, toUri(getTime('B', 1, 3)), toUri(getTime('B', 2, 3))]);
  // From A, week 2 now takes two steps: to B at three hours later, then to C at four.
  save(getTime('B', 2, 3), getTime('C', 2, 4));
  expect(find(2)).toEqual(toUri(getTime('C', 2, 4)));
});
