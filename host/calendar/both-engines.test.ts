/*
 * Runs one script of event operations twice, first on a calendar that reaches its database through
 * a bridge to the SQL handler, then on one opened without it, and expects equal results. Each step
 * leaves its outcome in a list, so a difference can be traced to the step where it first appears.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { makeEventInput, type OpenCalendar, openCalendar } from '@/offline/backend/testing/open-calendar';
import { createSqlHandler } from '../sql';

const directory = mkdtempSync(join(tmpdir(), 'calendar-sql-'));
const handler = createSqlHandler({ directory });

// The handler is closed first, since it works in the directory that is removed.
afterAll(() => {
  handler.close();
  rmSync(directory, { recursive: true });
});

const MARCH = { from: '2024-03-01T00:00:00+03:00', to: '2024-04-01T00:00:00+03:00' };

/** A bit of everything that reads and changes events. */
async function play({ eventService, db }: OpenCalendar): Promise<unknown[]> {
  const onMarch = (day: string) => ({
    eventUID: 'E',
    calendarUID: 'home',
    recurrenceID: `2024-03-${day}T07:00:00Z`,
  });
  const outcomes: unknown[] = [];
  const note = async (outcome: Promise<unknown>) => {
    // A rejection is kept as its message, so both engines must also fail alike. Object() turns
    // null or undefined into an empty object that can be taken apart, and updatedAt is dropped
    // because it depends on when the run took place.
    const { updatedAt: _updatedAt, ...event } = Object(await outcome.catch(({ message }) => ({ message })));
    outcomes.push(event);
  };
  await note(
    eventService.createEvent({ eventInput: makeEventInput({ recurrence: { freq: 'DAILY', count: 20 } }) }),
  );
  await note(
    eventService.createEvent({ eventInput: makeEventInput({ uid: 'long', to: '2024-07-01T10:00:00Z' }) }),
  );
  // The apostrophe would end a string literal in SQL that was not escaped or bound. The Cyrillic
  // word is searched for in capitals further down, and SQLite's built-in case folding covers only
  // ASCII.
  await note(eventService.updateEvent({ uri: onMarch('06'), input: { title: "Anna's обед" } }));
  await note(eventService.deleteEvent({ uri: onMarch('07') }));
  await note(eventService.splitFromFollowing({ uri: onMarch('10'), newUid: 'SECOND' }));
  await note(
    eventService.updateEvent({
      uri: { eventUID: 'SECOND', calendarUID: 'home' },
      input: { title: 'x'.repeat(300), from: '2024-03-10T12:00:00+03:00', to: '2024-03-10T13:00:00+03:00' },
    }),
  );
  await note(eventService.findEvent({ uri: onMarch('07') }));
  await note(
    eventService.writeEvents({
      events: [{ uid: 'sent', ...MARCH, calendar: { uid: 'work', type: 'PERSONAL' } }],
      interval: MARCH,
      deleteCreatedInOffline: true,
    }),
  );
  await note(eventService.searchEvents({ pattern: 'ОБЕД', ...MARCH }));
  const stored = await db.use('event').find();
  const shown = await eventService.findEvents({ interval: MARCH, buildVirtual: true });
  return [
    ...outcomes,
    ...[stored, shown].map((events) => events.map(({ oid, fromTs, toTs }) => [oid, fromTs, toTs])),
  ];
}

it('keeps the same calendar in SQLite as in the browser', async () => {
  const sqlBridge = { send: (type: string, payload: object) => handler.handle(type, payload) };
  const inSqlite = await play(await openCalendar({ sqlBridge }));
  const inBrowser = await play(await openCalendar());
  expect(inSqlite).toEqual(inBrowser);
  // The last entry holds the shown events. Two equally empty calendars would pass the comparison
  // above, but not this.
  expect(inBrowser.at(-1)).toHaveLength(20);
});
