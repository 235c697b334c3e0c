/*
 * Checks what becomes of saves and deletions whose answers come late, fail or get lost while the
 * person has already moved on. A typical test tells the host to hold or refuse a request, opens an
 * event through `goTo`, saves, goes back to the agenda and then lets the answer go. A change that
 * has failed lives on in the page and is sent by the retry button or along with the next save of
 * its event. The outcome is read from the server, often by polling, since the page may be
 * elsewhere when it arrives.
 */
import type { Page, Route } from '@playwright/test';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import { getStatisticNames } from '../support/journal';
import type { TestHost } from '../support/native-host';
import { leaveFailingSave } from './leave-failing-save';
import { expect, test } from './pages-test';
import { deleteElsewhere, findEvent, getEditRoute, readEvents, setRemindersElsewhere } from './server-events';

const agenda = /#\/agenda/;
const lunch = 'Обед с Олегом';
const course = 'Разбор договора';

/** Opens an event as a person does who is in the calendar already. `typed` is the title that a save has not brought yet. */
async function goTo(
  page: Page,
  host: TestHost,
  title: string,
  { index = 0, typed = title } = {},
): Promise<EventPageScreen> {
  // The event is sought by the title that the server has, while the form may already show another.
  // After a failed renaming of the lunch, `title` is still the old name and `typed` the new one.
  const route = getEditRoute(await findEvent(host, title, index));
  const form = new EventPageScreen(page);
  // The last one stays on the screen for a moment longer than in the address.
  await expect(form.form).toHaveCount(0);
  // Only the hash changes, so the page is not loaded anew and keeps what it knows of saves that
  // are pending or have failed.
  await page.evaluate((target) => location.assign(`#${target}`), route);
  await expect(form.title).toHaveValue(typed);
  return form;
}

async function leave(page: Page, host: TestHost): Promise<void> {
  // The agenda has to come at once, without a question. Where a save has just failed in the open
  // form, the tests deliver this event themselves and then press "Уйти".
  await host.deliver('BackPressed');
  await expect(page).toHaveURL(agenda);
}

/** As the form goes, the toast sinks to the foot of the screen, and a tap meanwhile would miss it. */
async function retryFromAgenda(page: Page): Promise<void> {
  const form = new EventPageScreen(page);
  await expect(page).toHaveURL(agenda);
  await expect(form.form).toHaveCount(0);
  await form.getButton('Повторить').click();
}

test.beforeEach(async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText(lunch)).toBeVisible();
});

test('the answer to a save that was left closes no other event', async ({ page, host }) => {
  const first = await goTo(page, host, lunch);
  // Held before the click, so the save is certain to be unanswered when the form is left.
  const answer = await host.hold('UpdateEvent');
  await first.title.fill('Поздний обед');
  await first.save.click();
  // What is typed from here on could not be in that save.
  await expect(first.title).toBeDisabled();
  await expect(first.save).toHaveClass(/loading/);
  await leave(page, host);

  const second = await goTo(page, host, course);
  await second.title.fill('Полслова');
  answer();
  // The first save has to arrive before the second form is looked at, or the next check would pass
  // too early.
  await expect.poll(() => readEvents(host, 'Поздний обед')).toHaveLength(1);
  await expect(second.title).toHaveValue('Полслова');
  await second.place.fill('Дома');
  await second.save.click();
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, 'Полслова')).toMatchObject([{ location: { description: 'Дома' } }]);
});

test('nor does its retry, which stays in reach', async ({ page, host }) => {
  const first = await goTo(page, host, lunch);
  // Refused once only, so the retry gets through. The hold below lets the person leave before the
  // refusal comes.
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  const answer = await host.hold('UpdateEvent');
  await first.title.fill('Поздний обед');
  await first.save.click();
  await leave(page, host);
  const second = await goTo(page, host, course);
  await second.title.fill('Полслова');
  answer();
  // The offer is pressed beside the form of another event, whose typed title has to survive both
  // the press and the answer.
  await second.getButton('Повторить').click();
  await expect.poll(() => readEvents(host, 'Поздний обед')).toHaveLength(1);
  await expect(second.title).toHaveValue('Полслова');
});

for (const [operation, success] of [
  ['UpdateEvent', 'edit_success'],
  ['CreateEvent', 'create_success'],
] as const) {
  test(`a retry of "${operation}" from another page leaves out what was typed later and given up`, async ({
    page,
    host,
  }) => {
    const form = new EventPageScreen(page);
    if (operation === 'UpdateEvent') await goTo(page, host, lunch);
    else await page.evaluate(() => location.assign('#/create'));
    await host.fail({ request: operation, kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
    await form.title.fill('Поздний обед');
    await form.save.click();
    await expect(form.getButton('Повторить')).toBeVisible();
    // This later text is given up with "Уйти". The pattern at the end would find it too, so a
    // single match with the full title proves that the retry sent what the failed save had.
    await form.title.fill('Позд');
    await host.deliver('BackPressed');
    await form.getButton('Уйти').click();
    await retryFromAgenda(page);
    // All has been sent by then.
    await expect.poll(async () => (await getStatisticNames(host)).join()).toContain(success);
    expect(await readEvents(host, /^Позд/)).toMatchObject([{ title: 'Поздний обед' }]);
  });
}

// The change starts at the second of three times, so it falls on that one alone or on two, with
// the one after it.
for (const [range, count] of [
  ['Только это событие', 1],
  ['Это и последующие события', 2],
] as const)
  test(`nor is it lost when another time of the series is saved first (${range})`, async ({ page, host }) => {
    const first = await goTo(page, host, 'Английский', { index: 1 });
    await host.fail({
      request: 'UpdateEvent',
      kind: 'graphql-error',
      value: { message: 'refused' },
      times: 1,
    });
    const answer = await host.hold('UpdateEvent');
    await first.title.fill('Немецкий');
    await first.saveFor(range);
    await leave(page, host);
    answer();
    await expect(first.getButton('Повторить')).toBeVisible();
    // This is the first time of the series, while the failed change belongs to the second. Saving
    // here may neither send that change wrongly nor drop it.
    const second = await goTo(page, host, 'Английский');
    await second.title.fill('Испанский');
    await second.saveFor('Только это событие');
    await retryFromAgenda(page);
    await expect.poll(() => readEvents(host, 'Немецкий')).toHaveLength(count);
  });

test('an event whose save has failed opens as it was left, and the next save has all of it', async ({
  page,
  host,
}) => {
  const form = await goTo(page, host, lunch);
  await form.title.fill('Поздний обед');
  await leaveFailingSave(form, host);

  // A second attempt ends like the first one, and there is still one change, and one offer to send it.
  await goTo(page, host, lunch, { typed: 'Поздний обед' });
  // The form shows what is to be saved, and the offer is back when it is left.
  await expect(form.getButton('Повторить')).toHaveCount(0);
  await leave(page, host);
  await expect(form.getButton('Повторить')).toBeVisible();
  await goTo(page, host, lunch, { typed: 'Поздний обед' });
  await form.place.fill('Дома');
  // The host still refuses, so this attempt fails as well. The title is enabled again once the
  // answer has come.
  await form.save.click();
  await expect(form.title).toBeEnabled();
  await expect(form.getButton('Повторить')).toHaveCount(1);
  await host.deliver('BackPressed');
  await form.getButton('Уйти').click();
  // Repaired before the retry, which then has to bring the title of the first attempt and the
  // place of the second in one change.
  await host.repair();
  await retryFromAgenda(page);
  await expect
    .poll(() => readEvents(host, 'Поздний обед'))
    .toMatchObject([{ location: { description: 'Дома' } }]);
  await expect(form.getButton('Повторить')).toHaveCount(0);
});

for (const [fate, ending, title] of [
  ['moved', 'is saved where that is now', lunch],
  ['deleted', 'ends with the truth', lunch],
  ['deleted with its calendar', 'ends with the truth', course],
] as const)
  test(`a failed change of an event that others have ${fate} ${ending}`, async ({ page, host }) => {
    const form = await goTo(page, host, title);
    await form.title.fill('Поздний обед');
    await leaveFailingSave(form, host);
    await host.repair();

    // The refused save has left the old title on the server, so the event is still found by it.
    const event = await findEvent(host, title);
    const input = { uid: event.uid, oldCalendar: event.calendar.uid, newCalendar: 'WORK' };
    const move =
      'mutation ($input: MoveEventToCalendarInput!) { moveEventToCalendar(input: $input) { uid } }';
    const deletion = 'mutation ($uid: String!) { deleteCalendar(uid: $uid) }';
    if (fate === 'moved') await host.runElsewhere(move, { input });
    else if (fate === 'deleted') await deleteElsewhere(host, event);
    else await host.runElsewhere(deletion, event.calendar);
    await retryFromAgenda(page);
    if (fate === 'moved')
      await expect
        .poll(() => readEvents(host, 'Поздний обед'))
        .toMatchObject([{ calendar: { title: 'Работа' } }]);
    else await expect(page.getByText('Не удалось найти событие')).toBeVisible();
    // Whether it was saved or has nothing left to be saved to, the change is settled and is not
    // offered again.
    await expect(form.getButton('Повторить')).toHaveCount(0);
  });

test('of two times of a series whose changes have failed the toast names the days', async ({
  page,
  host,
}) => {
  // Without `times` the refusal goes on, so the saves of both times fail.
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' } });
  for (const index of [0, 1]) {
    const form = await goTo(page, host, 'Английский', { index });
    await form.description.fill('Взять словарь');
    await form.saveFor('Только это событие');
    await expect(form.title).toBeEnabled();
    await host.deliver('BackPressed');
    await form.getButton('Уйти').click();
  }
  // Both changes have the same title, so the day is what tells them apart. Two events with
  // different titles, as in the next test, are named without days.
  const names = '«Английский, 17 марта», «Английский, 24 марта»';
  await expect(page.getByText(`Не сохранены изменения: ${names}`)).toBeVisible();
});

test('of two failed changes the toast names both, and beside the form of one the other', async ({
  page,
  host,
}) => {
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' } });
  const form = new EventPageScreen(page);
  for (const title of [lunch, course]) {
    await goTo(page, host, title);
    await form.title.fill(`${title}!`);
    await form.save.click();
    await expect(form.title).toBeEnabled();
    await host.deliver('BackPressed');
    await form.getButton('Уйти').click();
  }
  await expect(page.getByText(`Не сохранены изменения: «${lunch}!», «${course}!»`)).toBeVisible();
  // While its own form is open, a change drops out of the toast, which leaves the other one there.
  await goTo(page, host, lunch, { typed: `${lunch}!` });
  await expect(page.getByText(`Не сохранены изменения: «${course}!»`)).toBeVisible();

  // What others have deleted is told where it is being saved, and the text is not taken away.
  await host.repair();
  await deleteElsewhere(host, await findEvent(host, lunch));
  // The host is repaired by now, so the deletion is what makes this save fail.
  await form.save.click();
  await expect(page.getByText('Не удалось найти событие')).toBeVisible();
  await expect(form.getButton('Повторить')).toHaveCount(1);
  await expect(form.form).toContainText('Возможно, событие удалили');
  await expect(form.title).toHaveValue(`${lunch}!`);
});

test('a change of the whole series that has failed goes before a newer one of one time', async ({
  page,
  host,
}) => {
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  const answer = await host.hold('UpdateEvent');
  const form = await goTo(page, host, 'Английский', { index: 1 });
  await form.title.fill('Немецкий');
  await form.saveFor('Все события');
  await leave(page, host);
  answer();
  await expect(form.getButton('Повторить')).toBeVisible();
  // Still the full number, as the refused change has touched nothing on the server. Of three
  // times, two end as "Немецкий" and one as "Испанский".
  const count = (await readEvents(host, 'Английский')).length;
  await goTo(page, host, 'Английский');
  await form.title.fill('Испанский');
  // Nobody presses retry here: this save has to take the failed one along and let it go first.
  await form.saveFor('Только это событие');
  await expect(page).toHaveURL(agenda);
  await expect(form.getButton('Повторить')).toHaveCount(0);
  expect(await readEvents(host, 'Испанский')).toHaveLength(1);
  expect(await readEvents(host, 'Немецкий')).toHaveLength(count - 1);
});

/** Makes "Немецкий" of the second time and those after it, which fails, and goes on in the agenda. */
async function failToSplit(page: Page, host: TestHost): Promise<EventPageScreen> {
  const form = await goTo(page, host, 'Английский', { index: 1 });
  await form.title.fill('Немецкий');
  await leaveFailingSave(form, host, 'Это и последующие события');
  // From here on the host accepts saves, but the split is still unsent. It goes out with whatever
  // the test does next: a save, or a retry.
  await host.repair();
  return form;
}

for (const [index, part] of ['earlier', 'split off'].entries())
  test(`a change of all times reaches also those that a retry has split off (from one that is ${part})`, async ({
    page,
    host,
  }) => {
    const form = await failToSplit(page, host);
    // Opens index 0 or 2, on either side of the failed split at 1. The server still calls all
    // three "Английский", and these two show no trace of the failed title, so `typed` is not
    // given.
    await goTo(page, host, 'Английский', { index: 2 * index });
    await form.place.fill('Дома');
    // The split has to go first and the place then to both parts of the series, or some of the
    // times would lack one of the two changes.
    await form.saveFor('Все события');
    await expect(page).toHaveURL(agenda);
    const times = await readEvents(host, /^(Английский|Немецкий)$/);
    expect(times.map(({ title, location }) => `${title} ${location?.description}`)).toEqual([
      'Английский Дома',
      'Немецкий Дома',
      'Немецкий Дома',
    ]);
  });

test('a change of the following times is made of those that are left when the first one is deleted', async ({
  page,
  host,
}) => {
  const form = await failToSplit(page, host);
  await goTo(page, host, 'Английский', { index: 1, typed: 'Немецкий' });
  await form.chooseFromMenu('Удалить');
  // The split was to begin at this very time. With it gone, the retry has to start from the third,
  // which leaves one time under each title.
  await form.chooseRange('Только это событие', 'Удалить');
  await retryFromAgenda(page);
  await expect.poll(() => readEvents(host, 'Немецкий')).toHaveLength(1);
  expect(await readEvents(host, 'Английский')).toHaveLength(1);
  await expect(form.getButton('Повторить')).toHaveCount(0);
});

test('a retry leaves alone what another web view has saved since, and says so', async ({ page, host }) => {
  const form = await goTo(page, host, lunch);
  await form.title.fill('Поздний обед');
  // Two fields, so that the retry has one change to make and one to hold back: nobody else touches
  // the title, but the end is set to 18:00 elsewhere.
  await form.endTime.fill('17:00');
  await leaveFailingSave(form, host);
  await host.repair();

  // A second page has its own script memory, so its save reaches the first page's event as a
  // stranger's would.
  const webView = await page.context().newPage();
  await webView.goto(`/#${getEditRoute(await findEvent(host, lunch))}`);
  const other = new EventPageScreen(webView);
  await other.endTime.fill('18:00');
  await other.save.click();
  await expect(other.form).toHaveCount(0);
  // Read before the retry, as the end that has to outlive it.
  const { to } = await findEvent(host, lunch);
  await webView.close();

  await retryFromAgenda(page);
  await expect(page.getByText('Сохранено не всё: событие с тех пор изменили')).toBeVisible();
  await expect(form.getButton('Повторить')).toHaveCount(0);
  expect(await findEvent(host, 'Поздний обед')).toMatchObject({ to });
});

/**
 * Holds back the first UpdateEvent, lets later ones through, and gives the function that releases
 * it. A second save that the page sent too early would thus overtake the first, and the result on
 * the server would show it.
 */
function holdFirstSave(host: TestHost): Promise<() => void> {
  let isHeld = false;
  return host.holdRequests('**/calendar/graphql', (request) => {
    const isFirst = !isHeld && request.postDataJSON().operationName === 'UpdateEvent';
    isHeld ||= isFirst;
    return isFirst;
  });
}

for (const kind of ['graphql-error', 'drop'])
  test(`what is typed during a slow save that fails is saved with it (${kind})`, async ({ page, host }) => {
    // Counted before the changes. Each of the two forms adds one reminder, so if 1 is known there
    // have to be 3 in the end.
    const known = (await findEvent(host, lunch)).reminders ?? [];
    await host.fail({ request: 'UpdateEvent', kind, value: { message: 'refused' } });
    const answer = await holdFirstSave(host);
    const change = async (form: EventPageScreen, title: string, reminder: string) => {
      await form.title.fill(title);
      await form.addReminder.click();
      await form.choose(form.reminderTimes.last(), reminder);
    };
    const form = await goTo(page, host, lunch);
    await change(form, 'Поздний обед', 'за 1 день');
    await form.place.fill('Дома');
    await form.save.click();
    await expect(form.title).toBeDisabled();
    await leave(page, host);
    // The first save is still unanswered, yet the form opens with its title. What is typed here
    // comes on top of it.
    await change(await goTo(page, host, lunch, { typed: 'Поздний обед' }), 'Ужин', 'за 1 час');
    answer();
    await expect(form.getButton('Повторить')).toBeVisible();
    await host.repair();
    // The form is saved here instead of pressing retry, and this one save has to carry the place
    // and the reminder of the failed one too.
    await form.save.click();
    await expect(page).toHaveURL(agenda);
    await expect.poll(() => readEvents(host, 'Ужин')).toMatchObject([{ location: { description: 'Дома' } }]);
    await expect.poll(async () => (await findEvent(host, 'Ужин')).reminders).toHaveLength(known.length + 2);
    await expect(form.getButton('Повторить')).toHaveCount(0);
  });

test('a slow save stays behind the next one of its event', async ({ page, host }) => {
  const answer = await holdFirstSave(host);
  // In the second round the server still knows the event by its old title, so it is sought as the
  // lunch, but the form opens with what the first round typed.
  for (const [typed, title] of [
    [lunch, 'Поздний обед'],
    ['Поздний обед', 'Ужин'],
  ] as const) {
    const form = await goTo(page, host, lunch, { typed });
    await form.title.fill(title);
    await form.save.click();
    await expect(form.title).toBeDisabled();
    await leave(page, host);
  }
  answer();
  // Waiting for both successes matters: the title is read once afterwards, and only the later save
  // may have the last word.
  await expect
    .poll(async () => (await getStatisticNames(host)).filter((name) => name === 'edit_success'))
    .toHaveLength(2);
  expect(await readEvents(host, 'Ужин')).toHaveLength(1);
});

test('a slow save of all times that fails is still made before the next one, of fewer', async ({
  page,
  host,
}) => {
  // A single 503, for the save that is held. The page has to repeat it by itself, since nobody
  // presses retry in this test.
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 503, times: 1 });
  const answer = await holdFirstSave(host);
  for (const [typed, title, range] of [
    ['Английский', 'Немецкий', 'Все события'],
    ['Немецкий', 'Испанский', 'Это и последующие события'],
  ] as const) {
    const form = await goTo(page, host, 'Английский', { index: 1, typed });
    await form.title.fill(title);
    await form.saveFor(range);
    await expect(form.title).toBeDisabled();
    // The second form stays open, so its own way to the agenda is the sign that the saves are
    // done.
    if (range === 'Все события') await leave(page, host);
  }
  answer();
  await expect(page).toHaveURL(agenda);
  const titles = (await readEvents(host, /^(Английский|Немецкий|Испанский)$/)).map(({ title }) => title);
  // All three times became "Немецкий" first, and then the second and third "Испанский".
  expect(titles).toEqual(['Немецкий', 'Испанский', 'Испанский']);
  await expect(page.getByRole('alert')).toHaveCount(0);
});

/** Leaves the save on its way, and opens the event a second time. */
async function moveSlowly(page: Page, host: TestHost, change?: (form: EventPageScreen) => Promise<void>) {
  const answer = await holdFirstSave(host);
  const form = await goTo(page, host, lunch);
  await form.choose(form.calendar, 'Работа');
  await change?.(form);
  await form.save.click();
  await expect(form.title).toBeDisabled();
  await leave(page, host);
  // Only the calendar and perhaps a reminder have changed, so the event is found and shown under
  // the same title.
  await goTo(page, host, lunch);
  // Playwright looks a locator up at each use, so the same screen object now serves the second
  // opening.
  return { form, answer };
}

/** The same for the later times of a series, of which another one is opened. */
async function splitSlowly(page: Page, host: TestHost, index = 2) {
  const answer = await holdFirstSave(host);
  const form = await goTo(page, host, 'Английский', { index: 1 });
  await form.title.fill('Немецкий');
  await form.saveFor('Это и последующие');
  await leave(page, host);
  // Until the answer is released the server has one series of three. Index 2 is a time that the
  // split will take along, and 0 one that stays behind.
  await goTo(page, host, 'Английский', { index });
  return { form, answer };
}

test('a form that is opened during a slow save goes on with what that one makes of the event', async ({
  page,
  host,
}) => {
  // Another calendar brings its own reminders.
  const { form, answer } = await moveSlowly(page, host, (moved) => moved.addReminder.click());
  await form.addReminder.click();
  await form.choose(form.reminderTimes.last(), 'за 1 день');
  // This form was opened before the move had been answered, so its save has to wait and then reach
  // the event where it lies now.
  await form.save.click();
  await expect(form.title).toBeDisabled();
  answer();
  await expect(page).toHaveURL(agenda);
  const { calendar, reminders } = await findEvent(host, lunch);
  // The second form chooses no calendar, so "Работа" can only come from the first save.
  expect([calendar.title, reminders?.length]).toEqual(['Работа', 2]);
});

test('so does that of a later time, when the series is split', async ({ page, host }) => {
  const { form, answer } = await splitSlowly(page, host);
  await form.place.fill('Дома');
  await form.saveFor('Только это событие');
  await expect(form.title).toBeDisabled();
  answer();
  await expect(page).toHaveURL(agenda);
  const places = (await readEvents(host, 'Немецкий')).map(({ location }) => location?.description ?? '');
  // The second time has just the new title. The third has the title from the split and the place
  // from the form that was opened meanwhile.
  expect(places).toEqual(['', 'Дома']);
});

// After the split there are one "Английский" and two "Немецкий". Deleting the third time leaves
// one of each, and deleting all leaves nothing, whichever part of the series it is asked from.
for (const [range, index, left] of [
  ['Только это событие', 2, ['Английский', 'Немецкий']],
  ['Все события', 2, []],
  ['Все события', 0, []],
] as const)
  test(`a deletion finds what a slow save has moved (${range}, ${index})`, async ({ page, host }) => {
    const { form, answer } = await splitSlowly(page, host, index);
    await form.chooseFromMenu('Удалить');
    await form.chooseRange(range, 'Удалить');
    // Released after the choice, so the deletion is asked for while the split that changes its
    // target is still under way.
    answer();
    await expect(page).toHaveURL(agenda);
    const after = await readEvents(host, /^(Английский|Немецкий)$/);
    expect(after.map(({ title }) => title)).toEqual(left);
  });

test('an untouched form stays when a slow save moves its event to another calendar', async ({
  page,
  host,
}) => {
  const { form, answer } = await moveSlowly(page, host);
  answer();
  // The open form takes over the new calendar without being opened again, and the deletion that
  // follows has to look for the event there.
  await expect(form.form).toContainText('Работа');
  await form.chooseFromMenu('Удалить');
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, lunch)).toHaveLength(0);
});

test('an untouched form of a later time stays, too, when a slow save splits the series', async ({
  page,
  host,
}) => {
  const { form, answer } = await splitSlowly(page, host);
  answer();
  await expect(form.title).toHaveValue('Немецкий');
  // The form also has to outlast a refresh after the split, when its time already belongs to the
  // new series. Deleting it leaves one of the two "Немецкий".
  await host.deliver('Poll');
  await form.chooseFromMenu('Удалить');
  await form.chooseRange('Только это событие', 'Удалить');
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, 'Немецкий')).toHaveLength(1);
});

test('guests, reminders and the calendar of a failed save are there when the event is opened again', async ({
  page,
  host,
}) => {
  await host.fail({ request: 'UpdateEvent', kind: 'lost-answer' });
  const answer = await holdFirstSave(host);
  const people = new AttendeesRow(page);
  const form = await goTo(page, host, lunch);
  const before = await findEvent(host, lunch);
  await form.choose(form.calendar, 'Работа');
  await form.addReminder.click();
  await form.choose(form.reminderTimes.last(), 'за 1 день');
  // Counted in the form with the new one included, and compared with the server at the end: the
  // second save may neither lose a reminder nor double it.
  const reminders = await form.reminderTimes.count();
  // The last one, since the contacts that are offered next lie over the fields below.
  await people.add.click();
  await people.type('anna@korvalo.example');
  await form.save.click();
  await expect(form.title).toBeDisabled();
  await leave(page, host);
  answer();
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.repair();

  await goTo(page, host, lunch);
  await expect(form.form).toContainText('Работа');
  await expect(people.picker).toContainText('anna@korvalo.example');
  await people.add.click();
  await people.type('boris@korvalo.example');
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  await expect
    .poll(() => findEvent(host, lunch))
    .toMatchObject({ attendeesCount: before.attendeesCount + 2, calendar: { title: 'Работа' } });
  expect((await findEvent(host, lunch)).reminders).toHaveLength(reminders);
});

test('a retry from another page also puts back what a lost save has changed', async ({ page, host }) => {
  const form = await goTo(page, host, lunch);
  // The first save may have changed the title on the server although its answer is lost. Typing
  // the old title back is therefore a change that has to be sent, even though the form was opened
  // with the same word.
  await host.fail({ request: 'UpdateEvent', kind: 'lost-answer' });
  await form.title.fill('Поздний обед');
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  await form.getButton('Закрыть').click();
  await expect(form.getButton('Повторить')).toHaveCount(0);
  await form.title.fill(lunch);
  await form.place.fill('Дома');
  await form.save.click();
  await expect(form.title).toBeDisabled();
  await leave(page, host);
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.repair();
  await form.getButton('Повторить').click();
  await expect.poll(() => readEvents(host, lunch)).toMatchObject([{ location: { description: 'Дома' } }]);
});

test('the answer to a deletion that was left closes no other event, nor its question', async ({
  page,
  host,
}) => {
  const first = await goTo(page, host, lunch);
  const answer = await host.hold('DeleteEvent');
  await first.chooseFromMenu('Удалить');
  await leave(page, host);
  const second = await goTo(page, host, 'Английский');
  await second.title.fill('Полслова');
  await second.save.click();
  // The question is on the screen when the answer to the deletion arrives, and has to stay usable
  // for the choice below.
  await expect(second.rangeDialog).toBeVisible();
  answer();
  await expect.poll(() => readEvents(host, lunch)).toHaveLength(0);
  await second.chooseRange('Только это событие', 'Изменить');
  await expect.poll(() => readEvents(host, 'Полслова')).toHaveLength(1);
});

test('a retry of what cannot be saved does not wait for the middle of its correction', async ({
  page,
  host,
}) => {
  const form = await goTo(page, host, lunch);
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  await form.title.fill('Поздний обед');
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  // Too long to be saved, as the disabled button confirms, so the retry is pressed while the form
  // holds nothing that could be sent.
  await form.title.fill('я'.repeat(3000));
  await expect(form.save).toBeDisabled();
  await form.getButton('Повторить').click();
  // "Поздний" alone would be a valid title. A retry that was waiting for one would go off here,
  // before the rest has been typed.
  await form.title.fill('Поздний');
  await form.title.pressSequentially(' ужин');
  await form.save.click();
  await expect.poll(() => readEvents(host, 'Поздний ужин')).toHaveLength(1);
});

test('"back" takes a question away whose code has not come yet', async ({ page, host }) => {
  // Set when the page asks for the code of the question, so once it is defined the request is
  // known to be held.
  let release: (() => void) | undefined;
  await page.route(/ModalRoots/, (route) => {
    release = () => void route.fallback();
  });
  const form = await goTo(page, host, 'Английский', { index: 1 });
  await form.title.fill('Немецкий');
  await form.save.click();
  await expect.poll(() => release).toBeDefined();
  await host.deliver('BackPressed');
  release?.();
  // The form has to be still there and uncovered, so that the save can be pressed and its question
  // asked anew.
  await form.saveFor('Только это событие');
  await expect.poll(() => readEvents(host, 'Немецкий')).toHaveLength(1);
});

test('others who move an event meanwhile take along the end that was changed here, and that is said', async ({
  page,
  host,
}) => {
  const before = await findEvent(host, lunch);
  const form = await goTo(page, host, lunch);
  await form.endTime.fill('17:00');
  const shown = await form.readRange();
  // Both ends move by five hours. The result is in UTC, so the times are compared as instants at
  // the end and not as text.
  const move = (date: string) => new Date(Date.parse(date) + 5 * 3600_000).toISOString();
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    {
      uri: { uid: before.uid, calendar: before.calendar.uid },
      event: { title: 'Ужин', from: move(before.from), to: move(before.to) },
    },
  );
  await host.deliver('Poll');
  await expect(form.title).toHaveValue('Ужин');
  // The new title comes in, but the range on the screen stays as it was after the end had been
  // typed.
  expect(await form.readRange()).toBe(shown);
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  await expect(page.getByText('Сохранено, но время изменили и другие')).toBeVisible();
  // The lunch began at 13:00, and its end was set to 17:00 here. Five hours on, that gives 18:00
  // and 22:00, so both changes are kept.
  const { from, to } = await findEvent(host, 'Ужин');
  expect([from, to].map((time) => Date.parse(time))).toEqual(
    ['18:00', '22:00'].map((time) => Date.parse(`2027-03-17T${time}+03:00`)),
  );
});

test('an open event follows others also when an older answer is still on its way', async ({ page, host }) => {
  const { uid, calendar } = await findEvent(host, lunch);
  const form = await goTo(page, host, lunch);
  // The route below catches a single request, so none from the opening of the form may still be on
  // its way.
  await page.waitForLoadState('networkidle');
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  const answered = new Promise<void>((resolve) => {
    const holdAnswer = async (route: Route) => {
      // The server answers now, with the old title, but the page gets that answer only after the
      // release.
      const response = await route.fetch();
      resolve();
      await released;
      // Nobody may wait for it any more.
      await route.fulfill({ response }).catch(() => undefined);
    };
    void page.route('**/calendar/graphql', holdAnswer, { times: 1 }).then(() => host.deliver('Poll'));
  });
  await answered;
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    { uri: { uid, calendar: calendar.uid }, event: { title: 'Ужин' } },
  );
  await host.deliver('Poll');
  // The newer poll has been delivered by now, so the older answer may come last, and it must not
  // bring the old title back.
  release();
  await expect(form.title).toHaveValue('Ужин');
});

test('a time that is typed for a reminder goes to no other one that has taken its place', async ({
  page,
  host,
}) => {
  // The intervals are in seconds: 7200 is the "за 2 часа" awaited below, and the 40 minutes that
  // are typed become 2400.
  const [email, push, later] = [
    { type: 'email', interval: 900 },
    { type: 'push', interval: 3600 },
    { type: 'email', interval: 7200 },
  ];
  await setRemindersElsewhere(host, lunch, [email, push]);
  const form = await goTo(page, host, lunch);
  // The dialog is opened for the email of 900. Others then remove that one, and the push moves up
  // into the first place.
  await form.choose(form.reminderTimes.first(), 'другое...');
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox').fill('40');
  await setRemindersElsewhere(host, lunch, [push, later]);
  await host.deliver('Poll');
  // The form has to have the new list before the dialog is saved, or the old first place would
  // still be the right one.
  await expect(form.form).toContainText('за 2 часа');
  await dialog.getByRole('button', { name: 'Сохранить' }).click();
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  // The two reminders of the others are untouched, and the typed time comes as an entry of its
  // own, still an email.
  expect((await findEvent(host, lunch)).reminders).toEqual([push, later, { type: 'email', interval: 2400 }]);
});

test('a text about markup is no markup', async ({ page, host }) => {
  const text = 'Убрать <br> и </div>, если а < b';
  const form = await goTo(page, host, lunch);
  await form.description.fill(text);
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  // The event is opened anew, so the text compared is what came back and not what was left in the
  // field.
  await goTo(page, host, lunch);
  await expect(form.description).toHaveValue(text);
});
