/*
 * Runs findUpdates over a table of cases: the old list, the new list, what the search elsewhere
 * returns, and the changes expected. The old window runs from 16 to 23 March 2027 and the clock
 * stands at the 17th, so an event on the 18th is ahead and inside the window.
 */
import { expect, it } from 'vitest';
import { type ComparedEvent, findUpdates } from './find-updates';

/**
 * Months count from zero, so 2 is March.
 */
const at = (day: number) => new Date(Date.UTC(2027, 2, day)).toISOString();
const meeting: ComparedEvent = {
  uid: 'A',
  recurrenceID: null,
  from: at(18),
  to: at(19),
  status: 'NEEDS_ACTION',
  call: null,
  calendar: { type: 'PERSONAL' },
  organizer: { email: 'oleg@example.org' },
};
/**
 * Starts on the 28th, past the window's end: as an unknown event it must not pass for a new one.
 */
const later = { ...meeting, from: at(28), to: at(29) };
/**
 * One time of a series, named by its own start, so that each day has a key of its own.
 */
const timeOn = (day: number, uid = 'A'): ComparedEvent => ({
  ...meeting,
  uid,
  recurrenceID: at(day),
  from: at(day),
  to: at(day + 1),
});

it.each<[string, ComparedEvent[], ComparedEvent[], ComparedEvent | undefined, string[]]>([
  ['gone', [meeting], [], undefined, ['cancel']],
  ['moved past the window', [meeting], [], later, ['updateTime']],
  [
    'moved, with a new call',
    [meeting],
    [{ ...meeting, to: at(20), call: 'x' }],
    undefined,
    ['updateTime', 'updateCall'],
  ],
  [
    'a series moved to another hour',
    [{ ...meeting, recurrenceID: '2027-03-18T07:00:00Z' }],
    [{ ...meeting, recurrenceID: '2027-03-18T09:00:00Z', to: at(20) }],
    undefined,
    ['updateTime'],
  ],
  [
    'over, and put off since',
    [{ ...meeting, from: at(16), to: at(17) }],
    [meeting],
    undefined,
    ['updateTime'],
  ],
  ['a time that others have made a series of', [timeOn(18)], [timeOn(18, 'B')], timeOn(18, 'B'), []],
  ['a day that a series has lost', [timeOn(18), timeOn(19)], [timeOn(18)], timeOn(18), ['cancel']],
  ['the first day that it has lost', [timeOn(18)], [], timeOn(15), ['cancel']],
  [
    'a time that its series has brought into the window',
    [timeOn(18)],
    [timeOn(18), timeOn(22)],
    undefined,
    [],
  ],
  ['declined, and gone', [{ ...meeting, status: 'DECLINED' }], [], undefined, []],
  ['declined, and moved past the window', [{ ...meeting, status: 'DECLINED' }], [], later, ['updateTime']],
  ['declined since', [meeting], [{ ...later, status: 'DECLINED' }], undefined, []],
  ['new', [], [meeting], undefined, ['add']],
  ['new only to the window', [], [later], undefined, []],
  ['the user’s own', [{ ...meeting, organizer: { email: 'me' } }], [], undefined, []],
])('%s', async (_name, oldEvents, newEvents, elsewhere, expected) => {
  const updates = await findUpdates({
    oldEvents,
    newEvents,
    oldEventInterval: { from: new Date(at(16)), to: new Date(at(23)) },
    email: 'me',
    now: Date.parse(at(17)),
    // The same answer whichever event is asked for. Where a series loses the 19th, the answer is
    // the 18th, which was in the old list already, so the 19th counts as cancelled.
    findElsewhere: async () => elsewhere,
    readLastShown: (event) => event,
  });
  // Flattened, so an update without changes looks the same as no update.
  expect(updates.flatMap(({ changes }) => changes)).toEqual(expected);
});
