/*
 * Checks how the page's GraphQL client behaves when answers fail, come late or never come, and
 * what the user sees meanwhile. Faults and holds on the host, or Playwright routes where single
 * requests must be timed, shape the traffic. The helpers that act elsewhere change the server's
 * events behind the page's back. Results are read from the screen, from the statuses the host
 * recorded, or from its log and messages. Listeners, routes and faults have to be in place before
 * the step that sends the requests.
 */
import type { Locator, Page } from '@playwright/test';
import { createOpenPromise } from '@/foundation/async';
import { EventFormScreen } from '../screens/event-form-screen';
import { expect, TEST_NOW, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';

const lunch = 'Обед с Олегом';

function getEvent(page: Page, title: string): Locator {
  return page.getByRole('listitem').filter({ hasText: title });
}

/**
 * Gives one status for each recorded request of that name, in the order of the host's record. A
 * dropped request and a lost answer both count as 0, so a retry after one shows as [0, 200].
 */
async function readAnswers(host: TestHost, operation: string): Promise<number[]> {
  return (await host.read('request')).filter(({ name }) => name === operation).map(({ status }) => status);
}

/** The operations in the order in which the page sends them; over several connections they may arrive in another. */
function watchOperations(page: Page): string[] {
  const operations: string[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/calendar/graphql')) operations.push(request.postDataJSON().operationName);
  });
  return operations;
}

interface EventAddress {
  uid: string;
  calendar: string;
}

/** Tomorrow at 23:00, where no other event has to move for it. */
async function createElsewhere(host: TestHost, title: string): Promise<EventAddress> {
  const start = Date.parse('2027-03-18T23:00:00+03:00');
  // 23:00 at +03:00 is 20:00 UTC, and 300,000 ms are five minutes, so the event runs from 20:00 to
  // 20:05 UTC on 18 March.
  const [from, to] = [start, start + 300_000].map((time) => new Date(time).toISOString());
  const answer = await host.runElsewhere<{ createEvent: { uid: string; calendar: { uid: string } } }>(
    'mutation ($event: EventInput!) { createEvent(event: $event) { uid calendar { uid } } }',
    { event: { uid: `NEW-${title.length}`, title, description: '', from, to } },
  );
  return { uid: answer.createEvent.uid, calendar: answer.createEvent.calendar.uid };
}

/**
 * Takes the address that createElsewhere returned: a deletion names the calendar as well as the
 * event.
 */
async function deleteElsewhere(host: TestHost, event: EventAddress): Promise<void> {
  const deletion = 'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }';
  await host.runElsewhere(deletion, { event });
}

// The dots of the date strip are asked for under the same name as the list, and would share its faults.
const features = { 'hide-points-in-date-picker-in-touch': true };

test.beforeEach(({ host }) => host.change({ features }));

test('an expired token is renewed once for everybody who waits', async ({ page, host }) => {
  await host.fail({ message: 'RefreshOauthToken', kind: 'expired', times: 1 });
  // Nobody learns of the expiry before the screen has asked with the same token.
  const eventsAsked = page.waitForRequest((request) =>
    Boolean(request.postData()?.includes('"FetchEvents"')),
  );
  // Each request is held until FetchEvents has been asked, so UserQuery cannot be refused early
  // and have the token renewed before the other query leaves.
  await page.route('**/calendar/graphql', (route) => eventsAsked.then(() => route.continue()));
  await page.goto('/');
  await expect(getEvent(page, lunch)).toBeVisible();
  // The slice leaves room for later requests of the same name; the refusal and the repeat are what
  // counts.
  await expect.poll(async () => (await readAnswers(host, 'UserQuery')).slice(0, 2)).toEqual([403, 200]);
  expect(await readAnswers(host, 'FetchEvents')).toEqual([403, 200]);
  const asked = (await host.getMessages('out')).filter(({ name }) => name === 'RefreshOauthToken');
  // The first message brought the expired token and the second renewed it. A renewal for each of
  // the two waiting queries would make three.
  expect(asked).toHaveLength(2);
});

for (const [fault, status] of [
  [{ kind: 'status', value: 502 }, 502],
  [{ kind: 'drop' }, 0],
] as const) {
  test(`shows the events after three failures of the kind "${fault.kind}"`, async ({ page, host }) => {
    // Three tries fail and the fourth gets 200, without a button being pressed. For a drop that
    // reads [0, 0, 0, 200].
    await host.fail({ request: 'FetchEvents', ...fault, times: 3 });
    await page.goto('/');
    await expect(getEvent(page, lunch)).toBeVisible();
    expect(await readAnswers(host, 'FetchEvents')).toEqual([status, status, status, 200]);
  });
}

test('tells in words that the events cannot be had, and tries again when asked', async ({ page, host }) => {
  // No count is given, so the automatic retries run out as well and the page has to show its
  // alert.
  await host.fail({ request: 'FetchEvents', kind: 'empty' });
  await page.goto('/');
  await expect(page.getByRole('alert')).toContainText('Не удалось загрузить события');
  await host.repair();
  await page.getByRole('button', { name: 'Повторить' }).click();
  await expect(getEvent(page, lunch)).toBeVisible();
});

test('what is asked without a network leaves in its order when there is one', async ({ page, host }) => {
  const sent = watchOperations(page);
  await host.change({ appConfig: { networkEnabled: false } });
  // Any answer would tell the page that the app is wrong.
  await host.fail({ request: 'services', kind: 'drop' });
  await page.goto('/');
  // This log line shows that the app has finished loading. An empty list of operations before that
  // would prove nothing.
  await expect.poll(async () => (await host.getLog()).join()).toContain('hide spinner on app load');
  await host.deliver('OpenDayView', TEST_NOW);
  await page.waitForURL(/#\/day\//);
  expect(sent).toEqual([]);

  await host.repair();
  await host.deliver('Poll');
  await expect(page.getByText(lunch)).toBeAttached();
  // The list was asked for before the user, and that order must hold after the wait. Requests
  // beyond the first two are not judged.
  expect(sent.slice(0, 2)).toEqual(['FetchEvents', 'UserQuery']);
});

test('a new event whose answer is lost is made once', async ({ page, host }) => {
  // The server makes the event but the page gets no answer, so it sends the request again. The
  // repeat must not make a second event.
  await host.fail({ request: 'CreateEvent', kind: 'lost-answer', times: 1 });
  await page.goto('/#/create');
  const form = new EventFormScreen(page);
  await form.title.fill('Примерка');
  await form.save.click();
  await expect.poll(() => readAnswers(host, 'CreateEvent')).toEqual([0, 200]);
  // Leaving and loading again counts the events on a fresh page, not in what the form left on the
  // screen.
  await page.goto('about:blank');
  await page.goto('/');
  await expect(getEvent(page, 'Примерка')).toHaveCount(1);
});

test('views that overlap share what is known, and each answer puts it right', async ({ page, host }) => {
  const cancelled = await createElsewhere(host, 'Отменится');
  await page.goto('/');
  await expect(getEvent(page, 'Отменится')).toBeAttached();
  await deleteElsewhere(host, cancelled);
  await createElsewhere(host, 'Добавится');

  const { promise: release, resolve: answer } = createOpenPromise();
  // From here no answer comes until answer() is called, so the day view can show only what the
  // agenda has fetched: the deleted event is still there and the new one is unknown.
  await page.route('**/calendar/graphql', (route) => release.then(() => route.continue()));
  await host.deliver('OpenDayView', '2027-03-18T12:00:00');
  await expect(getEvent(page, lunch)).toHaveCount(0);
  await expect(page.getByText('Отменится')).toBeAttached();
  // The handle is bound to this very element. It is still connected after the answer only if the
  // card was updated in place and not built anew.
  const known = await page.getByText('Разбор договора').elementHandle();

  answer();
  await expect(page.getByText('Добавится')).toHaveCount(1);
  await expect(page.getByText('Отменится')).toHaveCount(0);
  expect(await known?.evaluate((card) => card.isConnected)).toBe(true);
  await page.goBack();
  await expect(getEvent(page, lunch)).toHaveCount(1);
});

test('an old answer takes no newer event off the screen', async ({ page, host }) => {
  const countAnswers = async () =>
    (await host.getLog()).filter((line) => line.includes('apollo response') && line.includes('FetchEvents'))
      .length;
  await page.goto('/');
  await expect(getEvent(page, lunch)).toBeVisible();
  await expect.poll(countAnswers).toBe(1);

  // The server has answered, and the answer is on its way for long.
  const { promise: delivered, resolve: deliver } = createOpenPromise();
  const { promise: answered, resolve: answer } = createOpenPromise();
  // With times: 1 just the first poll's request is caught. The second poll goes straight through
  // and overtakes it.
  await page.route(
    '**/calendar/graphql',
    async (route) => {
      const response = await route.fetch();
      answer();
      await delivered;
      await route.fulfill({ response });
    },
    { times: 1 },
  );
  await host.deliver('Poll');
  // The server must have answered before the new event is made, or the delayed answer would
  // already contain it and would not be old.
  await answered;
  await createElsewhere(host, 'Добавится');
  await host.deliver('Poll');
  await expect(getEvent(page, 'Добавится')).toBeAttached();

  deliver();
  // Three answers are the first load, the second poll and then the delayed one. Without this wait
  // the last check could pass before the old answer was handled.
  await expect.poll(countAnswers).toBe(3);
  await expect(getEvent(page, 'Добавится')).toBeAttached();
});

/**
 * The agenda takes its address in milliseconds, the other two views as year, month and day. All
 * three point to 14 April, four weeks after 17 March.
 */
const laterDay = Date.parse('2027-04-14T12:00:00+03:00');

for (const [view, address] of [
  ['agenda', laterDay],
  ['day', '2027/4/14'],
  ['week', '2027/4/14'],
]) {
  test(`the ${view} tells a time that was never fetched from a free one`, async ({ page, host }) => {
    if (view === 'week') await host.change({ features: { ...features, 'enabled-touch-view-modes': 'week' } });
    // The event covers both the first screen and 14 April. It is known from the first load, so it
    // can be shown on a day whose own events were never fetched.
    const [from, to] = ['2027-03-17T00:00:00Z', '2027-04-20T00:00:00Z'];
    await host.runElsewhere('mutation ($event: EventInput!) { createEvent(event: $event) { uid } }', {
      event: { uid: 'LONG', title: 'Отпуск', description: '', from, to, fullDay: true },
    });
    await page.goto('/');
    await expect(page.getByText('Отпуск').first()).toBeVisible();

    const release = await host.hold('FetchEvents');
    // Changing the hash moves to the view without a reload, which keeps the events already
    // fetched.
    await page.evaluate((hash) => {
      location.hash = hash;
    }, `/${view}/${address}`);
    await expect(page.getByText('Отпуск').first()).toBeVisible();
    await expect(page.getByText('Нет событий')).toHaveCount(0);
    // The fault is set while the request is still held, so no good answer for the later days gets
    // in. It lasts through the retries until repair().
    await host.fail({ request: 'FetchEvents', kind: 'status', value: 502 });
    release();
    await expect(page.getByRole('alert')).toContainText('Загружено не всё');
    await expect(page.getByRole('alert')).toBeInViewport();
    await expect(page.getByText('Нет событий')).toHaveCount(0);
    if (process.env.LOOK) await page.screenshot({ path: `/tmp/c-${view}.png` });
    await host.repair();
    await page.getByRole('button', { name: 'Повторить' }).click();
    await expect(page.getByRole('alert')).toHaveCount(0);
  });
}

test('shows the week again while the server is gone', async ({ page, host }) => {
  const persistence = { enabled: true, weeksBeforeCount: 1, weeksAfterCount: 2 };
  await host.change({ features: { ...features, 'apollo-cache-events-persistence-config': persistence } });
  await page.goto('/');
  await expect(getEvent(page, lunch)).toBeVisible();
  const readCopy = async () => (await host.getStore())[`calendar-cache-${host.email}`];
  // The copy has to be written before the server goes away, or the reload would have nothing to
  // show.
  await expect.poll(readCopy).toContain(lunch);

  await host.fail({ request: 'services', kind: 'drop' });
  await page.reload();
  await expect(getEvent(page, lunch)).toBeVisible();
  await host.deliver('OpenDayView', '2027-03-18T12:00:00');
  await expect(getEvent(page, lunch)).toHaveCount(0);
  await expect(page.getByText('Разбор договора')).toBeAttached();
  // Working from the copy is no error: the page must not report one to the host, though its
  // requests to the services are dropped.
  expect((await host.getMessages('out')).map(({ name }) => name)).not.toContain('onErrorOccurred');
});
