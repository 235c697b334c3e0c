/*
 * Checks what a device shows once changes made offline are given up or refused. Typically a test
 * seeds an event from elsewhere, opens a tab, cuts the network and makes a change, which then
 * waits. It sets how the line answers before going online again, so that the first resend already
 * meets that answer. Looking for the offer to give up moves the tab's clock. The checks then
 * compare the stored events of two days, or the screen, with what should stand there.
 */
import { type DocumentNode, gql } from '@apollo/client/core';
import { expect, it, onTestFinished } from 'vitest';
import { FROM_SERVER } from '@/client/graphql';
import { CreateCalendar, FetchEvent, FetchEvents } from '@/client/graphql/documents';
import { buildUpdateEventMutation } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { noop } from '@/foundation/functions';
import { type Interference, networkError, openDevice } from './testing/open-device';

/**
 * Real time: a look every 20 ms for at most 15 s, so up to about 750 looks.
 */
const soon = { timeout: 15_000, interval: 20 };

const MOVE = gql`mutation UpdateEvent($uri: EventURI!, $event: UpdateEventInput!) {
  updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid }
}`;
const day = { from: '2024-03-23T00:00:00+03:00', to: '2024-03-24T00:00:00+03:00' };
/**
 * Starts after the end of the other window, so a moved event leaves one and turns up in the other.
 * It is both the new time of a move and the range in which tests look for it.
 */
const otherDay = { from: '2024-03-24T10:00:00+03:00', to: '2024-03-24T11:00:00+03:00' };

type Device = Awaited<ReturnType<typeof openDevice>>;
type Tab = Awaited<ReturnType<Device['open']>>;
type Uri = Awaited<ReturnType<Tab['create']>>;
type Deed = (tab: Tab, event: Uri) => Promise<unknown>;

const move = ({ apolloClient }: Tab, uri: Uri) =>
  apolloClient.mutate({ mutation: MOVE, variables: { uri, event: otherDay }, fetchPolicy: 'no-cache' });

/**
 * Only a request whose text begins with the word mutation gets the answer; reading goes on to the
 * server. Tests rely on this to fetch news while a change cannot get through.
 */
const onChanges =
  (answer: Interference): Interference =>
  (request, send) =>
    request.query.startsWith('mutation') ? answer(request, send) : send();

/**
 * Resolves with errors, where takeNothing below rejects. This counts as the server's own answer,
 * after which the change stops waiting without a question to the person.
 */
const refuse = async () => ({ data: null, errors: [{ message: 'no', extensions: { type: 'invalid' } }] });

/** Somebody in between answers, and says nothing of the change. */
const takeNothing = onChanges(() =>
  Promise.reject(Object.assign(new Error('Not found'), { statusCode: 404, bodyText: '<html>' })),
);

async function begin(...[engine, isOfflineFirst]: [Parameters<typeof openDevice>[0], boolean]) {
  const device = await openDevice(engine, { isOfflineFirst });
  const { createEvent } = await device.createElsewhere('Old');
  const tab = await device.open();
  expect(await tab.stored()).toEqual(['Old']);
  tab.network.setOnline(false);
  return { device, tab, event: { uid: createEvent.uid, calendar: createEvent.calendar.uid } };
}

/** Each look moves the clock on, towards the question what is to become of the changes. */
function waitForOffer({ clock, offer }: Tab) {
  clock.advance(200);
  return offer.current?.giveUp;
}

/** The person is asked what is to become of the changes, and has lost the network before the answer. */
async function giveUpWithoutNetwork(tab: Tab, meanwhile?: () => Promise<unknown>) {
  tab.line.interfere = takeNothing;
  tab.network.setOnline(true);
  await expect.poll(() => waitForOffer(tab), soon).toBeDefined();
  await meanwhile?.();
  // Goes before the answer, so that undoing has to manage with what the device already holds.
  tab.network.setOnline(false);
  tab.offer.current?.giveUp?.();
  await expect.poll(tab.waiting, soon).toBe(0);
}

it.each<[string, (tab: Tab, event: Uri) => Promise<unknown>]>([
  ['another title', (tab, event) => tab.rename(event, 'Mine')],
  ['a deletion', (tab, event) => tab.remove(event)],
  ['a move to another day', move],
  [
    'several changes that build on each other',
    async (tab, event) => {
      // Giving up must go back past all three, not only to what stood before the last.
      await tab.rename(event, 'Mine');
      await move(tab, event);
      await tab.remove(event);
    },
  ],
  ['a new event', (tab) => tab.create('Mine')],
])('shows at once, and after a restart, what stood before %s that is given up', async (_name, change) => {
  for (const engine of ['idb', 'sql-bridge'] as const) {
    const { device, tab, event } = await begin(engine, engine === 'idb');
    await change(tab, event);
    // Without this, a change that never took effect would pass the checks below.
    expect(await tab.stored()).not.toEqual(['Old']);

    await giveUpWithoutNetwork(tab);

    expect(await tab.stored()).toEqual(['Old']);
    expect(await tab.storedBetween(otherDay)).toEqual([]);
    const next = await device.open({ isOnline: false });
    expect(await next.shown()).toEqual(['Old']);
  }
});

const makeCalendar: Deed = ({ apolloClient }) => {
  const input = { uid: 'SPORT', title: 'Sport', description: '', reminders: [], sortWeight: 1 };
  return apolloClient.mutate({ mutation: CreateCalendar, variables: { input } });
};
/**
 * Needs the calendar from makeCalendar, which at that point exists only as a waiting change, so
 * the two are given up together.
 */
const createThere =
  (title: string): Deed =>
  (tab) =>
    tab.create(title, { calendar: 'SPORT' });
/**
 * The day goes in without padding, so it must have two digits: 23 gives 2024-03-23T07:00:00Z, a
 * Saturday and so a time of the weekly series.
 */
const renameOn =
  (dayOfMarch: number, title: string): Deed =>
  ({ apolloClient }, { uid, calendar }) => {
    const uri = { uid, calendar, recurrenceID: `2024-03-${dayOfMarch}T07:00:00Z` };
    const variables = { uri, event: { title }, recurrenceRange: RecurrenceRange.ONE };
    return apolloClient.mutate({ mutation: gql(buildUpdateEventMutation(variables)), variables });
  };
const renameLater: Deed = ({ apolloClient }, { uid, calendar }) => {
  const variables = {
    newUID: 'TEST-LATER',
    oldUri: { uid, calendar, recurrenceID: '2024-03-30T07:00:00Z' },
    uri: { uid: 'TEST-LATER', calendar, recurrenceID: '2024-03-30T07:00:00Z' },
    event: { title: 'Later' },
    recurrenceRange: RecurrenceRange.FOLLOWING,
  };
  const mutation = gql(buildUpdateEventMutation(variables));
  // The document is built for FOLLOWING but sent with ALL: uri already names the new series by its
  // own uid.
  return apolloClient.mutate({ mutation, variables: { ...variables, recurrenceRange: RecurrenceRange.ALL } });
};

// The last column holds the titles that a renewed question names, or undefined where the later
// change touches the same thing and the first answer still holds. Equal titles are named once: a
// calendar and an event both called Sport give one entry.
it.each<[string, Deed, Deed, string[] | undefined]>([
  ['an event in its calendar', makeCalendar, createThere('Match'), ['Sport', 'Match']],
  ['one without a title', makeCalendar, createThere(''), ['Sport', 'Без названия']],
  ['one that has the same title', makeCalendar, createThere('Sport'), ['Sport']],
  [
    'another time of its series',
    renameOn(23, 'First'),
    renameOn(30, 'Second'),
    ['First, 23 марта 2024', 'Second, 30 марта 2024'],
  ],
  [
    'the earlier part of its series',
    renameLater,
    (tab, series) => tab.rename(series, 'Earlier'),
    ['Later', 'Earlier'],
  ],
  ['the same time', renameOn(23, 'First'), renameOn(23, 'Renamed'), undefined],
  [
    'the same part of its series',
    renameLater,
    (tab, { calendar }) => tab.rename({ uid: 'TEST-LATER', calendar }, 'Renamed'),
    undefined,
  ],
])(
  'names all that would be given up before it is, also when changed since the question: %s',
  async (...story) => {
    const [, change, changeSince, named] = story;
    const tab = await (await openDevice('idb', { isOfflineFirst: true })).open();
    const recurrence = { freq: 'WEEKLY', weekdays: [{ day: 'SA', offset: 0 }] };
    const series = await tab.create('Gym', { recurrence });
    // The series itself must have reached the server, or its creation would count among the
    // changes that wait, and the 2 below would not hold.
    await expect.poll(tab.waiting, soon).toBe(0);
    tab.network.setOnline(false);
    await change(tab, series);
    tab.line.interfere = takeNothing;
    tab.network.setOnline(true);
    await expect.poll(() => waitForOffer(tab), soon).toBeDefined();
    const { giveUp } = tab.offer.current ?? {};
    await changeSince(tab, series);
    await expect.poll(() => waitForOffer(tab), soon).not.toBe(giveUp);

    const toldBefore = tab.notices.length;
    giveUp?.();
    if (named) {
      // Waits for the notice first, since the count of 2 was true before the outdated answer too
      // and would prove nothing. That answer gives up neither change; only the renewed one does.
      await expect.poll(() => tab.notices.length, soon).toBeGreaterThan(toldBefore);
      expect([tab.offer.current?.titles, await tab.waiting()]).toEqual([named, 2]);
      tab.offer.current?.giveUp?.();
    }
    await expect.poll(tab.waiting, soon).toBe(0);
    expect(tab.notices).toHaveLength(toldBefore + (named ? 1 : 0));
  },
);

it('shows what others have written there since, once the change is given up', async () => {
  const { device, tab, event } = await begin('idb', false);
  await tab.rename(event, 'Mine');
  await giveUpWithoutNetwork(tab, async () => {
    await device.renameElsewhere(event, 'Theirs');
    // As for any screen that looks at that day.
    const interval = { from: new Date(day.from), to: new Date(day.to) };
    // Reading passes takeNothing, so their title reaches the device although the waiting change
    // still lies over it.
    await tab.offline.fetchService.fetchEvents(interval, undefined, { mustBeStored: true });
    expect(await tab.stored()).toEqual(['Mine']);
    expect(tab.offer.current?.mayBeMade).toBe(true);
  });
  // The network is off by now, so this title can only come from what was fetched while the change
  // waited.
  await expect.poll(tab.stored, soon).toEqual(['Theirs']);
});

it.each([false, true])(
  'lays a change that waits over what others have written since, offline first: %s',
  async (isFirst) => {
    const { device, tab, event } = await begin('idb', isFirst);
    await tab.rename(event, 'Mine');
    tab.line.interfere = takeNothing;
    tab.network.setOnline(true);
    await expect.poll(() => waitForOffer(tab), soon).toBeDefined();
    await device.moveElsewhere(event, otherDay);
    // As a form that is open, and looks for news.
    const variables = { eventUID: event.uid, calendarUID: event.calendar, descType: 'TEXT' };
    const look = async () => {
      tab.clock.advance(200);
      await tab.apolloClient.query({ query: FetchEvent, variables, fetchPolicy: 'network-only' });
      return tab.storedBetween(otherDay);
    };
    // The person's own title at the time the others chose: the change is laid over their version
    // and does not replace it.
    await expect.poll(look, soon).toEqual(['Mine']);
    expect(await tab.stored()).toEqual([]);

    tab.offer.current?.giveUp?.();
    // Only the person's own title is undone; the event stays where the others moved it.
    await expect.poll(() => tab.storedBetween(otherDay), soon).toEqual(['Old']);
  },
);

it.each<[string, string[], (device: Device, event: Uri) => Promise<unknown>]>([
  ['deleted the event', [], (device, event) => device.removeElsewhere(event)],
  ['changed it', ['Theirs'], (device, event) => device.renameElsewhere(event, 'Theirs')],
])('shows what is true once a change is refused because others have %s', async (_name, expected, act) => {
  for (const change of [(tab: Tab, event: Uri) => tab.rename(event, 'Mine'), move]) {
    const { device, tab, event } = await begin('idb', false);
    await change(tab, event);
    await act(device, event);
    // The sync that follows a refusal may take its time.
    tab.line.interfere = (request, send) => {
      if (request.query.startsWith('mutation')) return refuse();
      // With requests for Etags failing, the true state has to come by another way than that sync.
      return /Etags/.test(request.query) ? Promise.reject(networkError()) : send();
    };
    tab.network.setOnline(true);

    await expect.poll(tab.waiting, soon).toBe(0);
    // No poll here: the true state must be stored by the time nothing waits any more.
    expect(await tab.stored()).toEqual(expected);
    expect(await tab.storedBetween(otherDay)).toEqual([]);
  }
});

it('undoes what the server has refused, and keeps what was changed after it and still waits', async () => {
  const { tab, event } = await begin('sql-bridge', true);
  await move(tab, event);
  await tab.rename(event, 'Mine');
  // Holds one refusal, for the move, which was made first. The next change finds the list empty,
  // loses the network and goes on waiting.
  const answers: Interference[] = [refuse];
  tab.line.interfere = onChanges((request, send) => {
    const answer = answers.shift();
    if (answer) return answer(request, send);
    tab.network.setOnline(false);
    return Promise.reject(networkError());
  });
  tab.network.setOnline(true);
  // The network falls only when the second change is sent, so by now the first has had its
  // refusal.
  await expect.poll(() => tab.network.isRealOnline(), soon).toBe(false);

  expect(await tab.stored()).toEqual(['Mine']);
  expect(await tab.storedBetween(otherDay)).toEqual([]);

  await giveUpWithoutNetwork(tab);
  expect(await tab.stored()).toEqual(['Old']);
  expect(await tab.storedBetween(otherDay)).toEqual([]);
});

it('shows it on the screen also before anybody knows that the network is gone', async () => {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const { createEvent } = await device.createElsewhere('Old');
  const tab = await device.open();
  const event = { uid: createEvent.uid, calendar: createEvent.calendar.uid };
  const query: DocumentNode = FetchEvents;
  const question = { query, variables: day };
  // Sends no request of its own: it shows what others write to the Apollo cache.
  const screen = tab.apolloClient.watchQuery({ ...question, fetchPolicy: 'cache-only' });
  const subscription = screen.subscribe(noop);
  onTestFinished(() => subscription.unsubscribe());
  const shown = () => screen.getCurrentResult().data?.events.map(({ title }: { title: string }) => title);
  const look = (context?: object) =>
    tab.apolloClient.query({ ...question, fetchPolicy: 'network-only', context });
  // The copy hears nothing of what the screen has from the server.
  tab.line.interfere = (request, send) =>
    'Calendar-Prefetch' in request.variables ? Promise.reject(networkError()) : takeNothing(request, send);
  await look({ ...FROM_SERVER, queryDeduplication: false });
  expect(tab.offline.localCopy.isBehind(question)).toBe(true);
  await tab.rename(event, 'Mine');
  await expect.poll(() => waitForOffer(tab), soon).toBeDefined();
  await look();
  expect(shown()).toEqual(['Mine']);

  // Requests fail from here, but the network is never reported as gone.
  tab.line.interfere = () => Promise.reject(networkError());
  tab.offer.current?.giveUp?.();

  await expect.poll(shown, soon).toEqual(['Old']);
});
