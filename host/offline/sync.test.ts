/*
 * Drives the offline copy of the calendar through a test device and checks which requests a sync
 * sends, what ends up stored, and what a watched screen goes on showing. A test opens a device,
 * opens one or more tabs on it, and changes data through a tab or, as if from another client,
 * through the device. Each tab's line.interfere stands between that tab and the server and may
 * refuse, replace or delay an answer. Promises from createOpenPromise hold a request or a read at
 * a chosen point, so that a race runs in one fixed order. The order of steps inside a test is
 * therefore part of what it tests.
 */
import { type DocumentNode, gql } from '@apollo/client/core';
import isEqual from 'fast-deep-equal';
import { expect, it, onTestFinished, vi } from 'vitest';
import { FROM_SERVER } from '@/client/graphql';
import {
  Calendar,
  CalendarsListQuery,
  CalendarsQuery,
  FetchEvent,
  FetchEvents,
  UserQuery,
} from '@/client/graphql/documents';
import { IS_SERVER_FIRST_FLAG } from '@/client/http';
import { buildPublicCalendarsBatch } from '@/client/models';
import { createOpenPromise, type OpenPromise, sleep } from '@/foundation/async';
import { MS_IN_DAY } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { getMember } from '@/foundation/guards';
import type { OpenTab } from '@/offline/layer/testing';
import { createConsoleLogger } from '@/telemetry/logger';
import { type Interference, networkError, openDevice } from './testing/open-device';

/**
 * Leaves a tab whose two events are stored and whose first sync is over. What a test counts or
 * changes afterwards is thus measured against a copy that has already compared itself with the
 * server.
 */
async function begin() {
  const device = await openDevice('sql-bridge', { isOfflineFirst: false });
  const tab = await device.open();
  // The awaits inside the array literal run one after the other, so First is created before Second
  // is begun.
  const [first, second] = [await tab.create('First'), await tab.create('Second')];
  await expect.poll(tab.stored).toEqual(['First', 'Second']);
  /** Gives the names of the requests that it took. */
  const sync = async () => {
    // The list is emptied in place because the device goes on adding to the same array. Whatever
    // else the device sends before the sync ends is counted too, and a request that interfere
    // answers without calling send does not appear.
    device.requests.length = 0;
    await tab.offline.dataSyncService.syncFromServer({ categories: ['caldav'] });
    return device.requests.map(({ operationName }) => operationName);
  };
  // The names of this first round are thrown away. Without it, the next sync of a test would also
  // report what the start still had to catch up on.
  await sync();
  return { device, tab, first, second, sync };
}

it('fetches no events when nothing has changed, and only the changed ones otherwise', async () => {
  const { device, tab, first, second, sync } = await begin();
  // With equal tags the sync stops after two requests, and no query for events follows.
  expect(await sync()).toEqual(['FetchCalendarsEtags', 'CalendarsQuery']);

  await device.renameElsewhere(first, 'Renamed');
  await device.removeElsewhere(second);

  // The first two names are the pair that every sync here begins with, as asserted above. The rest
  // are sorted because the order between them is not part of the rule.
  expect((await sync()).slice(2).sort()).toEqual([
    'FetchEventsByUris',
    'FetchEventsEtags',
    'FetchEventsEtags',
  ]);
  // toMatchObject wants arrays of equal length, so this also proves that the removed event is not
  // asked for by its uid. The removal has to be concluded from the tags alone.
  expect(device.requests.at(-1)?.variables).toMatchObject({ uris: [{ uid: first.uid }] });
  expect(await tab.stored()).toEqual(['Renamed']);
});

it('asks for everything once at the start, and again when that has failed', async () => {
  const device = await openDevice('sql-bridge', { isOfflineFirst: false });
  const countOf = (name: string) =>
    device.requests.filter(({ operationName }) => operationName === name).length;
  await device.open();
  // These counts are exact, so a start that asked for the user or the tags twice would fail here
  // as well.
  expect(['UserQuery', 'FetchCalendarsEtags', 'HolidaysQuery'].map(countOf)).toEqual([1, 1, 6]);

  // The counter goes down only for UserQuery, because && stops before it for other requests. The
  // first such query sees 1 > 0 and fails, the second sees 0 > 0 and is sent.
  let failures = 1;
  device.requests.length = 0;
  await device.open({
    interfere: (request, send) =>
      request.operationName === 'UserQuery' && failures-- > 0 ? Promise.reject(networkError()) : send(),
  });
  // The refused attempt never reached send and so left no entry. The single one counted is the
  // repeated attempt.
  expect(countOf('UserQuery')).toBe(1);
});

it('asks the server for the user whom a copy that has just begun does not know', async () => {
  const device = await openDevice('sql-bridge', { isOfflineFirst: true });
  // UserQuery is refused for as long as the tab is opening, so the copy is left with no user to
  // answer from.
  const tab = await device.open({
    interfere: (request, send) =>
      request.operationName === 'UserQuery' ? Promise.reject(networkError()) : send(),
  });
  // From here the server can be reached again. Even a device that is offline first must then pass
  // the question on instead of answering that there is no user.
  tab.line.interfere = undefined;
  const { data } = await tab.apolloClient.query({ query: UserQuery });
  expect(data.user).toMatchObject({ timezone: { name: 'Europe/Moscow' } });
});

it('still knows of a change after a sync that broke off', async () => {
  const { device, tab, first, sync } = await begin();
  await device.renameElsewhere(first, 'Renamed');
  // The sync breaks off after it has compared the tags but before the changed event has arrived.
  // Were the new tags kept at that point, the next sync would find nothing different and the old
  // title would stay.
  tab.line.interfere = (request, send) =>
    request.operationName === 'FetchEventsByUris' ? Promise.reject(networkError()) : send();
  // This resolves although a request inside has failed: a sync that breaks off does not reject
  // towards its caller.
  await sync();

  tab.line.interfere = undefined;
  await sync();

  expect(await tab.stored()).toEqual(['Renamed', 'Second']);
});

it('catches up soon when the network that has returned fails once more', async () => {
  const { device, tab, first } = await begin();
  // The rename happens while the tab is offline, so it can learn of it only by catching up later.
  tab.network.setOnline(false);
  await device.renameElsewhere(first, 'Renamed');
  tab.line.interfere = (request, send) => {
    if (request.operationName !== 'FetchCalendarsEtags') return send();
    // Cleared before the failure is returned, so that just one request for the tags fails. The
    // poll below also uses the cleared field as the sign that the failure has taken place.
    tab.line.interfere = undefined;
    return Promise.reject(networkError());
  };
  tab.network.setOnline(true);
  await expect.poll(() => tab.line.interfere).toBeUndefined();
  // Each look moves the tab's clock on by 200, so timers that wait for a retry come due during the
  // polling. With a look every 20 ms for 15 s there are at most about 750 looks, or 150,000 on
  // that clock. That is half of the 300,000 by which the interval test below advances, so the
  // retry has to come sooner than an ordinary round.
  const look = () => {
    tab.clock.advance(200);
    return tab.stored();
  };
  await expect.poll(look, { interval: 20, timeout: 15_000 }).toEqual(['Renamed', 'Second']);
});

it('fetches a calendar whole that was missing from one list', async () => {
  const { tab, sync } = await begin();
  // Gives one empty list of calendars and then steps aside, so that the sync further down sees the
  // true list again.
  tab.line.interfere = async (request, send) => {
    if (request.operationName !== 'CalendarsQuery') return send();
    tab.line.interfere = undefined;
    return { data: { calendars: [] } };
  };
  await tab.offline.fetchService.fetchCalendars({ mustBeStored: true });
  // Events whose calendar is gone from the stored list no longer count as stored, though nobody
  // deleted them.
  expect(await tab.stored()).toEqual([]);

  // Nothing has changed on the server in between. If the copy still relied on the tags it had for
  // this calendar, the sync would see no difference and the events would stay away.
  await sync();

  expect(await tab.stored()).toEqual(['First', 'Second']);
});

/** As a release does that changes its tables. */
async function beginCopyAnew({ offline }: Pick<OpenTab, 'offline'>): Promise<void> {
  await offline.services.calendarDb.clear();
}

it('knows nothing of any day, and fetches everything, after a release has begun the database anew', async () => {
  const { device, tab } = await begin();
  const { holidayService } = tab.offline.services;
  const findHolidays = () =>
    holidayService.findHolidays({ interval: { from: '2024-03-01', to: '2024-05-30' } });
  // Read before the database is cleared, as the measure for what must be there again at the end.
  const holidays = await findHolidays();
  await beginCopyAnew(tab);

  const next = await device.open({ isOnline: false });
  // The cleared copy must answer with an error and not with an empty list, which a screen would
  // take for days without events.
  await expect(next.shown()).rejects.toThrow('no copy');

  next.network.setOnline(true);
  await expect.poll(next.stored).toEqual(['First', 'Second']);
  // The helper still reads through the first tab's service, while the start and the return of the
  // network belong to the second tab.
  await expect.poll(findHolidays).toEqual(holidays);
});

it('shows also after such a release what the server does not take yet', async () => {
  const { device, tab, first, sync } = await begin();
  // Refuses whatever begins with the word mutation, with a status of 502 instead of a network
  // error, and lets reads through. Syncs thus go on working while the changes cannot be delivered.
  const interfere: Interference = ({ query }, send) =>
    query.startsWith('mutation')
      ? Promise.reject(Object.assign(new Error('Bad gateway'), { statusCode: 502 }))
      : send();
  tab.line.interfere = interfere;
  // Both changes are made offline and go out together when the network returns. The list of
  // notices must then hold exactly one entry, not one for each change.
  tab.network.setOnline(false);
  await tab.rename(first, 'Renamed');
  await tab.create('New');
  tab.network.setOnline(true);
  await expect.poll(() => tab.notices).toEqual(['failed']);
  await sync();
  await beginCopyAnew(tab);

  // The new tab gets the same interference. Otherwise it could deliver the waiting changes at
  // once, and the names below would come from the server.
  const next = await device.open({ interfere });

  // Second comes from the server, while New and Renamed exist only as waiting changes. Clearing
  // the calendar database must therefore leave those changes alone.
  await expect.poll(next.shown).toEqual(['New', 'Renamed', 'Second']);
});

it('shows a series on its days after another device has moved the account to another zone', async () => {
  const { device, tab, sync } = await begin();
  // There it is still Sunday.
  await device.createElsewhere('After midnight', {
    from: '2024-03-25T00:30:00+03:00',
    to: '2024-03-25T01:30:00+03:00',
    recurrence: { freq: 'WEEKLY', weekdays: [{ day: 'MO' }] },
  });
  await sync();
  // The window from 21:00Z to 23:00Z on Sunday 24 March is 00:00 to 02:00 on Monday in Moscow. The
  // series starts at 00:30 there, which is 21:30Z and so inside the window, but 22:30 on Sunday in
  // Berlin.
  const findOn = (day: string) => tab.storedBetween({ from: `${day}T21:00:00Z`, to: `${day}T23:00:00Z` });
  expect(await findOn('2024-03-24')).toEqual(['After midnight']);

  await device.moveAccount('Europe/Berlin');
  await sync();

  // The weekday MO of the rule must not be reread in the account's new zone. The event has to stay
  // in the same window, and the window a day earlier has to stay empty.
  expect([await findOn('2024-03-23'), await findOn('2024-03-24')]).toEqual([[], ['After midnight']]);
});

it('fetches everything when the server cannot give its tags', async () => {
  const { device, tab, first, sync } = await begin();
  await device.removeElsewhere(first);
  // The tags come back as a GraphQL error inside an answer, not as a failed request, so the
  // network counts as working and the sync can go on without them.
  tab.line.interfere = async (request, send) =>
    request.operationName === 'FetchCalendarsEtags'
      ? { errors: [{ message: 'panic', extensions: { type: 'panic' } }] }
      : send();

  // The request for the tags was answered before send and is missing from the names. The six
  // FetchEvents are the full fetch that takes the place of the comparison.
  expect(await sync()).toEqual(['CalendarsQuery', ...Array(6).fill('FetchEvents')]);
  // No tags tell of the removal here. First has to go because the full answers do not contain it.
  expect(await tab.stored()).toEqual(['Second']);
});

it('reaches further after the person has asked for that offline', async () => {
  const { device, tab } = await begin();
  tab.network.setOnline(false);
  await tab.offline.patchPrecacheSettings({ precacheFutureOffset: 5 });
  expect(await tab.offline.getPrecacheSettings()).toEqual({
    precacheFutureOffset: 5,
    precachePastOffset: 3,
    changedInOffline: true,
  });
  // Nobody has looked there yet.
  const inJuly = tab.apolloClient.query({ query: EVENTS, variables: morningOf('2024-07-10') });
  await expect(inJuly).rejects.toThrow('no copy');
  // The first tab stays offline, so what is counted from here on comes from the start of the next
  // one.
  device.requests.length = 0;

  // The wider reach was set in another tab while offline. A fresh start has to find the setting
  // and fetch accordingly.
  await device.open();

  const count = (name: string) =>
    device.requests.filter(({ operationName }) => operationName === name).length;
  // A full fetch elsewhere in these tests takes six queries for events, and here it takes eight. A
  // first start also asks six times for holidays, but here just the two additional ones are sent,
  // so the holidays already held are not fetched again.
  expect([count('FetchEvents'), count('HolidaysQuery')]).toEqual([8, 2]);
});

/**
 * The operation bears the same name as the imported FetchEvents document, so interference that
 * looks at operationName catches both. Tests further up may use this constant because their
 * callbacks run after the whole module has been evaluated.
 */
const EVENTS = gql(`query FetchEvents($from: Time!, $to: Time!) {
  events(from: $from, to: $to) { uid recurrenceID title from to fullDay status calendar { uid } }
}`);
/**
 * Makes the watched queries of a tab read their data again, as a refresh after a sync would, and
 * resolves when that is done. Most uses check that such a refresh does not put older data from the
 * copy over what the screen shows.
 */
const refreshScreens = ({ offline }: OpenTab) =>
  offline.activeQueries.updateActiveQueries({
    reason: { type: 'devtool', action: 'devtool' },
    force: true,
    logger: { ...createConsoleLogger([]), tracer: { error: noop, log: noop } },
  });
/**
 * Gives one hour in the +03:00 offset, such as 07:00Z to 08:00Z for 2024-10-01. It serves both as
 * the times of an event and as the variables of a query, so the query covers the event exactly.
 */
const morningOf = (day: string) => ({ from: `${day}T10:00:00+03:00`, to: `${day}T11:00:00+03:00` });

it('takes no day for free before the first sync, whichever answers first', async () => {
  const variables = { from: '2024-03-05T00:00:00+03:00', to: '2024-03-06T00:00:00+03:00' };
  for (const isOfflineFirst of [true, false]) {
    const device = await openDevice('idb', { isOfflineFirst });
    for (const isOnline of [true, false]) {
      // All requests fail from the very start, so neither tab of a device can fill the copy. The
      // second tab opens on the same device and must not mistake the first one's failed start for
      // a finished sync.
      const tab = await device.open({ isOnline, interfere: () => Promise.reject(networkError()) });
      // Which of the two errors comes depends on who answers first, and either will do. What must
      // not come is an empty list.
      await expect(tab.apolloClient.query({ query: EVENTS, variables })).rejects.toThrow(
        /no copy|Network Error/,
      );
    }
  }
});

it('shows what waits among the events of the server on days that the device has no copy of', async () => {
  for (const isOfflineFirst of [true, false]) {
    const device = await openDevice('idb', { isOfflineFirst });
    await device.createElsewhere('Elsewhere');
    const tab = await device.open({
      // With the queries for events refused during the start, the device gets no copy of the days
      // that are shown later.
      interfere: (request, send) =>
        request.operationName === 'FetchEvents' ? Promise.reject(networkError()) : send(),
    });
    // From now on reads succeed and just the mutations fail, so the new event stays in the queue
    // while the server answers for the day.
    tab.line.interfere = ({ query }, send) =>
      query.startsWith('mutation') ? Promise.reject(networkError()) : send();
    const event = await tab.create('New');
    expect(await tab.shown()).toEqual(['Elsewhere', 'New']);
    await tab.rename(event, 'Newer');
    // The rename falls on an event that the server has not seen yet. Both changes must show as one
    // event, not as New beside Newer.
    expect(await tab.shown()).toEqual(['Elsewhere', 'Newer']);
  }
});

it('shows what another page had in hand when it ended, though the server was asked before that was known', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  await device.createElsewhere('Elsewhere');
  const withoutCopy: Interference = ({ operationName }, send) =>
    operationName === 'FetchEvents' ? Promise.reject(networkError()) : send();
  const form = await device.open({ interfere: withoutCopy });
  const tab = await device.open({ interfere: withoutCopy });
  // Three gates set the order: the form's change is on its way, the server has answered the tab,
  // and the tab may at last receive that answer.
  const [saved, answered, late] = [createOpenPromise(), createOpenPromise(), createOpenPromise()];
  // The request of the form is noticed but never settled, so its change is still in hand when the
  // page ends.
  form.line.interfere = () => {
    saved.resolve();
    return new Promise(noop);
  };
  // Not awaited, because the request behind it gets no answer.
  void form.create('New');
  await saved.promise;
  tab.line.interfere = async (request, send) => {
    // The tab may neither deliver the other page's change itself nor fill the copy. New can then
    // reach the screen only as a waiting change laid over the server's answer.
    if (request.query.startsWith('mutation') || 'Calendar-Prefetch' in request.variables)
      throw networkError();
    // The answer is taken before the form ends, so it cannot contain New.
    const answer = await send();
    if (request.operationName === 'FetchEvents') {
      answered.resolve();
      await late.promise;
    }
    return answer;
  };
  const shown = tab.shown();
  await answered.promise;
  form.end();
  // The held answer may go on only after the tab can read the other page's change as waiting.
  // Released earlier, it would be a different race.
  await expect.poll(async () => (await tab.offline.changes.read()).isWaiting).toBe(true);
  late.resolve();
  expect(await shown).toEqual(['Elsewhere', 'New']);
});

it('keeps a new event that is held back when the first sync breaks off', async () => {
  const device = await openDevice('sql-bridge', { isOfflineFirst: false });
  await device.createElsewhere('Elsewhere');
  // Lets the given number of FetchEvents through and refuses the later ones, along with mutations.
  // With 1, the first query sees 1 <= 0 and passes, and the second sees 0 <= 0 and fails. With 0,
  // even the first fails. Each call makes its own counter.
  const breakOffAfter =
    (steps: number): Interference =>
    ({ operationName, query }, send) => {
      const isOver = operationName === 'FetchEvents' && steps-- <= 0;
      return isOver || query.startsWith('mutation') ? Promise.reject(networkError()) : send();
    };
  const tab = await device.open({ interfere: breakOffAfter(0) });
  await tab.create('New');

  const next = await device.open({ interfere: breakOffAfter(1) });

  // The one answer that got through has brought Elsewhere but does not know New. Storing a month
  // from the server must not push out an event that still waits to be sent.
  expect(await next.stored()).toEqual(['Elsewhere', 'New']);
});

it('takes no event off the screen before the first sync has looked for it', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const { createEvent } = await device.createElsewhere('Copied');
  // Opened offline so that the copy is still empty when the interference is put in place.
  const tab = await device.open({ isOnline: false });
  // The sync begins with this month, and breaks off at the next.
  tab.line.interfere = (request, send) =>
    request.operationName !== 'FetchEvents' || JSON.stringify(request.variables).includes('"from":"2024-03')
      ? send()
      : Promise.reject(networkError());
  tab.network.setOnline(true);
  await expect.poll(tab.stored).toEqual(['Copied']);

  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
  const { calendar } = createEvent;
  // One event has the uid that the server knows, and the other has a uid that the server does not
  // have. Just come may thus vanish in the end, but not before a sync has really looked for it.
  const events = Object.entries({ Copied: createEvent.uid, 'Just come': 'NEW' }).map(([title, uid]) => ({
    ...{ __typename: 'Event', uid, title, ...morningOf('2024-03-23'), fullDay: false, status: null },
    ...{ recurrenceID: null, calendar: { __typename: 'Calendar', uid: calendar.uid } },
  }));
  const data = { events };
  // The events go straight into the Apollo cache, and noteShown then tells the local copy that a
  // screen has them, as if an answer had been shown.
  tab.apolloClient.writeQuery({ query: EVENTS, variables, data });
  tab.offline.localCopy.noteShown({ query: EVENTS, variables }, { data });
  // With cache-only the screen asks for nothing by itself, so what it shows can change only
  // through the cache.
  const screen = tab.apolloClient.watchQuery({ query: EVENTS, variables, fetchPolicy: 'cache-only' });
  const subscription = screen.subscribe(noop);
  const shown = () => screen.getCurrentResult().data.events.map(({ title }: { title: string }) => title);
  await refreshScreens(tab);
  // The interrupted sync has not covered everything. That the copy lacks an event is no proof yet
  // that the event is gone.
  expect(shown()).toEqual(['Copied', 'Just come']);

  tab.line.interfere = undefined;
  await tab.offline.dataSyncService.syncFromServer({ categories: ['caldav'] });
  // After a complete sync the absence does count, and the event that the server lacks is taken
  // off.
  await expect.poll(shown).toEqual(['Copied']);
  subscription.unsubscribe();
});

it('takes no event off the screen when the network goes before the copy has any calendar', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  await device.createElsewhere('Elsewhere');
  // This catches every operation with Calendars in its name, both the tags and the list. Queries
  // for events get through, so the screen fills while the copy has no calendar to attach events
  // to.
  const tab = await device.open({
    interfere: ({ operationName }, send) =>
      operationName.includes('Calendars') ? Promise.reject(networkError()) : send(),
  });
  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
  const screen = tab.apolloClient.watchQuery({ query: EVENTS, variables });
  const subscription = screen.subscribe(noop);
  // Registered here and not called at the end, so that the subscription is closed even if an
  // expectation fails.
  onTestFinished(() => subscription.unsubscribe());
  const shown = () => screen.getCurrentResult().data?.events.map(({ title }: { title: string }) => title);
  await expect.poll(shown).toEqual(['Elsewhere']);
  // What was asked for the copy beside it has its time to get there.
  await sleep(200);
  tab.network.setOnline(false);
  await refreshScreens(tab);
  // Offline, the refresh can turn only to a copy without calendars. Its lack of an answer must not
  // empty the list on the screen.
  expect(shown()).toEqual(['Elsewhere']);
});

it('takes back nothing that a start has brought before the device has learned of it', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const [first, second] = [await tab.create('First'), await tab.create('Second')];
  await expect.poll(tab.stored).toEqual(['First', 'Second']);
  // Both creations have to reach the server first, or the changes made elsewhere below would mix
  // with ones still on their way.
  await expect.poll(tab.waiting).toBe(0);
  await device.renameElsewhere(first, 'Renamed');
  await device.removeElsewhere(second);
  await device.createElsewhere('Just come');

  // The first gate holds all requests made for the copy, and the second holds the sending of the
  // new event. The copy stays behind the screen until the test says otherwise.
  const [stored, sent] = [createOpenPromise(), createOpenPromise()];
  tab.line.interfere = async (request, send) => {
    if ('Calendar-Prefetch' in request.variables) await stored.promise;
    if (request.operationName === 'CreateEvent') await sent.promise;
    return send();
  };
  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
  // Collects each distinct state that the screen passes through, in order of first appearance. A
  // flash of an old list would leave an entry of its own, which a look at the end result would
  // miss.
  const shown = new Set<string>();
  const screen = tab.apolloClient.watchQuery({ query: EVENTS, variables, context: FROM_SERVER });
  const subscription = screen.subscribe(({ data }) => {
    shown.add(
      data.events
        .map(({ title }: { title: string }) => title)
        .sort()
        .join(),
    );
  });
  onTestFinished(() => subscription.unsubscribe());
  await expect.poll(() => [...shown]).toEqual(['Just come,Renamed']);
  await refreshScreens(tab);
  expect(await tab.shown()).toEqual(['Just come', 'Renamed']);
  await tab.create('Mine');
  // The event is still unsent when the next line asks what is shown, and it goes out 200 ms later.
  setTimeout(sent.resolve, 200);
  expect(await tab.shown()).toEqual(['Just come', 'Mine', 'Renamed']);

  stored.resolve();
  await expect.poll(tab.stored).toEqual(['Just come', 'Mine', 'Renamed']);
  await refreshScreens(tab);
  // Exactly two states in the whole run: the server's list, then the same with Mine. Neither the
  // refreshes nor the late storing brought back First or Second.
  await expect.poll(() => [...shown]).toEqual(['Just come,Renamed', 'Just come,Mine,Renamed']);
});

it('takes back nothing that has come while a sync was under way', async () => {
  const { device, tab, sync } = await begin();
  const [asked, ended] = [createOpenPromise(), createOpenPromise()];
  // Requests of the screen pass untouched. Of those made for the copy, the queries for events
  // fail, and the others are answered at once but handed over only when the test lets them go. The
  // sync therefore compares with a state from before the new event.
  tab.line.interfere = async (request, send) => {
    if (!('Calendar-Prefetch' in request.variables)) return send();
    // The copy does not get what the screen is shown.
    if (request.operationName === 'FetchEvents') throw networkError();
    const answer = await send();
    asked.resolve();
    await ended.promise;
    return answer;
  };
  const syncing = sync();
  await asked.promise;
  // Created after the server has given its answer to the sync, so this sync cannot know of it.
  await device.createElsewhere('Just come');
  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
  const shown: string[] = [];
  const screen = tab.apolloClient.watchQuery({ query: EVENTS, variables });
  const subscription = screen.subscribe(({ data }) => {
    const titles: string[] = data.events.map(({ title }: { title: string }) => title);
    shown.push(titles.sort().join());
  });
  onTestFinished(() => subscription.unsubscribe());
  await expect.poll(() => shown.at(-1)).toBe('First,Just come,Second');
  // It joins the one that has compared already.
  const joined = sync();
  ended.resolve();
  await Promise.all([syncing, joined]);
  await refreshScreens(tab);
  // The refresh after a sync takes a moment.
  expect(await tab.stored()).toEqual(['First', 'Second']);
  await tab.shown();
  // An array and not a set, so that even a repeated delivery of the same list would fail.
  expect(shown).toEqual(['First,Just come,Second']);
});

it('takes back nothing that has come since an answer was given that the device stores only now', async () => {
  const { device, tab } = await begin();
  const [answered, stored] = [createOpenPromise(), createOpenPromise()];
  let isFirst = true;
  tab.line.interfere = async (request, send) => {
    if (!('Calendar-Prefetch' in request.variables)) return send();
    // Just the first request for the copy is answered. The one that the refetch causes fails, so
    // the copy cannot learn of the new event that way.
    if (!isFirst) throw networkError();
    isFirst = false;
    const answer = await send();
    answered.resolve();
    await stored.promise;
    return answer;
  };
  // The spy leaves the method working and merely counts its calls, which tells the test when the
  // held answer has been dealt with.
  const settle = vi.spyOn(tab.offline.localCopy, 'settle');
  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
  const screen = tab.apolloClient.watchQuery({ query: EVENTS, variables });
  const subscription = screen.subscribe(noop);
  onTestFinished(() => subscription.unsubscribe());
  const shown = () => JSON.stringify(screen.getCurrentResult().data?.events);
  await answered.promise;
  await device.createElsewhere('Just come');
  await screen.refetch();
  expect(shown()).toContain('Just come');

  stored.resolve();
  // The answer settled now was given before Just come existed. A refresh earlier than this would
  // not meet the outdated copy.
  await expect.poll(() => settle.mock.calls.length).toBe(1);
  await refreshScreens(tab);
  expect(shown()).toContain('Just come');
});

it('takes no event of a new calendar off the screen before the device has that calendar', async () => {
  const { tab, sync } = await begin();
  const { apolloClient, offline } = tab;
  const settle = vi.spyOn(offline.localCopy, 'settle');
  await apolloClient.mutate({ mutation: buildPublicCalendarsBatch(['PUBLIC-SKY']) });
  const variables = { from: '2024-03-20T00:00:00+03:00', to: '2024-03-21T00:00:00+03:00' };
  const query: DocumentNode = FetchEvents;
  const question = { query, variables };
  const screen = apolloClient.watchQuery(question);
  const subscription = screen.subscribe(noop);
  onTestFinished(() => subscription.unsubscribe());
  const shown = () => JSON.stringify(screen.getCurrentResult().data);
  await expect.poll(shown).toContain('Весеннее равноденствие');

  // The device has these days anew, of the calendars that it knows.
  await expect.poll(() => settle.mock.calls.length).toBe(1);
  await refreshScreens(tab);
  // The stored days are fresh but lack the events of the new calendar, since the device does not
  // know it yet. Being newer must not count as being complete.
  expect(shown()).toContain('Весеннее равноденствие');

  await sync();
  // After the sync the copy can answer for this question in full, so the refresh below may use it
  // and must still find the event there.
  expect(offline.localCopy.isBehind(question)).toBe(false);
  await refreshScreens(tab);
  expect(shown()).toContain('Весеннее равноденствие');
});

it('fetches the events of a new calendar at once, also while a sync is under way', async () => {
  const { device, tab, sync } = await begin();
  const { apolloClient, line } = tab;
  const asked = createOpenPromise();
  // Holds the sync at its first request for the tags of events, which gets no answer at all.
  line.interfere = (request, send) => {
    if (request.operationName !== 'FetchEventsEtags') return send();
    line.interfere = undefined;
    asked.resolve();
    return new Promise(noop);
  };
  await device.createElsewhere('Just come');
  const syncing = sync();
  await asked.promise;
  await apolloClient.mutate({ mutation: buildPublicCalendarsBatch(['PUBLIC-SKY']) });
  await apolloClient.query({ query: CalendarsListQuery });

  const times = { from: '2024-03-20T00:00:00+03:00', to: '2024-03-21T00:00:00+03:00' };
  // The flag keeps the question on the device, and no-cache passes by what Apollo remembers. Thus
  // the poll sees the new event only when it is really in the copy.
  const variables = { ...times, 'Calendar-Offline-Only': 1 };
  const store = async () =>
    JSON.stringify(await apolloClient.query({ query: FetchEvents, variables, fetchPolicy: 'no-cache' }));
  await expect.poll(store).toContain('Весеннее равноденствие');
  // The sync has a request that never settles and yet must come to an end. If it waited for that
  // answer, the test would run out of time here.
  await syncing;
});

it('shows the same at the next start, though the device has not learned of it, until a sync knows better', async () => {
  const { device, tab, first, second, sync } = await begin();
  await device.renameElsewhere(first, 'Renamed');
  await device.removeElsewhere(second);
  // What the screen asks gets through, but what is fetched for the copy fails, so the copy cannot
  // learn of the rename or the removal from the server.
  tab.line.interfere = (request, send) =>
    'Calendar-Prefetch' in request.variables ? Promise.reject(networkError()) : send();
  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
  const show = async ({ apolloClient }: Pick<OpenTab, 'apolloClient'>) =>
    (await apolloClient.query({ query: EVENTS, variables })).data.events.map(
      ({ title }: { title: string }) => title,
    );
  expect(await show(tab)).toEqual(['Renamed']);
  // Each attempt opens another offline tab, so nothing from the memory of an earlier one can help.
  // It has to find the answer on the device.
  const startAgain = async () => show(await device.open({ isOnline: false }));
  await expect.poll(startAgain).toEqual(['Renamed']);

  tab.line.interfere = undefined;
  await device.renameElsewhere(first, 'Renamed again');
  await sync();
  // The remembered answer still says Renamed. Once a sync has brought something newer, it must
  // give way.
  await expect.poll(startAgain).toEqual(['Renamed again']);
});

/** A screen with events, for which a refresh has read the device's copy but shown nothing yet. */
async function beginSlowRefresh(tab: OpenTab) {
  const { apolloClient } = tab;
  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
  const screen = apolloClient.watchQuery({ query: EVENTS, variables });
  const subscription = screen.subscribe(noop);
  onTestFinished(() => subscription.unsubscribe());
  const shown = () => JSON.stringify(screen.getCurrentResult().data?.events);
  await expect.poll(shown).toContain('First');
  const [read, released] = [createOpenPromise(), createOpenPromise()];
  // Bound before the spy replaces the method, so that the replacement can still call the real one.
  const ask = apolloClient.query.bind(apolloClient);
  // Only the next query is held, which is the refresh reading the copy. Later queries run as
  // usual, so a test may refresh or refetch meanwhile.
  vi.spyOn(apolloClient, 'query').mockImplementationOnce(async (options) => {
    const answer = await ask(options);
    read.resolve();
    await released.promise;
    return answer;
  });
  const refresh = refreshScreens(tab);
  // From here the held answer is fixed. Whatever the caller changes afterwards is newer than what
  // the refresh has read.
  await read.promise;
  // Lets the held refresh go on and returns its promise, so that a caller who awaits it looks at
  // the screen after the old answer has been handled.
  const finish = () => {
    released.resolve();
    return refresh;
  };
  return { screen, shown, finish };
}

it('shows the latest of two refreshes, whichever ends first', async () => {
  const { device, tab, first, sync } = await begin();
  const { shown, finish } = await beginSlowRefresh(tab);

  await device.renameElsewhere(first, 'Renamed');
  await sync();
  await refreshScreens(tab);
  // The older refresh ends last, with the old title in hand, and must not write it over the result
  // of the newer one.
  await finish();

  expect(shown()).toContain('Renamed');
});

it('keeps an event on the screen that was made while the copy was being read for it', async () => {
  const { tab } = await begin();
  const { screen, shown, finish } = await beginSlowRefresh(tab);

  await tab.create('Third');
  // The refetch brings Third to the screen while the held refresh still has a list without it.
  await screen.refetch();
  await finish();

  expect(shown()).toContain('Third');
});

it('keeps on the screen what another web view was saving while the copy was being read for it', async () => {
  const { device, tab } = await begin();
  const form = await device.open();
  const [begun, released] = [createOpenPromise(), createOpenPromise()];
  const apply = form.offline.changes.apply.bind(form.offline.changes);
  // Stops the other web view inside apply, before its change is carried out. The saving has then
  // begun before the refresh reads the copy, and it ends after that, so comparing the starting
  // times alone would not reveal it as newer.
  vi.spyOn(form.offline.changes, 'apply').mockImplementationOnce((subject, run) =>
    apply(subject, async () => {
      begun.resolve();
      await released.promise;
      return run();
    }),
  );

  const saved = form.create('Third');
  await begun.promise;
  const { screen, shown, finish } = await beginSlowRefresh(tab);
  released.resolve();
  await saved;
  await screen.refetch();
  await finish();

  expect(shown()).toContain('Third');
});

it('refreshes the screens while the copy is written, so that changes do not stand in line behind them', async () => {
  const { tab } = await begin();
  const written = createOpenPromise();
  onTestFinished(() => written.resolve());
  // Keeps the lock of the local copy taken until the test is over, as a long write would. It is
  // not awaited, since it ends only with the cleanup above.
  void tab.offline.context.withLock('calendar-offline-local-copy', () => written.promise);
  const { finish } = await beginSlowRefresh(tab);
  // Getting this far is the proof. A refresh that needed the lock would hang until the test timed
  // out.
  await finish();
});

it('takes a day beyond the synced months for unknown without a network, and asks the server again with one', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const variables = morningOf('2024-10-01');
  await device.createElsewhere('In autumn', variables);
  const tab = await device.open();
  tab.network.setOnline(false);
  await expect(tab.apolloClient.query({ query: EVENTS, variables })).rejects.toThrow('no copy');

  tab.network.setOnline(true);
  const shown: unknown[] = [];
  const screen = tab.apolloClient.watchQuery({ query: EVENTS, variables });
  // Notes the number of events at each delivery, so the list shows both how often the screen was
  // updated and with what.
  const subscription = screen.subscribe(({ data }) => shown.push(data.events.length));
  await expect.poll(() => shown).toEqual([1]);
  tab.network.setOnline(false);
  await device.createElsewhere('Another', variables);
  tab.network.setOnline(true);
  // Nobody asks again by hand. The return of the network alone must make the screen query this day
  // anew, as the synced months do not cover it.
  await expect.poll(() => shown).toEqual([1, 2]);
  subscription.unsubscribe();
});

it('fetches the months that have come within reach, and takes them for unknown until then', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const variables = morningOf('2024-06-10');
  await device.createElsewhere('In June', variables);
  const tab = await device.open();
  const read = () => tab.apolloClient.query({ query: EVENTS, variables, fetchPolicy: 'no-cache' });
  tab.network.setOnline(false);
  // Time passes offline, so the day comes within reach without having been fetched. Being in the
  // range is not enough to call it free.
  tab.clock.advance(31 * MS_IN_DAY);
  await expect(read()).rejects.toThrow('no copy');

  tab.network.setOnline(true);
  await tab.offline.dataSyncService.syncFromServer({ categories: ['caldav'] });
  // Offline again, so the event found below comes from the device.
  tab.network.setOnline(false);
  expect((await read()).data.events).toHaveLength(1);
});

it('takes a day beyond the synced months for free only when its last event was deleted', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const [unknown, shown] = [morningOf('2024-10-01'), morningOf('2024-10-02')];
  const { createEvent } = await device.createElsewhere('In autumn', shown);
  const tab = await device.open();
  // readQuery gives null when the cache has no answer and an object with an empty list when the
  // day is known to be free. The last check rests on this difference.
  const read = (variables: typeof shown) => tab.apolloClient.readQuery({ query: FetchEvents, variables });
  await tab.apolloClient.query({ query: FetchEvents, variables: shown });
  const readCopy = () =>
    tab.apolloClient.query({
      query: EVENTS,
      variables: { ...shown, 'Calendar-Offline-Only': 1 },
      fetchPolicy: 'no-cache',
    });
  // The deletion must find the event in the copy. Without this wait the test could go offline
  // before the day was stored.
  await expect.poll(async () => (await readCopy()).data.events).toHaveLength(1);
  // Both days need an active query, or the refresh would pass them by. With cache-only the
  // watching itself fetches nothing.
  const subscriptions = [unknown, shown].map((variables) =>
    tab.apolloClient.watchQuery({ query: FetchEvents, variables, fetchPolicy: 'cache-only' }).subscribe(noop),
  );
  tab.network.setOnline(false);
  await tab.remove({ uid: createEvent.uid, calendar: createEvent.calendar.uid });
  await tab.apolloClient.query({ query: FetchEvents, variables: shown, fetchPolicy: 'network-only' });
  await refreshScreens(tab);

  expect([read(unknown), read(shown)]).toEqual([null, { events: [] }]);
  for (const subscription of subscriptions) subscription.unsubscribe();
});

it('stores no answer over a newer one that a sync has brought meanwhile', async () => {
  const { device, tab, first, sync } = await begin();
  const [answered, released] = [createOpenPromise(), createOpenPromise()];
  tab.line.interfere = async (request, send) => {
    // The request is sent first and held afterwards, so the answer dates from before the rename.
    // Holding the request instead would bring the new title.
    const answer = await send();
    if (request.operationName !== 'FetchEvents' || !('Calendar-Prefetch' in request.variables)) return answer;
    tab.line.interfere = undefined;
    answered.resolve();
    await released.promise;
    return answer;
  };
  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
  await tab.apolloClient.query({ query: EVENTS, variables });
  await answered.promise;
  await device.renameElsewhere(first, 'Renamed');
  await sync();
  // The old answer arrives after the sync has stored the new title, and storing must notice that
  // it was given earlier.
  released.resolve();
  await sync();

  expect(await tab.stored()).toEqual(['Renamed', 'Second']);
});

// Each row gives the word for the test's name and a function that makes a question from an event's
// uid and calendar. The list row ignores them and asks for the whole morning.
it.each([
  ['list', () => ({ query: EVENTS, variables: morningOf('2024-03-23') })],
  [
    'form',
    ({ uid, calendar }: { uid: string; calendar: string }) => ({
      query: FetchEvent,
      variables: { eventUID: uid, calendarUID: calendar },
    }),
  ],
])('brings a %s what else a change on its way has done on the server', async (_screen, toQuestion) => {
  const device = await openDevice('sql-bridge', { isOfflineFirst: true });
  const tab = await device.open();
  const [meeting, copy] = [await tab.create('Meeting'), await tab.create('Copy of the guest')];
  await expect.poll(tab.shown).toEqual(['Copy of the guest', 'Meeting']);
  await expect.poll(tab.waiting).toBe(0);
  const [sent, released] = [createOpenPromise(), createOpenPromise()];
  tab.line.interfere = async (request, send) => {
    if (request.operationName !== 'UpdateEvent') return send();
    sent.resolve();
    await released.promise;
    // Renames the other event just before the held change is sent, which stands for a side effect
    // of that change on the server.
    await device.renameElsewhere(copy, 'Moved copy');
    return send();
  };
  await tab.rename(meeting, 'Moved meeting');
  await sent.promise;

  const { data } = await tab.apolloClient.query<unknown>(toQuestion(copy));
  // Asked while the change is still held, the question gets the old title. What the server does
  // afterwards has to be fetched once more without anyone asking.
  expect(JSON.stringify(data)).toContain('Copy of the guest');
  released.resolve();

  await expect.poll(tab.stored).toEqual(['Moved copy', 'Moved meeting']);
});

it('shows no answer for such a day that is older than a change made here', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  const times = morningOf('2024-10-01');
  const tab = await device.open();
  await tab.create('In autumn', times);
  const screen = tab.apolloClient.watchQuery({ query: EVENTS, variables: times });
  const subscription = screen.subscribe(() => undefined);
  const getCount = () => screen.getCurrentResult().data?.events.length;
  await expect.poll(getCount).toBe(1);

  const [answered, released] = [createOpenPromise(), createOpenPromise()];
  // Holds the first answer meant for the screen and lets those for the copy pass. It lists one
  // event, as it is taken before the second is created.
  tab.line.interfere = async (request, send) => {
    const answer = await send();
    if (request.operationName !== 'FetchEvents' || 'Calendar-Prefetch' in request.variables) return answer;
    tab.line.interfere = undefined;
    answered.resolve();
    await released.promise;
    return answer;
  };
  const sync = tab.offline.dataSyncService.syncFromServer({ updateView: true, updateViewImmediately: true });
  await answered.promise;
  await tab.create('Another', times);
  await screen.refetch();
  released.resolve();
  await sync;

  // The sync ends with its older answer of one event, which must not replace the two already
  // shown.
  expect(getCount()).toBe(2);
  subscription.unsubscribe();
});

it('shows an opened event as the server has it, and tells when it is deleted there', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const { createEvent: event } = await device.createElsewhere('Old');
  const uri = { uid: event.uid, calendar: event.calendar.uid };
  const tab = await device.open();
  expect(await tab.stored()).toEqual(['Old']);
  await device.renameElsewhere(uri, 'New');

  const variables = { eventUID: uri.uid, calendarUID: uri.calendar };
  const form = tab.apolloClient.watchQuery({ query: FetchEvent, variables });
  const handleError = vi.fn();
  const subscription = form.subscribe({ error: handleError });
  // Opening the form is enough to bring the new title into the copy, without a sync being started
  // here.
  await expect.poll(tab.stored).toEqual(['New']);
  await refreshScreens(tab);
  expect(form.getCurrentResult().data?.event?.title).toBe('New');

  await device.removeElsewhere(uri);
  await tab.offline.dataSyncService.syncFromServer({ updateViewImmediately: true });
  // The error must reach the open form itself. If the handler was not called, lastCall is
  // undefined and its text does not match.
  expect(String(handleError.mock.lastCall)).toMatch('not found');
  subscription.unsubscribe();
});

it('asks the server what others have done, though a change made here has yet to arrive', async () => {
  const device = await openDevice('sql-bridge', { isOfflineFirst: true });
  const tab = await device.open();
  const [own, shared] = [await tab.create('Own'), await tab.create('Shared')];
  await expect.poll(tab.waiting).toBe(0);
  const released = createOpenPromise();
  tab.line.interfere = async (request, send) => {
    // Keeps the rename made here from being delivered while the other event is asked for.
    if (request.operationName === 'UpdateEvent') await released.promise;
    return send();
  };
  await tab.rename(own, 'Renamed here');
  await device.renameElsewhere(shared, 'Renamed elsewhere');

  const question = tab.apolloClient.query({
    query: FetchEvent,
    variables: { eventUID: shared.uid, calendarUID: shared.calendar },
    context: { [IS_SERVER_FIRST_FLAG]: true },
  });
  // The change is released a little later, so the question can still end if it waits for the
  // queue.
  setTimeout(released.resolve, 200);

  expect((await question).data.event?.title).toBe('Renamed elsewhere');
});

it('keeps what the server has said of a calendar when the screens are refreshed', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const [calendar] = (await tab.apolloClient.query({ query: CalendarsQuery })).data.calendars;
  // Replaces the title in the text of every answer, quotes included, so that only whole values
  // change. The server seems to have renamed the calendar while the copy keeps the old title.
  tab.line.interfere = async (_request, send) =>
    JSON.parse(JSON.stringify(await send()).replaceAll(`"${calendar?.title}"`, '"Renamed elsewhere"'));
  const form = tab.apolloClient.watchQuery({
    query: Calendar,
    variables: { uid: calendar?.uid ?? '' },
    context: { [IS_SERVER_FIRST_FLAG]: true },
  });
  const subscription = form.subscribe(noop);
  const shown = () => form.getCurrentResult().data?.calendar.title;
  await form.refetch();
  expect(shown()).toBe('Renamed elsewhere');

  // The refresh has the old title on the device and must leave the server's newer one on the
  // screen.
  await expect.poll(() => refreshScreens(tab).then(shown)).toBe('Renamed elsewhere');
  subscription.unsubscribe();
});

it('syncs at each interval until it is disposed', async () => {
  const { device, tab, first } = await begin();
  await device.renameElsewhere(first, 'Later');
  tab.clock.advance(300_000);
  await expect.poll(tab.stored).toEqual(['Later', 'Second']);
  // A sync still running would add its requests to the count below.
  await expect.poll(() => tab.offline.prefetchService.isCaldavSyncRunning).toBe(false);

  tab.offline.dispose(new Error('damaged'));
  device.requests.length = 0;
  tab.clock.advance(300_000);

  expect(await tab.shown()).toEqual(['Later', 'Second']);
  // The one request belongs to the question just asked. A sync would have added at least two, for
  // the tags and the list of calendars.
  expect(device.requests).toHaveLength(1);
});

it('stores all of a month that is written in several parts', async () => {
  const device = await openDevice('idb', { isOfflineFirst: false });
  for (let count = 0; count < 230; count += 1) await device.createElsewhere(`Event ${count}`);
  const tab = await device.open();
  // The exact number reveals both a part that was lost and one that was written twice.
  expect(await tab.stored()).toHaveLength(230);
});

it('drops a series that is gone before it vouches for a calendar that was fetched whole', async () => {
  const { device, tab, sync } = await begin();
  const { createEvent } = await device.createElsewhere('Series', { recurrence: { freq: 'DAILY', count: 2 } });
  await sync();
  expect(await tab.stored()).toContain('Series');
  await device.removeElsewhere({ uid: createEvent.uid, calendar: createEvent.calendar.uid });
  // After this the next sync fetches the events whole, and the series can be recognised as gone
  // only by its absence from the answers.
  await tab.offline.dataSyncService.clearCalDAVData();

  await sync();

  expect(await tab.stored()).toEqual(['First', 'Second']);
});

it('is handed no event back while it stores those that it has', async () => {
  const { device, tab, sync } = await begin();
  await device.createElsewhere('Series', { recurrence: { freq: 'DAILY' } });
  await sync();
  await tab.offline.dataSyncService.clearCalDAVData();
  // The bridge exists because the device was opened with sql-bridge. The spy passes calls through
  // and keeps what they return.
  const send = vi.spyOn(device.nativeBridge!, 'send');

  expect(await sync()).toContain('FetchEvents');

  const answers = await Promise.all(send.mock.results.map(({ value }) => value));
  // The recorded values are promises, hence the waiting above. Answers without data count as
  // having no rows.
  const rows = answers.flatMap(({ data = [] }) => data);
  // A row with a recurrenceKind would be a stored series sent back over the bridge in the middle
  // of writing.
  expect(rows.filter(({ recurrenceKind }) => recurrenceKind)).toEqual([]);
});

it('lets a screen compare what the device answers to several questions in a row', async () => {
  const { tab } = await begin();
  const variables = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00', firstAttendees: 1 };
  // Typed as never because these questions are only ever refused, which makes the device answer in
  // the server's place.
  const questions: OpenPromise<never>[] = [];
  tab.line.interfere = (request, send) => {
    // A sync asks for the series themselves.
    if (request.operationName !== 'FetchEvents' || !getMember(request.variables, 'buildVirtual'))
      return send();
    const question = createOpenPromise<never>();
    questions.push(question);
    return question.promise;
  };
  // Without deduplication each refetch sends a request of its own. Otherwise it would join the one
  // still open, and the count would not reach three.
  const query = tab.apolloClient.watchQuery({
    query: FetchEvents,
    variables,
    fetchPolicy: 'network-only',
    context: { queryDeduplication: false },
  });
  const shown: unknown[] = [];
  query.subscribe(({ data }) => {
    shown.push(data?.events[0]);
  });
  for (const count of [1, 2]) {
    await expect.poll(() => questions.length).toBe(count);
    // A refetch may fail when its question is refused, and that must not surface as an unhandled
    // rejection.
    query.refetch().catch(noop);
  }
  await expect.poll(() => questions.length).toBe(3);

  // All answers but that to the last question reach the screen past the cache, if they tell anything new.
  for (const [index, question] of questions.slice(0, 2).entries()) {
    question.reject(networkError());
    await expect.poll(() => shown.length).toBe(index + 1);
    // The new event makes the next answer differ from the last one, so that it is delivered at
    // all.
    await tab.create('Another');
  }
  expect(shown[0]).toMatchObject({ title: 'First' });
  // fast-deep-equal also compares constructors and calls valueOf, so objects made without a
  // prototype can make it throw where toEqual would pass. Both answers must be plain enough for a
  // screen that compares them this way.
  expect(isEqual(shown[0], shown[1])).toBe(true);
});
