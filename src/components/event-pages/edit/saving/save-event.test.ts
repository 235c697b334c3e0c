/*
 * Checks that saving an open form joins its lists and texts with what others have written to the
 * same weekly series meanwhile. The form is opened on the time of 12 January, the others' changes
 * then go past it straight to the backend, and only after that does saveEvent run. So both sides
 * start from the same base, one line of text and one reminder, and each adds something of its own.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { OpenEvent } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { openBackend } from '@/offline/backend/testing/open-backend';
import { saveEvent } from './save-event';
import { openDevice } from './testing/open-device';

const { ALL, ONE } = RecurrenceRange;
const SERIES = { uid: 'SERIES', calendar: 'home' };
/** A Tuesday. */
const TIME = { ...SERIES, recurrenceID: '2027-01-12T07:00:00.000Z' };
const toReminders = (...intervals: number[]) => intervals.map((interval) => ({ type: 'email', interval }));

/**
 * Root fields of a mutation run one after the other, so the reminders are written before the event
 * is.
 */
const WRITE = `mutation ($uri: EventURI!, $event: UpdateEventInput!, $input: UpdateRemindersInput!) {
  updateReminders(input: $input) { type }
  updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid }
}`;
const DELETE_TIME = 'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }';

beforeEach(() => setUserTimezone('Europe/Moscow'));
afterEach(() => setUserTimezone(null));

const moveTo = (from: string) => ({ from, to: new Date(Date.parse(from) + 3_600_000).toISOString() });

it.each([
  ['have moved the series to another hour', ALL, moveTo('2027-01-12T08:30:00Z'), '2027-01-12T08:30'],
  ['have moved it there, and one time is meant', ONE, moveTo('2027-01-12T18:00:00Z'), '2027-01-12T18:00'],
  ['have moved it to another weekday', ALL, moveTo('2027-01-14T07:00:00Z'), '2027-01-14T07:00'],
  ['have deleted the open time', ALL, undefined, '2027-01-19T07:00'],
])('joins lists and texts when others %s (%s)', async (_name, recurrenceRange, times, seenAt) => {
  const { backend, ask } = await openBackend();
  const eventInput = {
    uid: SERIES.uid,
    title: 'Exercise',
    description: 'mat',
    ...moveTo('2027-01-05T07:00:00Z'),
    recurrence: { freq: 'WEEKLY' },
    reminders: toReminders(900),
  };
  await backend.eventService.createEvent({ eventInput });
  // The round trip through JSON leaves only what could travel as an answer: a Date becomes text,
  // and undefined fields drop out.
  const { client, open, list } = openDevice(async (query, variables) =>
    JSON.parse(JSON.stringify(await backend.operations.executeOperation({ query, variables }))),
  );
  const find = async (start: string) => {
    const shown = await list(Date.parse('2027-01-01'), Date.parse('2027-02-01'));
    const found = shown.find(({ from }) => new Date(from).toISOString().startsWith(start));
    if (!found) throw new Error(`Nothing begins at ${start}`);
    return open(found);
  };
  const openEvent = new OpenEvent(await find('2027-01-12T07:00'));
  openEvent.change((state) => ({
    ...state,
    description: 'mat\nball',
    reminders: toReminders(900, 86_400) as typeof state.reminders,
  }));

  const file = { filename: 'plan.txt', size: 1, url: '/plan.txt' };
  await ask(WRITE, {
    uri: TIME,
    event: { ...times, description: 'mat\nweights', attaches: [file] },
    input: { event: SERIES.uid, calendar: SERIES.calendar, reminders: toReminders(900, 3600) },
  });
  // With the open time gone, the changes are looked for on the next one, 19 January.
  if (!times) await ask(DELETE_TIME, { event: { ...TIME, recurrenceRange: ONE } });
  await saveEvent(client, openEvent, { recurrenceRange }, { isShown: () => true, isRepeated: false });

  const { description, reminders, attaches } = await find(seenAt);
  // From "mat" the form has made "mat, ball" and the others "mat, weights". Sorting leaves the
  // order of the joined lines open.
  expect(description.split('\n').sort()).toEqual(['ball', 'mat', 'weights']);
  // Needs the numeric comparison: sorted as text, 900 would come after 86400.
  expect(reminders?.map(({ interval }) => interval).sort((a, b) => a - b)).toEqual([900, 3600, 86_400]);
  expect(attaches.map(({ filename }) => filename)).toEqual(['plan.txt']);
});
