/*
 * Takes the calendar away from what it shows while something there is unfinished: a dialog, typed
 * text, a running save, or code and answers still on their way. Events are looked up in the host's
 * data by title and opened through the hash of the address or through a message that the host
 * delivers. The form on the screen then tells which page has won, and the host's events tell what
 * was saved. Where lateness matters, a test holds a file or an answer first, acts, and releases it
 * afterwards.
 */
import type { Page } from '@playwright/test';
import { createOpenPromise } from '@/foundation/async';
import { findEvent, getEditRoute, readEvents } from '../event-pages/server-events';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from '../support/calendar-test';
import { awaitLateEffects } from '../support/gestures';
import { getSentNames } from '../support/journal';
import type { TestHost } from '../support/native-host';
import { dialogFeatures, screenDialogStops } from '../whole/dialog-stops';

/**
 * The host's data must hold events with these titles, as findEvent looks them up by title. The
 * lunch must also stand on the first page, since openForm takes it as the sign that the page is
 * drawn.
 */
const lunch = 'Обед с Олегом';
const lessons = 'Английский';
const contract = 'Разбор договора';

/**
 * Changing the hash loads no new document, so whatever is open or typed stays for the app to deal
 * with. The fragment comes without its "#": "/inbox" gives "#/inbox", and "path=%2Finbox" gives
 * "#path=%2Finbox". The call ends before the app has reacted, so callers must wait for something
 * visible.
 */
const assign = (page: Page, fragment: string) =>
  page.evaluate((hash) => void location.assign(`#${hash}`), fragment);

/** The two ways in which a tapped notification opens an event in the running page. */
const notifications = {
  // The page goes unused, but both ways take the same arguments so that tests can call either
  // through `ways`.
  async message(_page: Page, host: TestHost, title: string) {
    const { uid, calendar } = await findEvent(host, title);
    await host.deliver('OpenEventView', { uid, calendar: calendar.uid });
  },
  // The route is encoded whole, so that a "?" or "&" of its own stays inside the one value of
  // `path`.
  async fragment(page: Page, host: TestHost, title: string) {
    const route = getEditRoute(await findEvent(host, title));
    await assign(page, `path=${encodeURIComponent(route)}`);
  },
};
/**
 * Keeps the order in which the two are written: 0 is the message, 1 the fragment.
 */
const ways = Object.values(notifications);

/**
 * Starts on the first page and not at the form's own address, so that the history has an entry to
 * go back to; the tests of "back" need it. The route is assigned once the lunch is visible, when
 * the app is running. On return the title is loaded, so a caller can fill it without being
 * overwritten by the first load.
 */
async function openForm(page: Page, host: TestHost, title: string, index = 0): Promise<EventPageScreen> {
  const event = await findEvent(host, title, index);
  await page.goto('/');
  await expect(page.getByText(lunch)).toBeVisible();
  await assign(page, getEditRoute(event));
  const form = new EventPageScreen(page);
  await expect(form.title).toHaveValue(title);
  return form;
}

/** Keeps files from the page until the returned function is called. */
async function holdFiles(page: Page, address: RegExp): Promise<() => void> {
  // All matching requests wait for the same promise: one release frees them together, and later
  // ones pass at once. fallback() hands the request to a handler registered earlier, if there is
  // one, which the tutorial test below relies on.
  const { promise: released, resolve: release } = createOpenPromise();
  await page.route(address, async (route) => {
    await released;
    await route.fallback();
  });
  return release;
}

test.describe('on a device in another zone', () => {
  test.use({
    timezoneId: 'Asia/Yekaterinburg',
    contextOptions: { reducedMotion: 'reduce' },
    actionTimeout: 30_000,
  });

  // All the stops share one page and one test, hence the long timeout. For each, a dialog is
  // opened, an event is called up over it, and the dialog must be gone.
  test('a dialog goes with the page that it was opened on', async ({ page, host }) => {
    test.setTimeout(300_000);
    await host.change({ profile: 'full', features: dialogFeatures });
    // Compared with the events after the last stop: no dialog may confirm, change or delete
    // anything by being left.
    const before = await readEvents(host);
    await page.goto('/');
    const form = new EventPageScreen(page);
    const leave = page.getByRole('button', { name: 'Уйти' });
    for (const [index, [id, stop]] of Object.entries(screenDialogStops).entries()) {
      await test.step(id, async () => {
        const sign = await stop({ root: page, host, goTo: (route) => assign(page, route) });
        await expect(sign.filter({ visible: true }).first()).toBeVisible();
        // Stop 0 gets the lunch by message, stop 1 the contract by fragment, stop 2 the lunch
        // again. The target thus differs from that of the stop before, and the title below cannot
        // match by a form left over from it.
        const target = index % 2 ? contract : lunch;
        await ways[index % ways.length]?.(page, host, target);
        // It asks about the whole calendar, and stays above the new page.
        if (id === 'UPDATE_TIMEZONE_SUGGEST') await host.deliver('BackPressed');
        // Some of the others lie over a form in which something was typed.
        await expect(async () => {
          // isVisible() does not wait, and the question may come late or not at all. So each round
          // answers it if it is there, gives the title one second, and otherwise starts over.
          if (await leave.isVisible()) await leave.click();
          await expect(form.title).toHaveValue(target, { timeout: 1000 });
        }).toPass({ timeout: 30_000 });
        await expect(page.getByRole('dialog')).toHaveCount(0);
        // Playwright clicks a field only where it really receives the pointer, so this fails if an
        // unseen layer of the dialog still lies over the form.
        await form.title.click();
      });
    }
    expect(await readEvents(host)).toEqual(before);
  });
});

test('a question whose code comes late does not open over another page', async ({ page, host }) => {
  // Must come before the page is opened, or the files could be loaded before anything holds them.
  const release = await holdFiles(page, /\/js\/(ModalRoots|DeletePopups)\./);
  const form = await openForm(page, host, lessons, 1);
  await form.chooseFromMenu('Удалить');
  await assign(page, '/inbox');
  await expect(page.getByText('Показ новой версии')).toBeVisible();
  // Listening starts before the release; afterwards the response could already have passed.
  const arrived = page.waitForResponse(/\/js\/ModalRoots\./);
  release();
  await arrived;
  // Going back checks the form as well: the question belonged to its earlier visit and may not
  // turn up there either.
  await host.deliver('BackPressed');
  await expect(form.title).toHaveValue(lessons);
  await expect(form.rangeDialog).toHaveCount(0);
});

test('a question whose code cannot be had costs no text, and is asked at the second try', async ({
  page,
  host,
}) => {
  // It may be fetched ahead as soon as the page has nothing else to do.
  await page.route(/\/js\/(ModalRoots|EditPopups)\./, (route) => route.abort());
  const form = await openForm(page, host, lessons, 1);
  await form.title.fill('Немецкий');
  await form.save.click();
  await expect(page.getByRole('alert')).toContainText('Не удалось загрузить');
  await expect(form.title).toHaveValue('Немецкий');
  // From here on the files can be fetched, so the retry gets the question that the first try could
  // not show.
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Повторить' }).click();
  await form.chooseRange('Только это событие', 'Изменить');
  // Exactly one event has the new title: the range chosen leaves the others alone, and the failed
  // first try has saved nothing besides.
  await expect.poll(() => readEvents(host, 'Немецкий')).toHaveLength(1);
});

test('what the native side asks for at once waits for the first screen', async ({ page, host }) => {
  const { uid, calendar } = await findEvent(host, lunch);
  // An init script runs before the scripts of the page, so the setter is in place when the page
  // assigns its bridge.
  await page.addInitScript(
    (payload) => {
      Object.defineProperty(window, 'CalendarJsBridge', {
        configurable: true,
        // Catches the assignment, puts `ask` in place of onAppLoaded in a copy, and turns the
        // property into a plain value, so that later reads get the copy. The redefinition works
        // because the accessor was made configurable.
        set(bridge: Record<string, unknown>) {
          // Runs inside the page's own call of onAppLoaded, sooner than any message sent from the
          // test could arrive.
          const ask = () => {
            window.hostView?.deliver('SetTheme', 'dark');
            window.hostView?.deliver('OpenEventView', payload);
          };
          const value = { ...bridge, onAppLoaded: ask };
          Object.defineProperty(window, 'CalendarJsBridge', { configurable: true, writable: true, value });
        },
      });
    },
    { uid, calendar: calendar.uid },
  );
  await page.goto('/');
  await expect(new EventPageScreen(page).title).toHaveValue(lunch);
  // The theme was sent before the event, and the dark background shows that the first of the two
  // messages was not lost.
  await expect(page.locator('body')).toHaveCSS('background-color', 'rgb(25, 25, 26)');
});

test('of two notifications over an unsaved text the last one counts, and who stays keeps the text', async ({
  page,
  host,
}) => {
  const form = await openForm(page, host, lunch);
  await form.title.fill('Ужин');
  const question = page.getByRole('alertdialog');
  // The order matters: staying keeps the text, so the second round meets the same unsaved form,
  // while leaving gives it up.
  for (const [answer, title] of [
    ['Остаться', 'Ужин'],
    ['Уйти', contract],
  ] as const) {
    await notifications.fragment(page, host, 'Обсуждение макетов');
    await expect(question).toBeVisible();
    // The second question drops the entry of the first.
    const step = page.evaluate(
      () => new Promise<void>((resolve) => addEventListener('popstate', () => resolve(), { once: true })),
    );
    // The wait for popstate is already under way in the page; begun after this line, it could miss
    // the event.
    await notifications.fragment(page, host, contract);
    await step;
    // A tap in whose middle the second question comes is none on it.
    await expect(async () => {
      // The click has one second, so that a button replaced in its midst ends this round and not
      // the test.
      if (await question.isVisible())
        await question.getByRole('button', { name: answer }).click({ timeout: 1000 });
      await expect(question).toHaveCount(0, { timeout: 1000 });
    }).toPass();
    await expect(form.title).toHaveValue(title);
  }
});

test('an event is opened from every page, above the sidebar', async ({ page, host }) => {
  await page.goto('/');
  const form = new EventPageScreen(page);
  const sidebar = page.getByRole('dialog', { name: 'Настройка календарей' });
  await expect(page.getByText(lunch).first()).toBeVisible();
  await host.deliver('ToggleSidebar');
  await expect(sidebar).toBeVisible();
  await assign(page, `path=${encodeURIComponent('/?action=calendar-edit')}`);
  await expect.poll(() => getSentNames(host)).toContain('OpenPopup');
  await expect(sidebar).toBeHidden();
  for (const route of ['/inbox', '/year/2027/3/17', '/calendar/edit/WORK', '/calendars']) {
    for (const notify of ways) {
      await assign(page, route);
      // Both ways open the same lunch, so the form of the round before must be gone first, or the
      // next check would pass on it.
      await expect(form.title).toHaveCount(0);
      await notify(page, host, lunch);
      await expect(form.title, route).toHaveValue(lunch);
      // Within reach of a finger.
      await form.title.click();
    }
  }
});

test('a page with unsaved text is left only if the user agrees', async ({ page, host }) => {
  // The form is the first page loaded, so its history entry has index 0, and a refused page that
  // had been pushed would show as 1.
  await page.goto('/#/calendar/edit/WORK');
  const title = page.getByRole('textbox', { name: 'Придумайте название' });
  const form = new EventPageScreen(page);
  await title.fill('Дела');
  // A third way out, which ignores the arguments that the loop passes and leads to the first page.
  const goHome = () => assign(page, `path=${encodeURIComponent('/')}`);
  for (const notify of [...ways, goHome]) {
    await notify(page, host, lunch);
    await page.getByRole('button', { name: 'Остаться' }).click();
    await expect(page.getByRole('alertdialog')).toHaveCount(0);
    await expect(title).toHaveValue('Дела');
    // The refused page has left nothing in the history.
    await expect.poll(() => page.evaluate(() => history.state.idx)).toBe(0);
  }
  // Nor is it left by what opens above it.
  await assign(page, `path=${encodeURIComponent('/?action=calendar-edit')}`);
  await expect.poll(() => getSentNames(host)).toContain('OpenPopup');
  // The popup was asked for without a question; this one must still come, as the text is unsaved
  // as before.
  await notifications.fragment(page, host, lunch);
  await page.getByRole('button', { name: 'Уйти' }).click();
  await expect(form.title).toHaveValue(lunch);
});

test('the browser\'s own "back" asks, too, and once; a guest who is only typed is reason enough', async ({
  page,
  host,
}) => {
  const form = await openForm(page, host, lunch);
  await awaitLateEffects(page);
  const people = new AttendeesRow(page);
  // The browser's step has already changed the history when the app hears of it, while the native
  // one arrives as a message. Both must end the same.
  const leavings = [() => page.goBack(), () => host.deliver('BackPressed')];
  for (const leave of leavings) {
    await form.title.fill('Ужин');
    await leave();
    await form.getButton('Остаться').click();
    await expect(form.title).toHaveValue('Ужин');
    // Having stayed once must not count as an answer for the next time.
    await leave();
    await form.getButton('Уйти').click();
    await expect(page).toHaveURL(/#\/agenda/);
    await assign(page, getEditRoute(await findEvent(host, lunch)));
    await expect(form.title).toHaveValue(lunch);
  }
  await people.add.click();
  // The name is typed but not confirmed, and the title is untouched since the form was opened, so
  // this alone has to raise the question. After staying, the guest stands there as a chip.
  await people.input.fill('guest@far.example');
  await notifications.message(page, host, contract);
  await form.getButton('Остаться').click();
  await expect(people.getChip('guest@far.example')).toBeVisible();
});

test('a link from the super-app takes no text along unless the user agrees', async ({ page, host }) => {
  await host.change({
    features: {
      'use-zuntal-bridge': true,
      'intercept-deeplink-enabled': true,
      'settings-enabled': true,
      'settings-general-settings-timezone-enabled': true,
    },
  });
  await page.addInitScript(() => {
    const subscribe = async (name: string, open: (event: object) => void) => {
      if (name === 'InterceptDeeplink') Object.assign(window, { openDeeplink: open });
    };
    Object.assign(window, { ZuntalBridge: { send: async () => undefined, subscribe } });
  });
  const follow = (link: string) => page.evaluate((url) => Reflect.get(window, 'openDeeplink')({ url }), link);
  const form = await openForm(page, host, lunch);
  await awaitLateEffects(page);
  await form.title.fill('Ужин');
  // Both links are refused first, so the text must outlive two questions before the last link is
  // let through.
  for (const link of ['/?settings=timezone-settings', '/?action=createEvent&title=Кино']) {
    await follow(link);
    await form.getButton('Остаться').click();
    await expect(form.title).toHaveValue('Ужин');
  }
  await follow('/?action=createEvent&title=Кино');
  await form.getButton('Уйти').click();
  await expect(form.title).toHaveValue('Кино');
});

test('what the app asks for during a save is opened at once', async ({ page, host }) => {
  // The title grows with each save, because the next round must find the event under its new name:
  // the first round saves it with one "!", the second with two.
  let title = contract;
  for (const notify of ways) {
    const form = await openForm(page, host, title);
    // Held before the save is clicked, so that the request is surely unanswered when the
    // notification comes.
    const answer = await host.hold('UpdateEvent');
    title += '!';
    await form.title.fill(title);
    await form.save.click();
    await notify(page, host, lunch);
    // No button is pressed here: text that is being saved must raise no question, even with the
    // answer still held.
    await expect(form.title).toHaveValue(lunch);
    answer();
    await expect.poll(() => readEvents(host, title)).toHaveLength(1);
    // The late answer may store the event, but not move the user away from the lunch.
    await expect(form.title).toHaveValue(lunch);
  }
});

test('a question that ends with its page leads nowhere', async ({ page, host }) => {
  await host.change({ features: { 'open-in-new-webview-enabled': false } });
  const answer = await host.hold('CreateEvent');
  await page.goto(`/#/create?title=${lessons}&from=2027-03-20T12:00:00.000Z`);
  await new EventPageScreen(page).save.click();
  await assign(page, `path=${encodeURIComponent('/inbox')}`);
  await expect(page.getByRole('button', { name: 'Остаться' })).toBeVisible();
  // The save ends while the question is open. The form then leaves for the day of the new event,
  // and the question must go without leading to the inbox.
  answer();
  await expect(page).toHaveURL(/#\/agenda\/2027-03-20/);
  // A step of the history takes a moment.
  await page.waitForTimeout(500);
  // The check above passes at the first match; this one would catch a step that comes after it.
  await expect(page).toHaveURL(/#\/agenda\/2027-03-20/);
});

test('a toast covers neither a menu nor a question', async ({ page, host }) => {
  // Keeps the toast up for a minute, so that it is still there for each check below; the last line
  // makes sure of it.
  await host.change({ features: { 'notify-stack-auto-hide-delay': 60_000 } });
  const form = await openForm(page, host, lessons, 1);
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  await form.title.fill('Немецкий');
  await form.saveFor('Только это событие');
  await expect(page.getByRole('alert')).toContainText('Не смогли сохранить изменения');
  await form.getButton('Другие действия').click();
  // A trial makes all of Playwright's checks, also that the point receives the pointer, without
  // acting. A toast over the button would make it fail.
  await form.getButton('Удалить').hover({ trial: true });
  await form.getButton('Другие действия').click();
  await form.save.click();
  await form.rangeDialog.getByRole('button', { name: 'Изменить' }).hover({ trial: true });
  await notifications.message(page, host, lunch);
  await page.getByText('Изменения на этой странице пропадут').hover({ trial: true });
  await expect(page.getByRole('alert')).toBeVisible();
});

test('a late answer for the link of a letter leaves a form alone', async ({ page }) => {
  // The page has to come up without this answer, so that the user can open and change an event
  // before it arrives.
  const release = await holdFiles(page, /ampToken=/);
  await page.goto('/?action=openEvent&shar_uid=TOKEN');
  await page.getByText(lunch).click();
  const form = new EventPageScreen(page);
  await expect(form.title).toHaveValue(lunch);
  await form.title.fill('Поздний обед');
  const answered = page.waitForResponse(/ampToken=/);
  release();
  // Waits for the whole body, as the response itself is reported once its headers are there.
  await (await answered).finished();
  await form.title.blur();
  await expect(form.title).toHaveValue('Поздний обед');
});

test('the tutorial waits for a new user who has come for an event', async ({ page, host }) => {
  await host.change({ appConfig: { 'skip-tutorial': false } });
  await host.runElsewhere('mutation { updateUser(update: { tutorial: START_SCREEN }) { tutorial } }');
  // The name matters: written in shorthand below, it becomes the field `ampEvent` of the faked
  // answer.
  const ampEvent = await findEvent(host, lunch);
  const form = new EventPageScreen(page);

  await page.goto(`/?uid=${ampEvent.uid}&calendar=${ampEvent.calendar.uid}`);
  await expect(form.title).toHaveValue(lunch);
  // Time enough for the tutorial.
  await page.waitForTimeout(1500);
  await form.title.fill('Поздний обед');

  // Handlers run from the last registered to the first: the request is held by the next one and
  // then falls back to this answer. The other way round, it would be answered at once.
  await page.route(/ampToken=/, (route) => route.fulfill({ json: { data: { ampEvent } } }));
  const releaseLink = await holdFiles(page, /ampToken=/);
  await page.goto('/?action=openEvent&shar_uid=TOKEN');
  await expect(page.getByText(lunch)).toBeVisible();
  await page.waitForTimeout(1500);
  // The tutorial has had its time while the link was unanswered, and the event must still open
  // over the first page.
  releaseLink();
  await expect(form.title).toHaveValue(lunch);
});
