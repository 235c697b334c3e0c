/*
 * Checks that an open lesson is found again after its series was moved, and that nothing is found
 * where the series no longer has it. The queries are answered by stubs, and the user's timezone is
 * set in each test because days are counted in it.
 */
import { afterEach, expect, it } from 'vitest';
import { setUserTimezone } from '@/config/user-time';
import { findMovedTime, findOpenTime } from './find-moved-event';

// The timezone outlives a test, so it is reset for the next one.
afterEach(() => setUserTimezone(null));

/** The lesson of Wednesday, 24 March, at ten, is open; the series begins a week before. */
it.each<[string, string, object, string | undefined]>([
  ['moved to Thursdays', '2027-03-18T10:00:00Z', {}, '2027-03-25T10:00:00.000Z'],
  ['moved to the afternoon', '2027-03-17T15:00:00Z', { count: 2 }, '2027-03-24T15:00:00.000Z'],
  [
    'of each day moved to the night',
    '2027-03-17T23:00:00+03:00',
    { freq: 'DAILY' },
    '2027-03-24T20:00:00.000Z',
  ],
  ['without that time', '2027-03-17T10:00:00Z', { exdates: ['2027-03-24T10:00:00Z'] }, undefined],
  ['moved without it', '2027-03-18T10:00:00Z', { exdates: ['2027-03-25T10:00:00Z'] }, undefined],
  ['that ends before', '2027-03-17T10:00:00Z', { until: '2027-03-23T20:59:59Z' }, undefined],
])('in a series %s', async (_name, from, fields, expected) => {
  // Three hours ahead of UTC: an end at 20:59:59Z on 23 March is the last second of that day here,
  // so that series stops just before the lesson's day.
  setUserTimezone('Europe/Moscow');
  const to = new Date(Date.parse(from) + 3_600_000).toISOString();
  const event = {
    uid: 'SERIES',
    calendar: { uid: 'HOME' },
    from,
    to,
    fullDay: false,
    recurrence: { freq: 'WEEKLY', ...fields },
  };
  const client = { query: async () => ({ data: { event, events: [] } }) } as never;
  const uri = { uid: 'SERIES', calendar: 'HOME', recurrenceID: '2027-03-24T10:00:00Z' };
  expect((await findMovedTime(client, uri))?.recurrenceID).toBe(expected);
});

it('finds an open night by what the screens know of its series', async () => {
  setUserTimezone('Europe/Moscow');
  const toEvent = (from: string) => ({
    ...{ uid: 'SERIES', calendar: { uid: 'HOME' }, from, to: '2027-03-18T03:00:00Z', fullDay: false },
    recurrence: { freq: 'DAILY' },
  });
  const query = async ({ fetchPolicy }: { fetchPolicy: string }) => {
    // The cache still has the old start, 22:00 in Moscow, and the server the new one, 01:00 on the
    // next day there. The open night is seven days after the old start, so the expected one is
    // seven days after the new: 17 March 22:00Z becomes 24 March 22:00Z.
    const start = fetchPolicy === 'cache-only' ? '2027-03-17T19:00:00Z' : '2027-03-17T22:00:00Z';
    return { data: { event: toEvent(start) } };
  };
  const uri = { uid: 'SERIES', calendar: 'HOME', recurrenceID: '2027-03-24T19:00:00Z' };
  const found = await findOpenTime({ query } as never, uri);
  expect(found?.recurrenceID).toBe('2027-03-24T22:00:00.000Z');
});
