/*
 * Gives followAnswer an answer to 18 March, a time that its weekly series no longer has, and looks
 * at the input that comes back. A recurrenceID of null means that the answer now holds for the
 * whole series, the named time that it came back as it was. Other hours of the series make the
 * call throw.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { CalendarEvent } from '@/client/models';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { followAnswer } from './follow-answer';

const at = (day: number, hour = 16) => ({
  from: new Date(Date.UTC(2027, 2, day, hour)).toISOString(),
  to: new Date(Date.UTC(2027, 2, day, hour + 1)).toISOString(),
});
const named = at(18).from;

// The rest of a series is counted from now on, so the clock stands before its first time. Vitest
// runs the returned function after each test.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2027-03-10T09:00:00Z') });
  setUserTimezone('Europe/Moscow');
  return () => vi.useRealTimers();
});

interface Case {
  hours?: ReturnType<typeof at>;
  range?: RecurrenceRange;
  /** Of the series by now, which was on Thursdays from the 11th on. */
  start?: ReturnType<typeof at>;
  rule?: object;
}

const follow = ({ hours = at(18), range, start = at(11), rule }: Case) => {
  const input = {
    uid: 'SERIES',
    status: AttendeeStatus.ACCEPTED,
    recurrenceID: named,
    recurrenceRange: range,
  };
  // A case's own rule comes last: with empty exdates and an end on the 17th, the 18th is lost to
  // the end alone.
  const recurrence = { freq: 'WEEKLY', exdates: [named], ...rule };
  const series = { uid: 'SERIES', ...start, fullDay: false, recurrenceID: null, recurrence };
  return followAnswer({ input, hours }, series as unknown as CalendarEvent).input;
};

it.each<[string, Case, string | null]>([
  ['for the other weeks', {}, null],
  ['for those before the end that the series has got', { rule: { exdates: [], until: at(17).from } }, null],
  ['also when it was to a time with an hour of its own', { hours: at(18, 19) }, null],
  ['for nothing once no week is left', { start: at(18), rule: { count: 1 } }, named],
  ['for nothing when it was for that time alone', { range: RecurrenceRange.ONE }, named],
])('an answer whose time was taken out holds %s', (_name, answer, expected) => {
  expect(follow(answer)).toMatchObject({ recurrenceID: expected });
});

// From the 11th at 17:00 UTC the lost time would be the 18th at 17:00, not the 16:00 that was
// answered.
it.each([
  ['at another hour', at(11, 17), at(18, 17)],
  ['on another day', at(12), at(19)],
])('it is asked for anew when the others are %s', (_name, start, { from }) => {
  expect(() => follow({ start, rule: { exdates: [from] } })).toThrow('moved');
});
