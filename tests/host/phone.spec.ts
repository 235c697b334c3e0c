/*
 * Checks the `/host/` page, which shows the calendar and its pop-ups as iframes in the glass of a
 * phone. Traffic is tested both ways: `send` presses an example in the panel as if the page had
 * called the phone, and `getHeard` catches what the phone calls in the page. A catch has to be set
 * up before the tap that causes the call and awaited after it. The hook loads the page for each
 * test, so a test that changes features loads it once more.
 */
import type { Page } from '@playwright/test';
import { AgendaScreen } from '../screens/agenda-screen';
import { EventFormScreen } from '../screens/event-form-screen';
import { Phone } from '../screens/phone';
import { expect, TEST_NOW, test } from '../support/calendar-test';
import { tapTwice } from '../support/gestures';

test.use({ viewport: { width: 1280, height: 900 }, isMobile: false, hasTouch: false });

/** Sends an example from the panel, as if the page had. */
async function send(page: Page, title: string): Promise<void> {
  await page.getByRole('tab', { name: 'Send' }).click();
  // The match is exact because names contain one another: "Event" alone would also find "Pop-up:
  // new event".
  await page.getByRole('tabpanel').getByRole('button', { name: title, exact: true }).click();
}

/** The arguments with which the phone next calls this function of the page. */
async function getHeard(page: Page, view: string, name: string): Promise<unknown[]> {
  // The frame has to exist already. For an unknown name `page.frame` gives null and the result
  // falls back to an empty list, which looks like a call without arguments.
  const frame = page.frame(view);
  const heard = await frame?.evaluate(
    (type) =>
      new Promise<unknown[]>((resolve) => {
        // Stands in for the page's own handler, which no longer runs until the frame is loaded
        // anew. Only the first call counts, as a promise resolves once.
        const handler = (...args: unknown[]) => resolve(args);
        // The calendar installs its own handlers again whenever something arrives, and would replace this one.
        Object.defineProperty(window.ExternalRouter, type, { get: () => handler, set() {} });
      }),
    name,
  );
  return heard ?? [];
}

test.beforeEach(async ({ page }) => {
  await page.goto('/host/');
  await expect(page.frameLocator('iframe').getByRole('main')).toBeVisible();
});

test("the app's own add button opens the form over the view", async ({ page }) => {
  const add = page.locator('.title-bar').last().getByRole('button', { name: 'Новое событие' });
  await add.click();
  await expect(page.frameLocator('iframe[name^="popup"]').getByRole('textbox').first()).toBeVisible();
  await expect(add).toBeHidden();
});

test('the add button stands for the day that the agenda shows', async ({ page }) => {
  const phone = new Phone(page);
  await phone.goTo('/agenda/2027-03-25');
  await expect(new AgendaScreen(phone.calendar).chosenDay).toHaveText(/^25 марта/);
  await phone.toolbar.getByRole('button', { name: 'Новое событие' }).click();
  // The date comes from the day chosen in the agenda and not from today.
  await expect(new EventFormScreen(phone.popup).startDate).toHaveValue('2027-03-25');
});

test('without web views for forms the add button leads to one in the calendar itself', async ({
  page,
  host,
}) => {
  // Read by the page as it loads, so `open` must follow.
  await host.change({ features: { 'open-in-new-webview-enabled': false } });
  const phone = new Phone(page);
  await phone.open('/day/2027/3/25');
  const add = phone.toolbar.getByRole('button', { name: 'Новое событие' });
  await add.click();
  // The same screen object, bound to the calendar's frame instead of a pop-up.
  const form = new EventFormScreen(phone.calendar);
  await expect(form.startDate).toHaveValue('2027-03-25');
  await expect(phone.popups).toHaveCount(0);
  // Nothing has been typed, so "back" closes the form at once and raises no alert that would have
  // to be dismissed.
  await phone.pressBack();
  await expect(form.form).toBeHidden();
  await add.click();
  await form.title.fill('Чай');
  await form.save.click();
  await expect(phone.calendar.getByRole('button', { name: /Чай/ })).toBeVisible();
});

test('a double tap that saves an event leaves the tabs below its form alone', async ({ page }) => {
  const phone = new Phone(page);
  await phone.toolbar.getByRole('button', { name: 'Новое событие' }).click();
  const form = new EventFormScreen(phone.popup);
  await form.title.fill('Чай');
  // The second tap waits until the pop-up is gone, so it falls on whatever lies beneath the save
  // button.
  await tapTwice(page, form.save, { share: 0.2, between: () => expect(phone.popups).toHaveCount(0) });
  // Had the second tap reached the row of tabs, another one would be current now.
  await expect(phone.glass.getByRole('button', { name: 'Календарь' })).toHaveAttribute(
    'aria-current',
    'page',
  );
  await expect(phone.calendar.getByRole('button', { name: /Чай/ })).toBeVisible();
});

test('nor does the second tap open what a form uncovers that was long in saving', async ({ page, host }) => {
  const phone = new Phone(page);
  await phone.toolbar.getByRole('button', { name: 'Новое событие' }).click();
  const form = new EventFormScreen(phone.popup);
  await form.title.fill('Чай');
  // Keeps the request waiting until `release` is called, so the form stays open long after the
  // tap.
  const release = await host.hold('CreateEvent');
  await form.save.click();
  const covers = phone.glass.locator('.tapped');
  // While the form is still saving nothing is covered; the cover comes only when the form goes.
  await expect(covers).toHaveCount(0);
  // The second for which the place is covered begins, and does not end.
  const session = await page.context().newCDPSession(page);
  await session.send('Animation.enable');
  // A rate of 0 freezes animations, so the cover cannot expire before it is counted. This has to
  // be set before the release, or the time might already be running.
  await session.send('Animation.setPlaybackRate', { playbackRate: 0 });
  release();
  await expect(phone.popups).toHaveCount(0);
  await expect(covers).toHaveCount(1);
});

test('draws the toolbar that the page describes, and taps reach the page', async ({ page }) => {
  // The calendar describes its own toolbar again whenever something arrives, and would replace the example.
  await page
    .frame('calendar')
    ?.evaluate(() => Object.assign(window.CalendarJsBridge ?? {}, { onLayoutChange() {} }));
  await send(page, 'Views and dates');
  const bar = page.locator('.title-bar');

  // Left without `await` on purpose: the promise settles only when the tap below makes the phone
  // call the handler, and waiting here would block the test.
  const chosen = getHeard(page, 'calendar', 'remoteLayoutHandler1');
  await bar.getByRole('button', { name: 'День' }).click();
  await page.getByRole('menuitemradio', { name: 'Расписание' }).click();
  // An empty list means that the handler was called, and without arguments.
  expect(await chosen).toEqual([]);

  const picked = getHeard(page, 'calendar', 'SetSelectedDate');
  await bar.getByRole('button', { name: /Выбрать дату/ }).click();
  await page.getByRole('button', { name: 'Следующий месяц' }).click();
  await page.getByRole('dialog').getByRole('button', { name: /^15 / }).click();
  const [seconds] = (await picked) as [number];
  // The phone gives seconds while `Date` takes milliseconds.
  const day = new Date(seconds * 1000);
  // The 15th of the month after the tests' today, so 15 April for a day in March. In December the
  // month becomes 12, which `Date` carries over into January.
  const next = new Date(new Date(TEST_NOW).getFullYear(), new Date(TEST_NOW).getMonth() + 1, 15);
  expect([day.getMonth(), day.getDate()]).toEqual([next.getMonth(), 15]);

  const opened = getHeard(page, 'calendar', 'remoteLayoutHandler5');
  await bar.getByRole('button', { name: 'Вид' }).click();
  await page
    .getByRole('navigation', { name: 'Вид' })
    .getByRole('button', { name: /Приглашения/ })
    .click();
  expect(await opened).toEqual([]);
});

test('stacks pop-ups: the page beneath is hidden, hears of the closing and shows its toast', async ({
  page,
}) => {
  // Gives undefined when the frame is missing, which fails both the check for true and the one for
  // false.
  const isHidden = () => page.frame('calendar')?.evaluate(() => document.hidden);
  await send(page, 'Pop-up: new event');
  const popup = page.frameLocator('iframe[name^="popup"]');
  await expect(popup.getByRole('main')).toBeVisible();
  expect(await isHidden()).toBe(true);

  // Sent while the pop-up covers the calendar, so the toast has to wait until the pop-up is gone.
  await send(page, 'Toast beneath');
  await expect(page.getByText('Событие удалено')).toBeHidden();
  const polled = getHeard(page, 'calendar', 'Poll');
  await send(page, 'Leave the screen');
  // Once `Poll` has arrived, the calendar has heard of the closing and its state can be read.
  await polled;
  await expect(page.getByText('Событие удалено')).toBeVisible();
  expect(await isHidden()).toBe(false);
  // The closed pop-up is removed from the document and not just hidden.
  await expect(page.locator('iframe')).toHaveCount(1);
});

test('takes the theme of the desk, and leads to the gallery', async ({ page }) => {
  await page.emulateMedia({ colorScheme: 'dark' });
  await page.reload();
  // Just after the reload the frame may have no body yet; the guard then yields null, and the
  // caller polls until the colour is there.
  const pageBackground = () =>
    page.frame('calendar')?.evaluate(() => document.body && getComputedStyle(document.body).backgroundColor);
  await expect(page.locator('.glass')).toHaveCSS('background-color', 'rgb(25, 25, 26)');
  await expect.poll(pageBackground).toBe('rgb(25, 25, 26)');

  await expect(page.getByRole('link', { name: /Gallery/ })).toHaveAttribute('href', '/host/gallery/');
  await page.goto('/host/gallery');
  await expect(page.getByRole('switch', { name: 'Тёмное оформление' })).toBeChecked();
});

test('an alert runs the action of its button, and an error screen loads the page anew', async ({ page }) => {
  await send(page, 'Alert with two buttons');
  // Set up before the button is pressed, since its action follows the tap directly.
  const deleted = getHeard(page, 'calendar', 'remoteAdhocHandler123');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Удалить' }).click();
  expect(await deleted).toEqual([]);
  await expect(page.getByRole('alertdialog')).toBeHidden();

  await send(page, 'Error screen');
  // Registered before the click, or a quick navigation would be over by the time the test waits
  // for it.
  const reloaded = page.waitForEvent('framenavigated');
  await page.getByRole('alert').getByRole('button', { name: 'Повторить' }).click();
  await reloaded;
  await expect(page.frameLocator('iframe').getByRole('main')).toBeVisible();
  await expect(page.getByText('Failed to load calendar')).toBeHidden();
});

test("sends the page records of the page's own", async ({ page }) => {
  await send(page, 'Event');
  const title = page.frameLocator('iframe[name="calendar"]').getByRole('textbox').first();
  await expect(title).toHaveValue('Разбор договора');
});

test('saves a file under the name that the server gives it, and tells of a failure', async ({ page }) => {
  // `void` drops the result of `say`, so `evaluate` returns at once and does not wait for the
  // download.
  const download = (url: string) =>
    page
      .frame('calendar')
      ?.evaluate((address) => void window.hostView?.say('DownloadFile', { url: address }), url);
  const saved = page.waitForEvent('download');
  await download('/host/cloud/archive?name=Бумаги&id=Ab12/договор');
  // The name is the `name` parameter of the address with `.zip` added, and neither the last part
  // of the path nor the `id`.
  expect((await saved).suggestedFilename()).toBe('Бумаги.zip');
  await expect(page.getByText('Файл сохранён: Бумаги.zip')).toBeVisible();
  await download('/host/letter-files/gone');
  await expect(page.getByText('Не удалось скачать файл')).toBeVisible();
});

test('shows the pages of other services to which the calendar leads', async ({ page, host }) => {
  const mail = page.waitForEvent('popup');
  await page
    .frame('calendar')
    ?.evaluate(() => void window.open(`https://${location.host}/compose/?to=a@b.ru`));
  await expect(await mail).toHaveTitle('Новое письмо');

  await host.change({ features: { 'use-2fa-check': true } });
  const value = '{"body":{"twostep_preserve":true,"twostep":false}}';
  // Only one request after the reload gets this body. When the link leads back to the calendar,
  // the question is answered as usual, and the main view can appear.
  await host.fail({ request: '/api/v1/twostep/info', kind: 'body', value, times: 1 });
  await page.reload();
  const calendar = page.frameLocator('iframe[name="calendar"]');
  await calendar.getByRole('link', { name: 'Вернуться в календарь' }).click();
  await expect(calendar.getByRole('main')).toBeVisible();
});
