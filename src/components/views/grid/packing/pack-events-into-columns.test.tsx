/*
 * Checks how a day's events are shared out into columns, how high their cards are and which
 * neighbours they report. Events are written as short texts, packed with a minimum of 15 minutes,
 * and turned back into text or minutes, so that each case reads as input and picture. Fixed cases
 * show the rules, a crowded day tests them against a plain comparison of all pairs, and the last
 * group covers days on which clocks change.
 */
import { afterEach, describe, expect, it, vi } from 'vitest';
import { makeDay, stepDays, toClockDate } from '@/foundation/dates';
import { areInsetsOverlappingHorizontally, areInsetsOverlappingVertically } from '../geometry/grid-inset';
import type { GridEventData } from '../grid-event-data';
import { DAY, makeEvent, makeEvents } from '../testing/sample-day';
import { compareEventsByTimeThenIdentity } from './event-order';
import { packEventsIntoColumns } from './pack-events-into-columns';

const pack = (events: GridEventData[], day = DAY) =>
  packEventsIntoColumns(events, day, 15, compareEventsByTimeThenIdentity);

/** Columns apart by "|"; of a cell its left, its width and the sides on which it is touched. */
function draw(events: GridEventData[]): string {
  const drawCell = ({ data, inset, adjacent }: ReturnType<typeof pack>[number][number]) => {
    const sides = Object.entries(adjacent).map(([side, isTouched]) => (isTouched ? side.charAt(3) : ''));
    // The fourth letter of a key tells the side, as "R" in hasRight. "A 0+1/2 RB" is a card at the
    // left edge, half as wide as the day, touched on the right and below.
    return `${data.uri} ${inset.left.toFraction()}+${inset.width.toFraction()} ${sides.join('')}`.trim();
  };
  return pack(events)
    .map((column) => column.map(drawCell).join(', '))
    .join(' | ');
}

/** From which minute of the day to which each card is drawn. */
function drawHeights(events: GridEventData[], day = DAY): number[][] {
  return pack(events, day)
    .flat()
    .map(({ inset }) => [inset.top, inset.bottom].map((edge) => edge.mul(1440).valueOf()));
}

// In the case with four letters from P to S, Q goes first as the longer of two that begin at
// 09:00. S finds the column of P free at 10:00 and, with R over by then, widens to 2/3. In the
// short cases a card of 5 minutes still takes 15, so A from 10:00 reaches 10:15 and pushes B
// aside.
it.each([
  ['', ''],
  ['A 09:00 10:00, B 10:00 11:00', 'A 0+1 B | B 0+1 T'],
  ['A 09:00 10:00, B 09:30 11:00, C 10:00 10:30', 'A 0+1/2 RB, C 0+1/2 RT | B 1/2+1/2 L'],
  ['A 10:00 10:05, B 10:10 10:20', 'A 0+1/2 R | B 1/2+1/2 L'],
  ['A 09:00 09:10, B 09:15 09:20', 'A 0+1 B | B 0+1 T'],
  ['A 08:00 08:00, B 08:05 08:30', 'A 0+1/2 R | B 1/2+1/2 L'],
  [
    'P 09:00 10:00, S 10:00 11:00, R 09:30 10:00, Q 09:00 12:00',
    'Q 0+1/3 R | P 1/3+1/3 RLB, S 1/3+2/3 LT | R 2/3+1/3 LB',
  ],
  [
    'A 09:00 11:00, B 09:30 10:30, C 10:00 12:00, D 11:00 11:30',
    'A 0+1/3 RB, D 0+2/3 T | B 1/3+1/3 RL | C 2/3+1/3 L',
  ],
  ['A 09:00 10:00, B 09:00 10:00, C 10:00 10:30', 'A 0+1/2 RB | B 1/2+1/2 LB | C 0+1 T'],
])('packs [%s]', (events, expected) => {
  expect(draw(makeEvents(events))).toBe(expected);
});

// The new event has the calendar that would sort first, so its last place can only come from the
// rule for events being created.
it('orders equal events by calendar, and the one being created last', () => {
  const inCalendar = (name: string, uid: string) =>
    makeEvent(`${name} 09:00 10:00`, { calendar: { uid, color: '' } });
  const columns = pack([inCalendar('VIRTUAL', 'c0'), inCalendar('A', 'c2'), inCalendar('B', 'c1')]);
  expect(columns.map(([cell]) => cell?.data.uid)).toEqual(['B', 'A', 'VIRTUAL']);
});

// Cards are cut at midnight on either side, but the minimum height is kept: 23:55 is minute 1435,
// and 15 more give 1450, past the end of the day at 1440.
it.each([
  ['began yesterday', 'A -1:00 01:00', [0, 60]],
  ['ends tomorrow', 'A 23:00 25:00', [1380, 1440]],
  ['is short and late', 'A 23:55 24:05', [1435, 1450]],
])('draws an event that %s', (_name, event, expected) => {
  expect(drawHeights([makeEvent(event)])).toEqual([expected]);
});

it('lets no card cover another in a crowded day, and finds every neighbour above', () => {
  let seed = 7;
  const random = (below: number) => {
    // The fixed seed gives the same day in each run, and the product stays below 2 ** 53, so no
    // digits are lost.
    seed = (seed * 48_271) % 2_147_483_647;
    return seed % below;
  };
  const events = Array.from({ length: 200 }, (_, index) => {
    // The latest start is minute 1295 and the longest event 115 minutes, so none reaches midnight.
    // A length of 0 can occur.
    const start = 5 * random(260);
    return makeEvent(`E${index} 0:${start} 0:${start + 5 * random(24)}`);
  });
  const cells = pack(events).flat();
  expect(cells).toHaveLength(200);
  for (const cell of cells) {
    const inLine = cells.filter(
      (other) => other !== cell && areInsetsOverlappingHorizontally(cell.inset, other.inset),
    );
    expect(inLine.some((other) => areInsetsOverlappingVertically(cell.inset, other.inset))).toBe(false);
    // Compares the indexed lookup with a search through all the cells.
    expect(cell.adjacent.hasTop).toBe(inLine.some((other) => other.inset.bottom.equals(cell.inset.top)));
  }
});

describe('on the day of a clock change', () => {
  // The zone must not leak into other tests.
  afterEach(() => void vi.unstubAllEnvs());

  it.each([
    ['America/Los_Angeles', 2, 14],
    ['America/Los_Angeles', 10, 7],
    ['Pacific/Auckland', 3, 4],
    ['Pacific/Auckland', 8, 26],
  ])('cards stand at the hours that they name (%s, month %i)', (zone, month, date) => {
    vi.stubEnv('TZ', zone);
    // The table counts months from 0, makeDay from 1.
    const day = makeDay(2027, month + 1, date);
    const [start, end] = [day, stepDays(day, 1)].map((one) => toClockDate(one).getTimezoneOffset());
    // Proves that the zone took effect and that its clocks change on this day; otherwise the case
    // would pass without testing anything.
    expect(end).not.toBe(start);
    const events = ['A 00:30 04:00', 'B 09:00 10:00', 'C 23:00 25:00'].map((text) =>
      makeEvent(text, {}, day),
    );
    expect(drawHeights(events, day)).toEqual([
      [30, 240],
      [540, 600],
      [1380, 1440],
    ]);
  });

  // The two events are an hour apart in time but read the same on the clock, so they would cover
  // each other in one column.
  it('events of the hour that comes twice stand side by side', () => {
    vi.stubEnv('TZ', 'America/Los_Angeles');
    const halfHour = (uid: string, offset: string) =>
      makeEvent(uid, {
        from: new Date(`2027-11-07T01:00${offset}`),
        to: new Date(`2027-11-07T01:30${offset}`),
      });
    const cells = pack([halfHour('A', '-07:00'), halfHour('B', '-08:00')], makeDay(2027, 11, 7)).flat();
    expect(cells.map(({ inset }) => inset.left.toFraction())).toEqual(['0', '1/2']);
  });
});
