/*
 * Tests how a tab that asks the server first behaves when the event has been moved meanwhile, and
 * when the network hangs without failing. The tests open a simulated device with isOfflineFirst
 * off, change events past the tab, and hold back requests or answers through tab.line.interfere.
 * Waiting runs on the tab's own clock, which stands still unless a test advances it, so patience
 * measured in seconds passes in a few polls.
 */
import { describe, expect, it } from 'vitest';
import { FROM_SERVER } from '@/client/graphql';
import { FetchEvent, ReactEvent } from '@/client/graphql/documents';
import { AttendeeStatus } from '@/config';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import type { OpenTab } from '@/offline/layer/testing';
import { openDevice } from '../../../../host/offline/testing/open-device';

it('sends no answer to other hours than those of the invitation by now', async () => {
  const organizer = 'oleg.belov@korvalo.example';
  const device = await openDevice('idb', { isOfflineFirst: false });
  const hours = { from: '2024-03-19T12:00:00+03:00', to: '2024-03-19T13:00:00+03:00' };
  const later = { from: '2024-03-19T18:00:00+03:00', to: '2024-03-19T19:00:00+03:00' };
  const attendees = [{ email: device.login, role: 'REQUIRED' }];
  const { createEvent: own } = await device.askAs(
    organizer,
    'mutation ($input: EventInput!) { createEvent(event: $input) { uid calendar { uid } } }',
    { input: { uid: 'LUNCH', title: 'Lunch', description: '', attendees, ...hours } },
  );
  const { apolloClient } = await device.open();
  // Asks past the client under test, so the status read here does not come from that client's
  // cache.
  const find = async () => {
    const { events } = await device.askAs(
      device.login,
      '{ events(from: "2024-03-19", to: "2024-03-20") { uid status calendar { uid } } }',
    );
    return events[0];
  };
  // The calendar here is the one the event has for the invited login, and the answer needs it; the
  // move below names the organizer's, from own.
  const { uid, calendar } = await find();
  const answer = (seen: typeof hours) => {
    const input = {
      uid,
      calendar: calendar.uid,
      status: AttendeeStatus.ACCEPTED,
      setDefaultReminders: false,
    };
    return apolloClient.mutate({ mutation: ReactEvent, variables: { input, hours: seen } });
  };

  await device.askAs(
    organizer,
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    { uri: { uid: own.uid, calendar: own.calendar.uid }, event: later },
  );
  // The screen still has 12:00 to 13:00 while the event is at 18:00 to 19:00 by now, so the answer
  // is refused and the status stays as it was. With the later hours the same answer goes through.
  await expect(answer(hours)).rejects.toThrow('The event was moved');
  expect((await find()).status).toBe('NEEDS_ACTION');
  await answer(later);
  expect((await find()).status).toBe('ACCEPTED');
});

describe('on a Wi-Fi that passes for well and hangs', () => {
  // Real time, unlike the tab's clock: a look every 20 ms, for 15 seconds at most.
  const soon = { timeout: 15_000, interval: 20 };

  async function begin() {
    const device = await openDevice('idb', { isOfflineFirst: false });
    const { createEvent } = await device.createElsewhere('Old');
    const tab = await device.open();
    const event = { uid: createEvent.uid, calendar: createEvent.calendar.uid };
    return { device, tab, event };
  }

  /** The tab's clock moves on until the work is done. */
  async function waitFor<T>(tab: OpenTab, work: Promise<T>): Promise<T> {
    let isOver = false;
    // Set on failure too, so that a rejected work ends the polling and its error reaches the test
    // through the returned promise.
    const over = work.finally(() => {
      isOver = true;
    });
    // Each look moves the clock by half a second: a patience of 8000 ms is over after 16 looks,
    // about a third of a second of real time.
    const look = () => {
      tab.clock.advance(500);
      return isOver;
    };
    await expect.poll(look, soon).toBe(true);
    return over;
  }

  it('shows what the device has, and keeps changes to send them once it works again', async () => {
    const { device, tab, event } = await begin();
    const repaired = createOpenPromise();
    // Requests are held before they are sent, so the server learns of nothing until repaired is
    // resolved.
    tab.line.interfere = (_request, send) => repaired.promise.then(send);

    expect(await waitFor(tab, tab.shown())).toEqual(['Old']);
    // The question before has made the silence known, and from then on changes are left to the
    // queue at once. That is why these two need no moving clock.
    await tab.create('New');
    await tab.rename(event, 'Renamed');
    expect(await waitFor(tab, tab.shown())).toEqual(['New', 'Renamed']);
    expect(await device.onServer()).toEqual(['Old']);

    repaired.resolve();
    await expect.poll(device.onServer, soon).toEqual(['New', 'Renamed']);
  });

  it('waits for no further attempt at a question once nobody can be reached', async () => {
    const { device, tab, event } = await begin();
    await device.renameElsewhere(event, 'Renamed');
    const repaired = createOpenPromise();
    tab.line.interfere = (_request, send) => repaired.promise.then(send);
    const variables = { eventUID: event.uid, calendarUID: event.calendar };
    let shown: string | undefined;
    // Not awaited: the answer comes only after the network is doubted, which the polling below
    // does.
    void tab.apolloClient
      .query({ query: FetchEvent, variables, fetchPolicy: 'no-cache', context: FROM_SERVER })
      .then(({ data }) => {
        shown = data.event?.title;
      });
    const begunAt = tab.clock.now();
    // Doubt is raised at each look because it has an effect only once the link has begun to wait
    // for the server.
    const look = () => {
      tab.network.doubt();
      return shown;
    };
    await expect.poll(look, soon).toBe('Old');
    // The clock has not moved, so it was the doubt and not an expired patience that let the device
    // answer.
    expect(tab.clock.now()).toBe(begunAt);
    repaired.resolve();
  });

  it('makes a change once though the server has made it in silence', async () => {
    const { device, tab } = await begin();
    // The request does reach the server, but its answer never comes back. To the tab this looks
    // the same as a request that was lost.
    tab.line.interfere = (_request, send) => send().then(() => new Promise(noop));

    await waitFor(tab, tab.create('New'));
    expect(await device.onServer()).toEqual(['New', 'Old']);

    tab.line.interfere = undefined;
    const lookLater = () => {
      tab.clock.advance(1000);
      return tab.waiting();
    };
    // An empty queue shows that the repeat has been dealt with; only then does a single 'New' on
    // the server prove that it was not made twice.
    await expect.poll(lookLater, soon).toBe(0);
    expect(await device.onServer()).toEqual(['New', 'Old']);
    expect(await tab.shown()).toEqual(['New', 'Old']);
  });

  it('shows what the server says late', async () => {
    const { device, tab, event } = await begin();
    await device.renameElsewhere(event, 'Renamed');
    const answered = createOpenPromise();
    tab.line.interfere = (_request, send) => answered.promise.then(send);
    const form = tab.apolloClient.watchQuery({
      query: FetchEvent,
      variables: { eventUID: event.uid, calendarUID: event.calendar },
    });
    // Keeps the first title alone, as a promise settles once; the later one is read from
    // getCurrentResult.
    const shown = createOpenPromise<string | undefined>();
    const subscription = form.subscribe(({ data }) => shown.resolve(data.event?.title));
    // The rename was made elsewhere and the server's answer is held, so the title can only be that
    // of the device's copy.
    expect(await waitFor(tab, shown.promise)).toBe('Old');

    answered.resolve();

    await expect.poll(() => form.getCurrentResult().data?.event?.title, soon).toBe('Renamed');
    subscription.unsubscribe();
  });
});
