/*
 * Checks how a server's answer for an interval replaces what is stored. Each test opens a calendar
 * filled with events inside, outside and on the edge of one week, writes a new answer through the
 * event service and reads the remaining ids from the database. The cases cover what is removed,
 * what is only proposed for removal, what is left out with a warning, and what a reader sees while
 * the write is running.
 */
import { expect, it, vi } from 'vitest';
import type { ServerEvent } from '../api/server-event';
import { makeEventInput, openCalendar, silentLogger } from '../testing/open-calendar';

const WEEK = { from: '2024-03-04T00:00:00+03:00', to: '2024-03-11T00:00:00+03:00' };
const DAILY = { freq: 'DAILY' };

function fromServer(uid: string, members: Partial<ServerEvent> = {}): ServerEvent {
  const { title, from, to } = makeEventInput();
  return { uid, title, from, to, calendar: { uid: 'home', type: 'PERSONAL' }, ...members };
}

/**
 * The uids tell what should become of the events. Two begin exactly at the end of the week: the
 * one lasting an hour has to stay, the one without length has to go.
 */
async function openWithEvents() {
  const calendar = await openCalendar();
  const { eventService } = calendar;
  const work = { calendar: { uid: 'work', type: 'PERSONAL' } } as const;
  await eventService.writeEventsDumb({
    events: [
      fromServer('stale'),
      fromServer('stale at work', work),
      fromServer('kept'),
      fromServer('before', { from: '2024-03-01T10:00:00Z', to: '2024-03-01T11:00:00Z' }),
      fromServer('next week', { from: WEEK.to, to: '2024-03-11T01:00:00+03:00' }),
      fromServer('stale moment at the end', { from: WEEK.to, to: WEEK.to }),
      fromServer('series', { recurrence: DAILY }),
      fromServer('series', { recurrence: DAILY, recurrenceID: '2024-03-06T07:00:00Z' }),
      fromServer('past series', {
        recurrence: { ...DAILY, count: 2 },
        from: '2020-01-01T10:00:00Z',
        to: '2020-01-01T11:00:00Z',
      }),
    ],
  });
  await eventService.createEvent({ eventInput: makeEventInput({ uid: 'made offline' }) });
  const list = async () => (await calendar.db.use('event').find()).map(({ oid }) => oid);
  return { calendar, eventService, list };
}

it('takes over what the server sent for some calendars and removes what it no longer has', async () => {
  const { eventService, list } = await openWithEvents();
  const events = [fromServer('kept'), fromServer('new')];
  const { candidatesToDelete } = await eventService.writeEvents({
    events,
    interval: WEEK,
    calendars: ['home'],
  });
  // A series missing from the answer is not removed, only named here, and the caller deletes it in
  // a second step. Its override in the week does go, and the past series, over since 2020, is not
  // even named.
  expect(candidatesToDelete).toEqual({
    'series:home': { uid: 'series', calendar: 'home', recurrenceID: null },
  });
  const left = [
    'before:home',
    'kept:home',
    'new:home',
    'next week:home',
    'past series:home',
    'series:home',
    'stale at work:work',
  ];
  // The event at work stays because only "home" was asked for, and the one made offline stays
  // because nothing said to delete it.
  expect(await list()).toEqual([...left.slice(0, 2), 'made offline:home', ...left.slice(2)]);

  // Without a list of calendars the write reaches "work" too, so the last entry of the list goes
  // as well.
  await eventService.writeEvents({ events, interval: WEEK, deleteCreatedInOffline: true });
  expect(await list()).toEqual(left.slice(0, -1));
  await eventService.deleteEventsByOids({ oids: Object.keys(candidatesToDelete) });
  expect(await list()).not.toContain('series:home');
});

it('leaves out an event that makes no sense and reports odd rules', async () => {
  const { eventService, list } = await openWithEvents();
  // Spied on only after the calendar has been filled, so that calls made during the filling are
  // not counted.
  const warn = vi.spyOn(silentLogger, 'warn');
  const report = vi.spyOn(silentLogger.tracer, 'error');
  await eventService.writeEvents({
    events: [
      fromServer('broken', { from: 'yesterday' }),
      fromServer('odd', { recurrence: { freq: 'HOURLY', count: 2, until: '2024-03-09T10:00:00Z' } }),
    ],
    interval: WEEK,
  });
  expect(await list()).toContain('odd:home');
  expect(await list()).not.toContain('broken:home');
  expect(warn.mock.calls.map(([message]) => message)).toEqual([
    '[writeEvents] event left out',
    'count and until both present in recurrence',
    'invalid freq in recurrence',
  ]);
  // The first argument is skipped. The keys are strings, and the interval is reported as "1"
  // although the event has none.
  expect(report.mock.calls.map(([, issueKey, options]) => [issueKey, options?.keys])).toEqual([
    [
      'offline-recurrence',
      { eventUid: 'odd', count: '2', until: '2024-03-09T10:00:00Z', freq: 'HOURLY', interval: '1' },
    ],
    ['offline-recurrence-freq', { eventUid: 'odd', freq: 'HOURLY' }],
  ]);
});

it('lets nobody see what is gone beside what is new', async () => {
  const { eventService, list } = await openWithEvents();
  const stored = vi.fn();
  const writing = eventService.writeEvents({ events: [fromServer('new')], interval: WEEK }).then(stored);
  const seen: string[] = [];
  // Reads the list over and over until the write is done, to catch whatever states lie between.
  while (stored.mock.calls.length === 0) {
    const oids = await list();
    seen.push(['stale:home', 'new:home'].filter((oid) => oids.includes(oid)).join());
  }
  await writing;
  // Either id alone, or neither, is fine; both in one reading would mean that the removal and the
  // addition became visible separately.
  expect(seen).not.toContain('stale:home,new:home');
});
