/*
 * Tests what a device still knows about the account and its recurring events when the time zone
 * changes and the network comes and goes. begin opens one device with one tab; a test then changes
 * the account from that tab or from elsewhere, cuts the network or makes chosen requests fail, and
 * reads again. Much of the work goes on in the background, so results are often polled. The dates
 * are picked so that the same moment falls on another weekday in the new zone, which is how a rule
 * read in the wrong zone would show.
 */
import { gql } from '@apollo/client/core';
import { describe, expect, it, onTestFinished } from 'vitest';
import { UserQuery } from '@/client/graphql/documents';
import { buildUpdateEventMutation } from '@/client/models';
import { setUserTimezone } from '@/config/user-time';
import { createOpenPromise } from '@/foundation/async';
import { timezoneSettingsState } from '@/ui/state';
import { networkError, openDevice } from './testing/open-device';

const MOVE = gql`mutation UpdateUserTimezone {
  updateUser(update: { timezone: "Asia/Tokyo" }) { timezone { name offset regionID } }
}`;
const END_TUTORIAL = gql`mutation TutorialUpdate { updateUser(update: { tutorial: COMPLETED }) { tutorial } }`;
const WEEK = gql`query FetchEvents($from: Time!, $to: Time!) {
  events(from: $from, to: $to, buildVirtual: true) { uid title recurrenceID calendar { uid } }
}`;
/**
 * Changes a single time of a series, which the recurrenceID in the uri points at.
 */
const RENAME_ONE = gql`mutation UpdateEvent($uri: EventURI!, $event: UpdateEventInput!) {
  updateEvent(uri: $uri, event: $event, recurrenceRange: ONE) { uid }
}`;

async function begin() {
  const device = await openDevice('sql-bridge', { isOfflineFirst: false });
  const tab = await device.open();
  // The query bypasses Apollo's cache, so the answer has to come through the link and not from
  // what this client remembers.
  const askUser = async () =>
    (await tab.apolloClient.query({ query: UserQuery, fetchPolicy: 'no-cache' })).data.user;
  /** What a page that starts without a network gets. */
  const readCopy = () => {
    // The network stays off afterwards; a test that needs it again has to turn it on.
    tab.network.setOnline(false);
    return askUser();
  };
  return { device, tab, askUser, readCopy };
}

type Start = Awaited<ReturnType<typeof begin>>;

/** The time of the series in the third week of March. */
async function findTime({ apolloClient }: Start['tab']) {
  // Monday to Monday in Moscow time, so a weekly series has one time in this range.
  const variables = { from: '2024-03-18T00:00:00+03:00', to: '2024-03-25T00:00:00+03:00' };
  const { data } = await apolloClient.query({ query: WEEK, variables, fetchPolicy: 'no-cache' });
  return data.events.find(({ uid }: { uid: string }) => uid === 'TEST-SERIES');
}

const changes = {
  'made here': ({ tab }: Start) => tab.apolloClient.mutate({ mutation: MOVE }),
  'made on another device, of which a screen hears': async ({ device, askUser }: Start) => {
    await device.moveAccount('Asia/Tokyo');
    // The account moved on the server only. This query is how the tab comes to hear of it.
    expect(await askUser()).toMatchObject({ timezone: { name: 'Asia/Tokyo' } });
  },
};

for (const [kind, change] of Object.entries(changes)) {
  it(`keeps a new time zone ${kind}, also when the database is slow`, async () => {
    const start = await begin();
    const { device, tab, readCopy } = start;
    const { nativeBridge } = device;
    if (!nativeBridge) throw new Error('This device has no native database');
    // The original has to be taken before it is replaced, or the wrapper would call itself.
    const { send } = nativeBridge;
    const awake = createOpenPromise();
    // Each call to the native database now waits for awake, so nothing is written until the test
    // lets it.
    nativeBridge.send = (type, payload) => awake.promise.then(() => send(type, payload));
    // Moves the tab's clock on by a second every 20 real milliseconds, so waits measured by that
    // clock run out while the database is still stuck.
    const patience = setInterval(() => tab.clock.advance(1000), 20);
    await change(start);
    clearInterval(patience);
    awake.resolve();
    // The held calls go through only now, so the copy may be late. Each round of the poll reads it
    // without a network.
    await expect.poll(readCopy).toMatchObject({ timezone: { name: 'Asia/Tokyo' } });
  });
}

it('keeps a new time zone also while a change of an event waits', async () => {
  const { tab, readCopy } = await begin();
  // Only the creation of an event fails, as if the network were lost; the change of the time zone
  // gets through.
  tab.line.interfere = ({ operationName }, send) =>
    operationName === 'CreateEvent' ? Promise.reject(networkError()) : send();
  await tab.create('Waits');
  // Makes sure that a change really waits, as the test would otherwise repeat the simpler case.
  expect(await tab.waiting()).toBe(1);
  await tab.apolloClient.mutate({ mutation: MOVE });
  expect(await readCopy()).toMatchObject({ timezone: { name: 'Asia/Tokyo' } });
});

it('does not lead somebody without a network into the tutorial again', async () => {
  const { tab, readCopy } = await begin();
  await tab.apolloClient.mutate({ mutation: END_TUTORIAL });
  expect(await readCopy()).toMatchObject({ tutorial: 'COMPLETED', timezone: { name: 'Europe/Moscow' } });
});

it.each([
  ['soon', true],
  ['although the network has gone right', false],
])('shows a series on its days %s after a change of the time zone', async (_when, hasNetwork) => {
  const { device, tab } = await begin();
  // In Tokyo it is Tuesday by then.
  await device.createElsewhere('On Monday evening', {
    from: '2024-03-18T20:00:00+03:00',
    to: '2024-03-18T21:00:00+03:00',
    recurrence: { freq: 'WEEKLY', weekdays: [{ day: 'MO' }] },
  });
  await tab.offline.dataSyncService.syncFromServer({ categories: ['caldav'] });
  // The event starts at 20:00 in Moscow, which is 17:00 UTC and inside this window of three hours.
  // In Tokyo that is 02:00 on the next day.
  const findOn = (day: string) => tab.storedBetween({ from: `${day}T16:00:00Z`, to: `${day}T19:00:00Z` });
  const find = () => Promise.all(['2024-03-24', '2024-03-25', '2024-03-26'].map(findOn));
  // The days asked for are Sunday, Monday and Tuesday, a week after the first time. A series moved
  // by a day would land in one of the empty lists.
  const onMonday = [[], ['On Monday evening'], []];
  expect(await find()).toEqual(onMonday);
  await tab.apolloClient.mutate({ mutation: MOVE });
  // The network goes only after the mutation has been answered, so the device knows the new zone
  // but cannot fetch the events again.
  if (!hasNetwork) tab.network.setOnline(false);
  await expect.poll(find).toEqual(onMonday);
});

it('keeps a series on its days when the network goes before the device knows where another one has moved the account', async () => {
  const { device, tab } = await begin();
  // In Vladivostok it is Friday by then.
  await device.createElsewhere('Thursday night', {
    uid: 'TEST-SERIES',
    from: '2024-03-14T23:30:00+03:00',
    to: '2024-03-15T00:30:00+03:00',
    recurrence: { freq: 'WEEKLY', weekdays: [{ day: 'TH' }] },
  });
  await tab.offline.dataSyncService.syncFromServer({ categories: ['caldav'] });
  await device.moveAccount('Asia/Vladivostok');
  await device.createElsewhere('New');
  // From here the tab can ask for events but not for the user, so it cannot learn the account's
  // new zone.
  tab.line.interfere = ({ operationName }, send) =>
    operationName === 'UserQuery' ? Promise.reject(networkError()) : send();
  await findTime(tab);
  // The network may go only once the store has reached this state.
  await expect.poll(tab.stored).toEqual(['New']);
  tab.network.setOnline(false);

  // 23:30 on Thursday 21 March in Moscow is 20:30 UTC. In Vladivostok it is already 06:30 on
  // Friday, so a Thursday counted there would give another time.
  expect(await findTime(tab)).toMatchObject({ recurrenceID: '2024-03-21T20:30:00Z' });
});

it('keeps a change of one time that has waited while another device has given its series the days and hours of another zone', async () => {
  timezoneSettingsState.set(() => ({ timezone: 'Europe/Moscow' }));
  // This state belongs to the module and would reach the tests that follow.
  onTestFinished(() => timezoneSettingsState.set(() => ({ timezone: undefined })));
  const { device, tab } = await begin();
  // In Los Angeles it is still Wednesday, and after the next weekend an hour earlier.
  await device.createElsewhere('Thursday morning', {
    uid: 'TEST-SERIES',
    from: '2024-03-07T10:30:00+03:00',
    to: '2024-03-07T11:30:00+03:00',
    recurrence: { freq: 'WEEKLY', weekdays: [{ day: 'TH' }] },
  });
  await tab.offline.dataSyncService.syncFromServer({ categories: ['caldav'] });
  tab.network.setOnline(false);
  // Asked without a network, so the recurrenceID is the one that the device works out from the
  // series as it was before the move.
  const { uid, calendar, recurrenceID } = await findTime(tab);
  const uri = { uid, calendar: calendar.uid, recurrenceID };
  await tab.apolloClient.mutate({ mutation: RENAME_ONE, variables: { uri, event: { title: 'Renamed' } } });
  await device.moveAccount('America/Los_Angeles');
  tab.network.setOnline(true);
  await expect.poll(tab.waiting).toBe(0);
  // The series began at 07:30 UTC, which is 23:30 on Wednesday in Los Angeles. Summer time starts
  // there on 10 March, so the same local hour is 06:30 UTC by 21 March. The rename was made before
  // the move and still has to be found on this time.
  expect(await findTime(tab)).toMatchObject({ title: 'Renamed', recurrenceID: '2024-03-21T06:30:00Z' });
});

// Here the rule itself is made without a network and reaches the server after the account has
// moved. 19:00 on Saturday in Moscow is 02:00 on Sunday in Vladivostok, so a Saturday rule means
// different days in the two zones.
describe('when another device has moved the account before the network is back', () => {
  // In Vladivostok it is Sunday then.
  const times = { from: '2024-03-23T19:00:00+03:00', to: '2024-03-23T20:00:00+03:00' };
  const recurrence = { freq: 'WEEKLY' as const, weekdays: [{ day: 'SA' as const }] };

  it.each([
    ['a new series', ({ tab }: Start) => tab.create('Saturdays', { ...times, recurrence })],
    [
      'an event that has got a rule',
      async ({ tab }: Start) => {
        // The event is first saved without a rule, so two changes wait, and the second refers to
        // the uri that the first one gave.
        const uri = await tab.create('Saturdays', times);
        const changes = { uri, event: times, recurrence };
        await tab.apolloClient.mutate({
          mutation: gql(buildUpdateEventMutation(changes)),
          variables: { ...changes, recurrenceInput: { recurrence } },
        });
      },
    ],
  ])('%s takes place on the days that the person has chosen', async (_name, save) => {
    setUserTimezone('Europe/Moscow');
    // The zone is kept outside the test and has to be put back for the others.
    onTestFinished(() => setUserTimezone(''));
    const start = await begin();
    const { device, tab } = start;
    // The network goes before the save, so the change has to wait until the account has moved.
    tab.network.setOnline(false);
    await save(start);
    await device.moveAccount('Asia/Vladivostok');
    tab.network.setOnline(true);
    // The server is looked at only when no change waits any longer.
    await expect.poll(tab.waiting).toBe(0);
    expect(await device.onServer()).toEqual(['Saturdays']);
  });
});
