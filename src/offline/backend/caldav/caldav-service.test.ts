/*
 * Checks how the caldav service tells what changed between a server's answer and the local store.
 * Calendars are compared by entity tag, events by oid and the time of their last change. Each test
 * opens its own backend and fills it through the services first, because the diffs depend on what
 * is stored by then.
 */
import { expect, it } from 'vitest';
import { openBackend } from '../testing/open-backend';
import { makeEventInput } from '../testing/open-calendar';

it('takes a calendar for changed until its events are stored', async () => {
  const { caldavService } = (await openBackend()).backend;
  const calendars = ['a', 'b', 'c'].map((uid) => ({ uid, etag: '1' }));
  const everything = { added: ['a', 'b', 'c'], updated: [], deleted: [] };
  expect(await caldavService.diffCalendarsByEtags({ calendars })).toEqual(everything);
  // Comparing stores nothing, so a second call gives the same answer until the tags are written.
  expect(await caldavService.diffCalendarsByEtags({ calendars })).toEqual(everything);
  await caldavService.writeCalendarEtags({ calendars });

  // Against the stored tags, a keeps 1, b goes from 1 to 2, d is unknown and c is missing. The
  // flatMap drops the undefined that indexing could give.
  const next = [calendars[0], { uid: 'b', etag: '2' }, { uid: 'd', etag: '1' }].flatMap((tag) => tag ?? []);
  const changes = { added: ['d'], updated: ['b'], deleted: ['c'] };
  expect(await caldavService.diffCalendarsByEtags({ calendars: next })).toEqual(changes);
  await caldavService.deleteCalendars({ uids: ['c'] });
  expect(await caldavService.diffCalendarsByEtags({ calendars: next })).toEqual({ ...changes, deleted: [] });
});

it('compares events by the time of their last change', async () => {
  const { backend } = await openBackend();
  const recurrence = { freq: 'DAILY' };
  for (const [uid, members] of Object.entries({ same: {}, changed: {}, gone: {}, series: { recurrence } })) {
    await backend.eventService.createEvent({ eventInput: makeEventInput({ uid, ...members }) });
  }
  // Overrides one day of the daily series, so the lookup yields both this override and its master.
  const override = { eventUID: 'series', calendarUID: 'home', recurrenceID: '2024-03-05T07:00:00Z' };
  const { updatedAt } = await backend.eventService.updateEvent({ uri: override, input: { title: 'Moved' } });
  const [same] = await backend.calendarDb.use('event').find({ filter: ({ uid }) => uid === 'same' });

  const toUri = (eventUID: string) => ({ eventUID, calendarUID: 'home', recurrenceID: null });
  const events = [
    { uri: toUri('same'), updatedAt: same?.updatedAt ?? '' },
    { uri: toUri('changed'), updatedAt: '2030-01-01T00:00:00Z' },
    // The same instant, written in another way.
    { uri: { ...override, recurrenceID: '2024-03-05T10:00:00.000+03:00' }, updatedAt },
    { uri: toUri('new'), updatedAt: '' },
  ];
  const syncBound = { past: Date.parse('2024-03-01'), future: Date.parse('2024-04-01') };
  const toReference = (uid: string) => ({ uid, calendar: 'home', recurrenceID: null });
  // The override matches in spite of its spelling, as 10:00 at +03:00 is 07:00 UTC. The unmatched
  // master of the series becomes a candidate, while the unmatched single event is deleted
  // outright.
  expect(await backend.caldavService.diffEventsByEtags({ events, calendars: ['home'], syncBound })).toEqual({
    added: [toReference('new')],
    updated: [toReference('changed')],
    deleted: ['gone:home'],
    candidatesToDelete: [['series:home', toReference('series')]],
  });
  // With no calendars asked for, no stored event is looked up, so all four server events count as
  // added.
  const unasked = await backend.caldavService.diffEventsByEtags({ events, calendars: [], syncBound });
  expect(unasked).toMatchObject({ updated: [], deleted: [], added: [{ uid: 'same' }, {}, {}, {}] });
});

it('asks about a series that lies hidden behind an override which is gone', async () => {
  const { caldavService, eventService } = (await openBackend()).backend;
  // A count of 1 gives a single occurrence, which the override below replaces, so the lookup finds
  // no master.
  await eventService.createEvent({
    eventInput: makeEventInput({ uid: 'series', recurrence: { freq: 'DAILY', count: 1 } }),
  });
  const uri = { eventUID: 'series', calendarUID: 'home', recurrenceID: '2024-03-04T07:00:00Z' };
  const { oid } = await eventService.updateEvent({ uri, input: { title: 'Changed' } });

  const syncBound = { past: Date.parse('2024-03-01'), future: Date.parse('2024-04-01') };
  expect(await caldavService.diffEventsByEtags({ events: [], calendars: ['home'], syncBound })).toMatchObject(
    {
      deleted: [oid],
      candidatesToDelete: [['series:home', { uid: 'series', recurrenceID: null }]],
    },
  );
});
