/*
 * Feeds small hand-made caches through mapCacheForPersistence with one fixed week and compares
 * what is left. Events and intervals are built from days of December 2026, and persist does the
 * conversion to text and back.
 */
import { expect, it } from 'vitest';
import { mapCacheForPersistence } from './persisted-copy';
import { createPersistenceWindow } from './persistence-window';

// A Wednesday: the week runs from Sunday the 6th to Saturday the 12th.
const window = createPersistenceWindow(new Date(2026, 11, 9, 15));

/**
 * Months count from 0, so 11 is December. The time is local, as are the bounds of the window.
 */
const at = (date: number, hour = 0) => new Date(2026, 11, date, hour).getTime();
const event = (date: number, changes: object = {}) => ({
  __typename: 'Event',
  from: new Date(at(date, 10)).toISOString(),
  to: new Date(at(date, 11)).toISOString(),
  fullDay: false,
  ...changes,
});
/**
 * Runs from one UTC midnight to the next, and is measured against the window's days instead of its
 * times.
 */
const fullDay = (date: number) =>
  event(date, {
    fullDay: true,
    from: new Date(Date.UTC(2026, 11, date)).toISOString(),
    to: new Date(Date.UTC(2026, 11, date + 1)).toISOString(),
  });
const refer = (...ids: string[]) => ids.map((__ref) => ({ __ref }));

async function persist(cache: object) {
  return JSON.parse(await mapCacheForPersistence(JSON.stringify(cache), window));
}

it('keeps the events of the week, and what was fetched of it', async () => {
  // The last two name a day within the week, but their times make no valid interval, so they go
  // like those outside it.
  const events = {
    before: event(5),
    sunday: event(6),
    saturday: fullDay(12),
    after: fullDay(13),
    undated: event(9, { from: 'soon' }),
    backwards: event(9, { to: new Date(at(8)).toISOString() }),
  };
  // Without from and to there is nothing to compare with the window, so such an event is kept.
  const answered = { __typename: 'Event', status: 'ACCEPTED' };
  // Ends on the last millisecond of Saturday. The interval from the 4th to the 20th is cut to
  // this, while the one from the 1st to the 2nd would start on the 6th and end on the 2nd, and is
  // dropped.
  const week = { from: at(6), to: at(13) - 1 };
  const kept = await persist({
    ...events,
    answered,
    ROOT_QUERY: {
      __typename: 'Query',
      'event({"eventUID":"before"})': { __ref: 'before' },
      'event({"eventUID":"sunday"})': { __ref: 'sunday' },
      events: {
        events: refer(...Object.keys(events)),
        intervals: [
          { from: at(1), to: at(2) },
          { from: at(4), to: at(20) },
        ],
      },
    },
  });
  expect(kept).toEqual({
    sunday: events.sunday,
    saturday: events.saturday,
    answered,
    ROOT_QUERY: {
      __typename: 'Query',
      'event({"eventUID":"sunday"})': { __ref: 'sunday' },
      events: { events: refer('sunday', 'saturday'), intervals: [week] },
    },
  });
});

// Intervals that all lie outside the week remove the whole field, even though event a is within
// it. An empty list from the start leaves the field with its events.
it.each([
  ['was fetched in full at other times only', [{ from: at(1), to: at(2) }], undefined],
  ['was never fetched in full', [], { events: refer('a'), intervals: [] }],
])('knows what to do with events of which none %s', async (_name, intervals, expected) => {
  const { ROOT_QUERY } = await persist({
    a: event(9),
    ROOT_QUERY: { events: { events: refer('a'), intervals } },
  });
  expect(ROOT_QUERY.events).toEqual(expected);
});
