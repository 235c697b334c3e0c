/*
 * Drives the calendar sidebar in an emulated phone: hiding calendars, answering offers, sharing by
 * link, and leaving by back, link or menu. The tests act through screen objects built on one
 * phone, and use the host for what happens outside the page: changes by another device, held or
 * failing requests, and the store that outlives a reload. Features are set before the phone opens,
 * so the page has them from its start. Results are read both from the screen and from what the
 * host has recorded, mostly by polling, since messages and writes arrive after the tap that caused
 * them.
 */
import { colleagues } from '../../host/calendar/seed/people';
import { findEvent, getEditRoute } from '../event-pages/server-events';
import { openOfflineFirst, SYNC_FAILURE } from '../offline/offline-mode';
import { AgendaScreen } from '../screens/agenda-screen';
import { CalendarFormScreen } from '../screens/calendar-form-screen';
import { EventFormScreen } from '../screens/event-form-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { desk, Phone } from '../screens/phone';
import { Sidebar } from '../screens/sidebar';
import { expect, test } from '../support/calendar-test';
import { getStatisticNames } from '../support/journal';
import type { TestHost } from '../support/native-host';

test.use(desk);

// Test ids would take the place of the names that people hear.
test.beforeEach(({ host }) => host.change({ appConfig: { 'qa-enabled': false } }));

/**
 * Gives the first argument of each recorded back answer as one list. Comparing the whole list, and
 * not just its last entry, also catches a press that was answered twice.
 */
async function getBackAnswers(host: TestHost): Promise<unknown[]> {
  const messages = await host.getMessages('out');
  return messages.filter(({ name }) => name === 'onBackPressed').map(({ args }) => args[0]);
}

test('a hidden calendar takes its events away, and stays hidden over a restart', async ({ page, host }) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const workEvent = phone.calendar.getByText('Обсуждение макетов');
  await phone.open();
  // The event has to be there first, or the count of zero further down would also pass on a
  // calendar that has loaded nothing.
  await expect(workEvent.first()).toBeAttached();

  await sidebar.open();
  await sidebar.calendar('Работа').uncheck();
  await sidebar.calendar('Йога с Дарьей').uncheck();
  // The store keeps hidden calendars as one comma-separated string, so two of them split into two
  // parts. The wait matters: the phone is opened again below, and a write still on its way could
  // be lost. While nothing is stored the value is undefined, which fails the length check and
  // keeps the poll going.
  await expect.poll(async () => (await host.getStore()).hiddenCalendars?.split(',')).toHaveLength(2);
  await expect(workEvent).toHaveCount(0);

  await phone.open();
  await sidebar.open();
  await expect(sidebar.calendar('Работа')).not.toBeChecked();
  await expect(sidebar.calendar('Йога с Дарьей')).not.toBeChecked();
  await expect(workEvent).toHaveCount(0);
  await sidebar.calendar('Работа').check();
  await expect(workEvent.first()).toBeAttached();

  // The settings, which have a web view of their own, show again what is added there.
  await expect.poll(async () => (await host.getStore()).hiddenCalendars?.split(',')).toHaveLength(1);
  // The wait for one remaining entry lets the page's own write land first. Coming later, it would
  // put the yoga calendar back into the value emptied here.
  await host.store({ hiddenCalendars: '' });
  // Hides the web view and shows it again, as a visit to the settings would. The page is not
  // reloaded, so it has to take up the changed store on its return. Each call is awaited to keep
  // that order.
  for (const isHidden of [true, false])
    await phone.getCalendarFrame().evaluate((value) => window.hostView?.setHidden(value), isHidden);
  await expect(sidebar.calendar('Йога с Дарьей')).toBeChecked();
});

test('of calendars with one name the shared one names its owner, here and in the form', async ({
  page,
  host,
}) => {
  const rename =
    'mutation ($calendar: UpdateCalendarInput!) { updateCalendar(uid: "WORK", calendar: $calendar) { uid } }';
  // Gives the user's own calendar the title that a shared one already bears. It happens before the
  // phone opens, so the first list already holds both.
  await host.runElsewhere(rename, { calendar: { title: 'Проект «Маяк»' } });
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  await phone.open();
  await sidebar.open();
  // Exactly one box may carry the bare title. Two would mean that the shared calendar is listed
  // without its owner.
  await expect(sidebar.calendar('Проект «Маяк»')).toHaveCount(1);
  await expect(sidebar.calendar('Ольга Крылова · Проект «Маяк»')).toBeVisible();

  // The form is opened as a page of its own and not in the phone's frame, so its screen object
  // gets the page instead of the phone's calendar.
  await page.goto('/#/create');
  const form = new EventFormScreen(page);
  await form.choose(form.calendar, 'Ольга Крылова · Проект «Маяк»');
  await expect(form.calendar).toHaveAccessibleDescription('Ольга Крылова · Проект «Маяк»');
});

test('a calendar that was shared a moment ago is offered when the panel opens', async ({ page }) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  await phone.open();
  await sidebar.open();
  // Makes sure that the offers were loaded once before the new one exists. The second opening
  // therefore has to bring something the first could not have had.
  await expect(sidebar.button('Принять')).toHaveCount(1);
  await phone.pressBack();
  await expect(sidebar.panel).toBeHidden();

  // Shares a calendar on the server while the panel is closed. Nothing reloads the page
  // afterwards, so an answer remembered from the first opening would lack it.
  await page.request.post('/host/control/calendar/play/share');

  await sidebar.open();
  await expect(sidebar.panel.getByText('Общие дела')).toBeVisible();
});

test('an offered calendar is accepted at the second try, and joins the list', async ({ page, host }) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  await phone.open();
  await sidebar.open();
  await expect(sidebar.panel.getByRole('heading', { name: 'Новый календарь' })).toBeVisible();
  await expect(sidebar.calendar('Отпуска')).toHaveCount(0);

  // Without a number of times the fault stays until the repair below, so the first answer is sure
  // to fail.
  await host.fail({
    request: 'ReactCalendarMutation',
    kind: 'graphql-error',
    value: { message: 'internal error' },
  });
  await sidebar.button('Принять').click();
  await expect(phone.calendar.getByText('Не смогли ответить на приглашение')).toBeVisible();

  await host.repair();
  // The button in the notice has to send the same answer again by itself; the offer's own button
  // is not pressed a second time.
  await phone.calendar.getByRole('button', { name: 'Повторить' }).click();
  await expect(sidebar.calendar('Отпуска')).toBeChecked();
  await expect(sidebar.button('Принять')).toHaveCount(0);
});

test('an offer that was withdrawn meanwhile is told so, also after the device has accepted it', async ({
  page,
  host,
}) => {
  const phone = await openOfflineFirst(page, host);
  const sidebar = new Sidebar(phone);
  // Holds the answer back before it can reach the server. The calendar that appears after the tap
  // must therefore come from the device's own copy.
  const release = await host.hold('ReactCalendarMutation');
  await sidebar.open();
  await sidebar.button('Принять').click();
  await expect(sidebar.calendar('Отпуска')).toBeVisible();
  // Deletes the calendar under the colleague's account while the acceptance is still held.
  // Releasing first would let the acceptance succeed, and there would be nothing to tell the user.
  await host.runElsewhere('mutation { deleteCalendar(uid: "VACATIONS") }', {}, colleagues.denis.email);
  release();
  await expect(
    phone.calendar.getByText('Возможно, календарь удалили или закрыли к нему доступ'),
  ).toBeVisible();
  await expect(sidebar.calendar('Отпуска')).toHaveCount(0);
  // The notice about the withdrawn offer has to stand alone, without the general one about failed
  // syncing.
  await expect(phone.calendar.getByText(SYNC_FAILURE)).toHaveCount(0);
});

test('the button of a failed answer to an offer does not undo the answer given since', async ({
  page,
  host,
}) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const retry = phone.calendar.getByRole('button', { name: 'Повторить' });
  await phone.open();
  await sidebar.open();
  // Only one request fails: the refusal below. The acceptance after it goes through while the
  // notice of the failed refusal is still on the screen.
  await host.fail({
    request: 'ReactCalendarMutation',
    kind: 'graphql-error',
    value: { message: 'internal error' },
    times: 1,
  });
  await sidebar.button('Отклонить').click();
  await retry.waitFor();
  await sidebar.button('Принять').click();
  await expect(sidebar.calendar('Отпуска')).toBeChecked();
  await retry.click();
  await expect(retry).toHaveCount(0);
  // Two requests are expected: the refusal that failed and the acceptance. A third would mean that
  // the old button had sent the refusal again, over the newer answer.
  const answers = (await host.read('request')).filter(({ name }) => name === 'ReactCalendarMutation');
  expect(answers).toHaveLength(2);
});

test('calendars and offers are counted once, also while the sidebar stays closed', async ({ page, host }) => {
  await host.change({ features: { 'extended-public-calendars-analytics': true } });
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const count = async (name: string) =>
    (await getStatisticNames(host)).filter((sent) => sent === name).length;
  await phone.open();
  // The first count has to be sent although the sidebar has not been opened yet.
  await expect.poll(() => count('enabled_calendars')).toBe(1);

  await sidebar.open();
  await sidebar.calendar('Работа').uncheck();
  await expect.poll(() => count('enabled_calendars')).toBe(2);
  // Read after the second calendar count has arrived, so neither opening the sidebar nor
  // unchecking a calendar may have counted the offers again.
  expect(await count('needs_action_calendars_count')).toBe(1);
});

test('back closes the sharing card, then the sidebar, and only then leaves', async ({ page, host }) => {
  await host.change({ features: { 'shared-clnd': true } });
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  await phone.open();
  await sidebar.open();
  await expect(phone.toolbar).toHaveText('Настройка календарей');
  await sidebar.share('Работа');

  await phone.pressBack();
  await expect(sidebar.shareCard).toBeHidden();
  await expect(sidebar.panel).toBeVisible();
  await phone.pressBack();
  await expect(sidebar.panel).toBeHidden();
  await expect(phone.toolbar).not.toContainText('Настройка календарей');
  await phone.pressBack();
  // The page answers false when it has used the press itself, here for the card and then for the
  // panel. With nothing left to close it answers true, and the app may leave. Three presses thus
  // give false, false, true.
  await expect.poll(() => getBackAnswers(host)).toEqual([false, false, true]);
});

test("the app's link closes the sidebar, and takes no text along unless the user agrees", async ({
  page,
  host,
}) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const form = new EventPageScreen(phone.calendar);
  await phone.open();
  await sidebar.open();
  await phone.goTo(getEditRoute(await findEvent(host, 'Обед с Олегом')));
  await form.title.fill('Ужин');
  await expect(sidebar.panel).toBeHidden();

  await phone.goTo('/inbox');
  await form.getButton('Остаться').click();
  await expect(form.title).toHaveValue('Ужин');
  await phone.goTo('/inbox');
  await form.getButton('Уйти').click();
  await expect(phone.toolbar).toContainText('Приглашения');
  // A step back is no link.
  await phone.pressBack();
  // The server's title is back: the typed text was dropped when the user agreed to leave, and
  // returning does not revive it.
  await expect(form.title).toHaveValue('Обед с Олегом');
  // The link that was refused must leave no step of its own in the history, or this press would
  // still end at the form.
  await phone.pressBack();
  await expect(form.title).toHaveCount(0);
});

test("a calendar's link goes only after a confirmation, and the next one is another", async ({
  page,
  host,
}) => {
  await host.change({ features: { 'shared-clnd': true } });
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const link = sidebar.shareCard.getByRole('textbox');
  const access = sidebar.shareCard.getByRole('switch');
  const flipAccess = () => access.locator('..').click();
  await phone.open();
  await sidebar.open();
  await sidebar.share('Работа');
  await expect(link).toHaveValue(/\?calendar=.*work-link/);

  // Keeps the list from being fetched afresh. The card opened again below has to show the switch
  // off without the help of that query.
  const release = await host.hold('CalendarsListQuery');
  await flipAccess();
  await phone.calendar.getByRole('button', { name: 'Отключить', exact: true }).click();
  await expect(phone.calendar.getByRole('alertdialog')).toBeHidden();
  await sidebar.share('Работа');
  await expect(access).not.toBeChecked();
  release();
  // Once the list may arrive, it must not bring the old link back into the card.
  await expect(link).toBeHidden();

  await flipAccess();
  // The new token must be 36 characters, hexadecimal digits and hyphens, up to the end of the
  // address. The old one has other letters and cannot match.
  await expect(link).toHaveValue(/\?calendar=[\da-f-]{36}$/);
});

for (const [mode, features] of Object.entries({
  'without offline mode': {},
  'in offline mode': { 'foundation-enabled': true },
  'in offline mode, local answers first': { 'foundation-enabled': true, 'offline-first': true },
})) {
  test(`opened again, it has the calendars and their links as another device has left them, ${mode}`, async ({
    page,
    host,
  }) => {
    await host.change({ features: { 'shared-clnd': true, ...features } });
    const phone = new Phone(page);
    const sidebar = new Sidebar(phone);
    // Looks the calendar up by the title it has at that moment, so after the first renaming it has
    // to be called by its new title. A title that is not listed would leave the required uid
    // undefined.
    const changeElsewhere = async (title: string, calendar: object) => {
      const { calendars } = await host.runElsewhere<{ calendars: { uid: string; title: string }[] }>(
        '{ calendars { uid title } }',
      );
      await host.runElsewhere(
        'mutation ($uid: UID!, $calendar: UpdateCalendarInput!) { updateCalendar(uid: $uid, calendar: $calendar) { uid } }',
        { uid: calendars.find((listed) => listed.title === title)?.uid, calendar },
      );
    };
    await phone.open();
    await sidebar.open();
    await phone.pressBack();
    await expect(sidebar.panel).toBeHidden();
    await changeElsewhere('Мой календарь', { title: 'Дом' });
    await sidebar.open();
    await expect(sidebar.calendar('Дом')).toBeVisible();

    // Taken for private, it would get a second link, and those who have the first would be locked out.
    await changeElsewhere('Дом', { sharingToken: { token: 'sent-to-friends', access: 'READ' } });
    await sidebar.share('Дом');
    const link = sidebar.shareCard.getByRole('textbox');
    await expect(link).toHaveValue(/sent-to-friends$/);

    // The card may be open already when the link is made.
    const access = sidebar.shareCard.getByRole('switch');
    await phone.pressBack();
    await expect(sidebar.shareCard).toBeHidden();
    await changeElsewhere('Дом', { sharingToken: { token: '', access: 'READ' } });
    await sidebar.share('Дом');
    await expect(access).not.toBeChecked();
    // What the card has asked may still be on its way, and would bring the link before the tap.
    await host.fail({ request: 'CalendarsListQuery', kind: 'hang' });
    // The card is already open and shows no link when another device makes one. The list query
    // hangs, so that query cannot deliver the token; the tap has to find the existing link and not
    // replace it with a new one.
    await changeElsewhere('Дом', { sharingToken: { token: 'sent-to-family', access: 'READ' } });
    await access.locator('..').click();
    await expect(link).toHaveValue(/sent-to-family$/);
  });
}

test('the menu switches views, draws its icons, and the view is remembered', async ({ page, host }) => {
  const phone = new Phone(page);
  // Looks the frame up by name on each call, because opening the phone again may replace it. A
  // missing frame gives undefined, and the poll tries again.
  const getAddress = () => page.frame('calendar')?.url();
  await phone.open();
  await phone.chooseInMenu('День');
  await expect.poll(getAddress).toContain('/day/2027/3/17');
  await expect.poll(async () => (await host.getStore())['super-app-view']).toBe('day');

  await phone.open();
  await expect.poll(getAddress).toContain('/day/');
  await phone.chooseInMenu('Расписание');
  await expect.poll(getAddress).toContain('/agenda/');

  await phone.toolbar.getByRole('button', { name: 'Вид', exact: true }).click();
  const menu = phone.glass.getByRole('navigation', { name: 'Вид' });
  await expect(menu.locator('[aria-current="page"]')).toHaveText('Расписание');
  const icon = menu.getByRole('button', { name: 'Календари' }).locator('img');
  // An image that failed to load has a natural width of 0, so 24 shows that the icon was fetched
  // and decoded and not merely placed.
  await expect(icon).toHaveJSProperty('naturalWidth', 24);
});

test('no way out of a page with unsaved text leads past the question', async ({ page, host }) => {
  await host.change({ features: { 'touch-header-enabled': true } });
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  await phone.open();
  await new AgendaScreen(phone.calendar).open('Обед с Олегом');
  const form = new EventPageScreen(phone.calendar);
  await form.title.fill('Ужин');
  // The ways out are tried one after another on the same unsaved form. Each has to leave the page
  // and its text as they were, or the next one would start from somewhere else.
  for (const leave of [
    () => phone.chooseInMenu('День'),
    () => phone.chooseInMenu('Приглашения'),
    () => sidebar.open().then(() => sidebar.button('Настроить календарь «Работа»').click()),
    () => sidebar.open().then(() => sidebar.button('Добавить календарь: Личные').click()),
    () => form.getButton('Назад').click(),
  ]) {
    await leave();
    await form.getButton('Остаться').click();
    // After one refusal no dialog may remain; a way out that asks twice would leave its second
    // question here.
    await expect(phone.calendar.getByRole('alertdialog')).toHaveCount(0);
    await expect(form.title).toHaveValue('Ужин');
  }
  await sidebar.open();
  await sidebar.button('Настроить календарь «Работа»').click();
  await form.getButton('Уйти').click();

  // Agreeing to leave leads to another form, whose unsaved text must be guarded in the same way,
  // this time against the phone's back button.
  const calendar = new CalendarFormScreen(phone.calendar);
  await calendar.title.fill('Дела');
  await phone.pressBack();
  await form.getButton('Остаться').click();
  await expect(calendar.title).toHaveValue('Дела');
});
