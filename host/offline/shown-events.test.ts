/*
 * Checks how events that a screen has fetched from the server reach the device's copy while the
 * copy's own requests are cut off. `begin` opens a device, syncs it once and returns the steps
 * that the tests combine: hold the copy back, create an event as the organizer, show the week,
 * answer or open the event, let the copy catch up. What is stored is read with the
 * `Calendar-Offline-Only` mark, so that it can be compared with what the screen has shown.
 */
import { expect, it } from 'vitest';
import { type EventURI, FetchEvent, FetchEvents, ReactEvent } from '@/client/graphql/documents';
import { AttendeeStatus } from '@/config';
import type { ServerEvent } from '@/offline/backend';
import type { DatabaseEngine } from '@/storage/db';
import { networkError, openDevice } from './testing/open-device';

/* What the screens have had from the server before the device's copy, and how it gets there, and out again. */

const ORGANIZER = 'oleg.belov@korvalo.example';
const TUESDAY = { from: '2024-03-19T09:00:00Z', to: '2024-03-19T10:00:00Z' };
/**
 * Seven days less a second, wide enough for the event on the 19th and for its move to the 20th.
 */
const WEEK = { from: '2024-03-18T21:00:00Z', to: '2024-03-25T20:59:59Z' };
const soon = { timeout: 15_000, interval: 20 };

const CREATE = 'mutation ($input: EventInput!) { createEvent(event: $input) { uid calendar { uid } } }';
const UPDATE = `mutation UpdateEvent($uri: EventURI!, $event: UpdateEventInput!, $range: RecurrenceRange) {
  updateEvent(uri: $uri, event: $event, recurrenceRange: $range) { uid }
}`;
const DELETE = 'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }';

const toLine = ({ title, from, status }: ServerEvent) => `${title} ${new Date(from).toISOString()} ${status}`;
const toUri = ({ uid, calendar, recurrenceID }: ServerEvent) => ({
  uid,
  calendar: calendar.uid,
  recurrenceID,
});

/** After `holdCopy` only the screens get what the server has, until `letCopy`. */
async function begin(engine: DatabaseEngine = 'idb') {
  const device = await openDevice(engine, { isOfflineFirst: true });
  const tab = await device.open();
  const sync = () => tab.offline.dataSyncService.syncFromServer();
  await sync();
  // Requests whose variables carry `Calendar-Prefetch` fail as if the line were down. The others
  // go through, so `show` still reaches the server.
  const holdCopy = () => {
    tab.line.interfere = (request, send) =>
      'Calendar-Prefetch' in request.variables ? Promise.reject(networkError()) : send();
  };
  const read = async (marks: object = {}): Promise<ServerEvent[]> => {
    const variables = { ...WEEK, buildVirtual: true, ...marks };
    const { data } = await tab.apolloClient.query({
      query: FetchEvents,
      variables,
      fetchPolicy: 'Calendar-Offline-Only' in marks ? 'no-cache' : 'network-only',
    });
    return data.events.filter(({ uid }: ServerEvent) => uid === 'LUNCH');
  };
  return {
    device,
    tab,
    holdCopy,
    async letCopy() {
      tab.line.interfere = undefined;
      tab.network.setOnline(true);
      // Each look moves the tab's clock 200 ms on, so that its timers can run. The sync comes
      // after the count has reached zero, so that it fetches what the waiting changes have made.
      const waiting = () => {
        tab.clock.advance(200);
        return tab.waiting();
      };
      await expect.poll(waiting, soon).toBe(0);
      await sync();
    },
    async create(as: string): Promise<EventURI> {
      // The device's login is the attendee, so what the organizer creates is an invitation on the
      // device.
      const attendees = [{ email: device.login, role: 'REQUIRED' }];
      const input = { uid: 'LUNCH', title: 'Lunch', description: '', attendees, ...TUESDAY };
      const { createEvent } = await device.askAs(as, CREATE, { input });
      return { uid: 'LUNCH', calendar: createEvent.calendar.uid };
    },
    show: () => read(),
    stored: async () => (await read({ 'Calendar-Offline-Only': 1 })).map(toLine),
    open: ({ uid, calendar, recurrenceID }: ServerEvent) =>
      tab.apolloClient.query({
        query: FetchEvent,
        variables: { eventUID: uid, calendarUID: calendar.uid, recurrentID: recurrenceID },
        fetchPolicy: 'network-only',
      }),
    answer: (event: ServerEvent) => {
      const input = { ...toUri(event), status: AttendeeStatus.ACCEPTED, setDefaultReminders: false };
      const hours = { from: event.from, to: event.to };
      return tab.apolloClient.mutate({ mutation: ReactEvent, variables: { input, hours } });
    },
  };
}

it.each(['idb', 'sql-bridge'] as const)(
  'keeps an answer to what the copy has not had when the network goes, on %s',
  async (engine) => {
    const { holdCopy, letCopy, create, show, stored, answer, tab } = await begin(engine);
    holdCopy();
    await create(ORGANIZER);
    const [lunch] = await show();
    if (!lunch) throw new Error('The invitation has not come');
    tab.network.setOnline(false);
    await answer(lunch);
    // Only the status may differ from what the screen had. The same line is expected offline, then
    // in the copy, and then from the server after the answer has been sent.
    const answered = [toLine({ ...lunch, status: 'ACCEPTED' })];
    expect((await show()).map(toLine)).toEqual(answered);

    await letCopy();
    expect(await stored()).toEqual(answered);
    expect((await show()).map(toLine)).toEqual(answered);
  },
);

it('takes from the screens only what the last answer still had', async () => {
  const { device, holdCopy, create, show, stored, open, tab } = await begin();
  holdCopy();
  const uri = await create(ORGANIZER);
  const [former] = await show();
  const event = { from: '2024-03-20T13:00:00Z', to: '2024-03-20T14:00:00Z' };
  await device.askAs(ORGANIZER, UPDATE, { uri, event });
  const moved = await show();
  if (!former) throw new Error('The invitation has not come');
  tab.network.setOnline(false);
  // The event opened is the one seen before its move to the 20th at 13:00, yet the copy has to
  // hold the moved times, as the second `show` gave them.
  await open(former);
  expect(await stored()).toEqual(moved.map(toLine));
});

it('gives back what it has from a screen when that was gone from the server before the last sync', async () => {
  const { device, holdCopy, letCopy, create, show, stored, open, tab } = await begin();
  holdCopy();
  const own = await create(ORGANIZER);
  const [lunch] = await show();
  if (!lunch) throw new Error('The invitation has not come');
  await device.askAs(ORGANIZER, DELETE, { event: { ...own, recurrenceRange: 'ALL' } });
  // A second tab of the same device syncs after the deletion, and its requests are not held back,
  // so the device's last sync already knows nothing of the event.
  const form = await device.open();
  await form.offline.dataSyncService.syncFromServer();
  tab.network.setOnline(false);
  await open(lunch);
  expect(await stored()).toEqual([toLine(lunch)]);

  await letCopy();
  expect(await stored()).toEqual([]);
});
