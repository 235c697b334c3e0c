/*
 * Creates events through the whole app, from an empty form, a link or a copy, and compares what
 * the server stored with what the user typed. Some tests run in a Phone, which has a calendar
 * frame, pop-ups and its own glass around them; the rest open the page directly. The host sets
 * features, breaks requests with fail until repair, and holds answers until the function that hold
 * returns is called. Such a fault or hold has to be in place before the step that sends the
 * request. Changes from another client arrive through runElsewhere and its helpers.
 */
import { ACCOUNT_ZONE_FEATURES } from '../event-form/open-new-event';
import { AttachmentsScreen } from '../screens/attachments-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { desk, Phone } from '../screens/phone';
import { expectAccessible } from '../support/accessibility';
import { leaveFailingSave } from './leave-failing-save';
import { expect, test } from './pages-test';
import {
  countRequests,
  createElsewhere,
  deleteElsewhere,
  findEvent,
  getEditRoute,
  moveAccount,
  openEvent,
  readEvents,
} from './server-events';

const title = 'Чай с соседями';
/**
 * Which of the two messages appears depends on the kind of fault, so tests that run through
 * several faults accept either.
 */
const failure = /^(Не смогли сохранить событие|Подключитесь к интернету, чтобы сохранить событие)$/;

test.describe('in the phone', () => {
  test.use(desk);

  // The form opens in a pop-up in the first case alone: a tablet keeps it in the calendar's web
  // view even with the pop-up feature on.
  for (const [place, { hasPopups, isTablet }] of Object.entries({
    'in a pop-up': { hasPopups: true, isTablet: false },
    'in the same web view': { hasPopups: false, isTablet: false },
    'in the same web view of a tablet that has pop-ups': { hasPopups: true, isTablet: true },
  })) {
    test(`a tap on the grid leads to an event, ${place}`, async ({ page, host }) => {
      await host.change({
        features: { 'open-in-new-webview-enabled': hasPopups },
        appConfig: { 'qa-enabled': false, 'is-pad': isTablet },
      });
      const phone = new Phone(page);
      await phone.open('/day/2027/3/27');
      const hour = phone.calendar.getByText('15:00', { exact: true });
      await hour.scrollIntoViewIfNeeded();
      const box = await hour.boundingBox();
      if (!box) throw new Error('The grid has no such hour');
      // The label only gives the row. The click lands 180 pixels to the right of the label's left
      // edge, on the grid, and 8 below its middle, which must still count as 15:00.
      await page.mouse.click(box.x + 180, box.y + box.height / 2 + 8);

      const form = new EventPageScreen(hasPopups && !isTablet ? phone.popup : phone.calendar);
      await form.title.fill(title);
      // The trailing space is deliberate: the stored place is expected without it.
      await form.place.fill('Во дворе ');
      await form.save.click();

      await expect(phone.glass.getByText('Событие создано')).toBeVisible();
      await expect(phone.popups).toHaveCount(0);
      await expect(form.title).toHaveCount(0);
      await expect(phone.calendar.getByText(title)).toBeVisible();
      // Taking the rest apart shows that one tap on the button has made one event and no twin.
      const [event, ...others] = await readEvents(host, title);
      expect(others).toEqual([]);
      expect(event?.location?.description).toBe('Во дворе');
      // Comparing moments instead of strings leaves the server free to write the time with another
      // offset.
      expect(new Date(event?.from ?? '')).toEqual(new Date('2027-03-27T15:00+03:00'));
    });
  }

  test('a new event shows, though the network goes as its form closes', async ({ page, host }) => {
    const phone = new Phone(page);
    await phone.open();
    // The calendar must have its events before the network goes, or the later check would fail for
    // want of the first load.
    await expect(phone.calendar.getByText('Обед с Олегом')).toBeVisible();
    await phone.openPopup('/create');
    const form = new EventPageScreen(phone.popup);
    await form.title.fill(title);
    // From here on the calendar cannot fetch its events again, so the new one has to reach it in
    // some other way.
    await host.fail({ request: 'FetchEvents*', kind: 'drop' });
    await form.save.click();
    await expect(phone.popups).toHaveCount(0);
    await expect(phone.calendar.getByText(title)).toBeVisible();
  });

  test('"back" closes an untouched form and leaves the calendar', async ({ page }) => {
    const phone = new Phone(page);
    await phone.open();
    await phone.openPopup('/create');
    // Back must meet a form that is really there, not a pop-up that is still loading.
    await expect(new EventPageScreen(phone.popup).title).toBeVisible();
    await phone.pressBack();
    await expect(phone.popups).toHaveCount(0);
    await expect(phone.calendar.getByText('Обед с Олегом')).toBeVisible();
  });

  for (const operation of ['CreateEvent', 'UpdateEvent']) {
    test(`"back" asks before it closes the web view over "${operation}", which would end with it`, async ({
      page,
      host,
    }) => {
      await host.change({ appConfig: { 'qa-enabled': false, 'app-mode': 'stand-alone' } });
      const phone = new Phone(page);
      await phone.open();
      // The new event takes its title from the address, so nothing is typed into that form; the
      // edit form gets the same title by hand further down. Both cases can then look for one title
      // at the end.
      const route =
        operation === 'CreateEvent'
          ? `/create?title=${encodeURIComponent(title)}`
          : getEditRoute(await findEvent(host, 'Обед с Олегом'));
      await phone.openPopup(route);
      const form = new EventPageScreen(phone.popup);
      // A new event may have got all that it needs from the address.
      if (operation === 'UpdateEvent') await form.title.fill(title);
      const answer = await host.hold(operation);
      await form.save.click();
      // A disabled title shows that the save is under way, so back is pressed while the answer is
      // held and not before the request.
      await expect(form.title).toBeDisabled();
      await phone.pressBack();
      // Its answer would tell, but the server may have it by now.
      const mayAppear = phone.popup.getByText('Событие уже отправлено и может появиться в календаре');
      await expect(mayAppear).toHaveCount(operation === 'CreateEvent' ? 1 : 0);
      await form.getButton('Остаться').click();
      // Staying keeps the web view alive long enough for the answer, after which the pop-up closes
      // by itself.
      answer();
      await expect(phone.popups).toHaveCount(0);
      expect(await readEvents(host, title)).toHaveLength(1);
    });
  }

  test('"back" asks before it drops what no draft can keep', async ({ page, host }) => {
    const phone = new Phone(page);
    await phone.open();
    await phone.openPopup('/create');
    const form = new EventPageScreen(phone.popup);
    await form.title.fill(title);
    // The first question concerns typed text that was not sent yet; staying must leave the title
    // as it was.
    await phone.pressBack();
    await form.getButton('Остаться').click();
    await expect(form.title).toHaveValue(title);
    // Once a save has gone without an answer, the question has to change: it now speaks of what
    // the server may not have managed to save.
    await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
    await form.save.click();
    await expect(phone.popup.getByText(failure)).toBeVisible();
    await phone.pressBack();
    await expect(phone.popup.getByText('если сервер не успел их сохранить')).toBeVisible();
    await form.getButton('Уйти').click();
    await expect(phone.popups).toHaveCount(0);
    // Leaving gives the event up, so none may be found although its request had been sent.
    expect(await readEvents(host, title)).toHaveLength(0);
  });

  test('a form with which the app has started the calendar does not stay there for good', async ({
    page,
  }) => {
    const phone = new Phone(page);
    await phone.open();
    // The form is loaded straight into the calendar's frame, with no pop-up to close. After
    // leaving it, the phone's calendar button must lead to the events and not to the form again.
    await phone.getCalendarFrame().goto('/?action=createEvent');
    const form = new EventPageScreen(phone.calendar);
    await form.title.fill(title);
    await phone.pressBack();
    await form.getButton('Уйти').click();
    await phone.glass.getByRole('button', { name: 'Календарь' }).click();
    await expect(phone.calendar.getByText('Обед с Олегом')).toBeVisible();
  });

  test("a campaign learns of the event though the form's web view closes", async ({ page, host }) => {
    await host.change({ features: { spec_project: true } });
    const phone = new Phone(page);
    await phone.open();
    await phone.openPopup('/create?specProject=gpt');
    const form = new EventPageScreen(phone.popup);
    await form.title.fill(title);
    await form.save.click();
    await expect(phone.popups).toHaveCount(0);
    // There is no polling here: the report has to be out by the time the pop-up is gone, since
    // nothing in it could send one later.
    const reports = (await host.read('request')).filter(({ path }) =>
      path.endsWith('/gamification/promo/set'),
    );
    expect(reports).toHaveLength(1);
  });

  test('a copy of one occurrence is a single event with its words', async ({ page, host }) => {
    await host.change({ features: { 'show-copy-button': true } });
    const phone = new Phone(page);
    await phone.open(getEditRoute(await findEvent(host, 'Зарядка в парке')));
    // The menu is opened in the calendar's frame, but the copy is looked for in a pop-up, hence
    // the second screen object below.
    await new EventPageScreen(phone.calendar).chooseFromMenu('Копировать событие');

    const form = new EventPageScreen(phone.popup);
    // One for the edit page, one for the copy.
    await expect.poll(() => countRequests(host, 'FetchEvent')).toBe(2);
    await expect(form.title).toHaveValue('Зарядка в парке');
    await form.save.click();
    await expect(phone.popups).toHaveCount(0);
    const [copy] = await readEvents(host, 'Зарядка в парке');
    // Both fields must be empty: a rule would make the copy a series again, and a recurrence ID
    // would tie it to an occurrence of one.
    expect(copy).toMatchObject({ recurrenceID: null, recurrence: null });
    expect([new Date(copy?.from ?? ''), new Date(copy?.to ?? '')]).toEqual([
      new Date('2027-03-17T13:00+03:00'),
      new Date('2027-03-17T13:30+03:00'),
    ]);
  });

  for (const [place, isUsual] of [
    ['beside pop-ups, with drafts', true],
    ['in one web view, without drafts', false],
  ] as const) {
    test(`a copy has what a deleted event cannot take, and "back" asks about it (${place})`, async ({
      page,
      host,
    }) => {
      // The two flags go together: where there are no pop-ups there are no drafts either, and that
      // changes who asks the question after back.
      const features = { 'open-in-new-webview-enabled': isUsual, draft_event_enable: isUsual };
      await host.change({ features: { ...features, 'show-copy-button': true, attaches: true } });
      const event = await findEvent(host, 'Обед с Олегом');
      // The file is attached by another client before the page opens, so the form knows it from
      // the server and the copy has to carry it over.
      await host.runElsewhere(
        'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
        {
          uri: { uid: event.uid, calendar: event.calendar.uid },
          event: { attaches: [{ filename: 'Меню.pdf', size: 2000, shareID: 'AbCd/1' }] },
        },
      );
      const phone = new Phone(page);
      await phone.open(getEditRoute(event));
      const form = new EventPageScreen(phone.calendar);
      // This text is typed before the deletion and never saved, so the form is the one place from
      // which the copy can take it.
      await form.description.fill('Столик у окна');
      await deleteElsewhere(host, event);
      // The delivered message makes the page look for changes at once, so that it learns of the
      // deletion while the form is open.
      await phone.getCalendarFrame().evaluate(() => window.hostView?.deliver('Poll'));
      await expect(form.form).toContainText('Если текст нужен, скопируйте его');

      await form.chooseFromMenu('Копировать событие');
      await expect(form.startTime).toHaveValue('13:00');
      await expect(form.description).toHaveText('Столик у окна');
      for (const part of ['Олег Белов', 'Меню.pdf']) await expect(form.form).toContainText(part);
      await phone.pressBack();
      // With drafts the phone's own alert asks and offers not to keep one; without them the form
      // asks whether to leave.
      if (isUsual) await phone.alert.getByRole('button', { name: 'Не сохранять' }).click();
      else await form.getButton('Уйти').click();
      await expect(phone.calendar.getByText('Английский')).toBeVisible();
      await expect(form.form).toHaveCount(0);
    });
  }
});

test('a copy of an event whose save has failed has what was typed', async ({ page, host }) => {
  await host.change({ features: { 'show-copy-button': true } });
  const event = await openEvent(page, host, 'Обед с Олегом');
  const form = new EventPageScreen(page);
  await form.title.fill('Ужин с Олегом');
  await form.place.fill('Дома');
  await leaveFailingSave(form, host);
  // Changing just the hash keeps the page loaded, so the edit form is reached in the same session
  // in which the save failed.
  await page.evaluate((route) => location.assign(`#${route}`), getEditRoute(event));
  await form.chooseFromMenu('Копировать событие');
  // The original lasts an hour.
  await expect(form.endTime).toHaveValue('13:30');
  await form.save.click();
  await expect
    .poll(() => readEvents(host, 'Ужин с Олегом'))
    .toMatchObject([{ location: { description: 'Дома' }, attendeesCount: 2 }]);
  // The failed save must have left the original alone: it still exists under its old title, beside
  // the copy.
  expect(await readEvents(host, 'Обед с Олегом')).toHaveLength(1);
});

test('a late original does not overwrite what was typed into its copy', async ({ page, host }) => {
  const { uid, calendar, description } = await findEvent(host, 'Обсуждение макетов');
  // It arrives in the middle of the typing.
  await host.change({ features: { 'debounce-form-state': 60_000 } });
  // The hold comes before the navigation, because the form asks for the original as soon as it
  // opens.
  const release = await host.hold('FetchEvent');
  await page.goto(`/#/create?eventToCopyUID=${uid}&eventToCopyCalendarUID=${calendar.uid}`);
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  // It would be saved without what has not come yet.
  await expect(form.save).toBeDisabled();
  release();
  await expect(form.description).toHaveValue(/^Макеты: /);
  await form.save.click();
  // The words, calendar and guests come from the original, while the title, by which the event is
  // found, is the typed one.
  await expect
    .poll(() => readEvents(host, title))
    .toMatchObject([{ description, calendar, attendeesCount: 3 }]);
});

test('a copy from a calendar that may only be read is made in another one', async ({ page, host }) => {
  const { uid, calendar } = await findEvent(host, 'Выпуск версии');
  const release = await host.hold('FetchEvent');
  await page.goto(`/#/create?eventToCopyUID=${uid}&eventToCopyCalendarUID=${calendar.uid}`);
  const form = new EventPageScreen(page);
  // The form has its calendar before the copy comes with another one.
  await expect(form.reminders).toBeVisible();
  release();
  await expect(form.title).toHaveValue('Выпуск версии');
  // The new title tells the copy apart from the original, which readEvents would find as well.
  await form.title.fill(title);
  await form.save.click();
  // The other calendar's owner is no guest of it.
  await expect.poll(() => readEvents(host, title)).toMatchObject([{ access: 'FULL', attendeesCount: 1 }]);
});

test('an event whose calendar was deleted elsewhere is made in another one with the next try', async ({
  page,
  host,
}) => {
  await page.goto('/#/create');
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  // The calendar is chosen first and deleted afterwards, so the form sends an event for a calendar
  // that the server no longer has.
  await form.choose(form.calendar, 'Работа');
  await host.runElsewhere('mutation ($uid: String!) { deleteCalendar(uid: $uid) }', { uid: 'WORK' });
  await form.save.click();
  await expect(page.getByRole('alert')).toContainText('Событие можно сохранить в «Мой календарь»');
  // The form must already show the other calendar before the retry, so that the user sees where
  // the event will go.
  await expect(form.form.getByText('Мой календарь').last()).toBeVisible();
  await form.getButton('Повторить').click();
  // As for any event there, since the first calendar had none.
  const reminders = [{ type: 'push', interval: 600 }];
  await expect
    .poll(() => readEvents(host, title))
    .toMatchObject([{ calendar: { title: 'Мой календарь' }, reminders }]);
});

test('so is one whose form was left before the server refused it', async ({ page, host }) => {
  // Starting from the calendar and moving by hash gives back somewhere to return to once the form
  // is left.
  await page.goto('/');
  await page.evaluate(() => location.assign('#/create'));
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  await form.choose(form.calendar, 'Работа');
  await host.runElsewhere('mutation ($uid: String!) { deleteCalendar(uid: $uid) }', { uid: 'WORK' });
  // The refusal is held until the form is gone; the offer to try again then has to appear outside
  // it.
  const answer = await host.hold('CreateEvent');
  await form.save.click();
  await expect(form.title).toBeDisabled();
  await host.deliver('BackPressed');
  await form.getButton('Уйти').click();
  await expect(form.form).toHaveCount(0);
  answer();
  await form.getButton('Повторить').click();
  await expect.poll(() => readEvents(host, title)).toMatchObject([{ calendar: { title: 'Мой календарь' } }]);
});

test("a copy in a colleague's calendar, saved before the calendars came, does not invite the user", async ({
  page,
  host,
}) => {
  await host.change({ features: { 'open-in-new-webview-enabled': false } });
  const [from, to] = ['2027-03-18T10:00:00+03:00', '2027-03-18T11:00:00+03:00'];
  await createElsewhere(host, title, from, to, { calendar: 'PROJECT' });
  const { uid } = await findEvent(host, title);
  // The returned function is dropped on purpose: the calendars do not come at all during this
  // test, and the save has to manage with what the original brought.
  await host.hold('CalendarsQuery');
  const original = new URLSearchParams({ eventToCopyUID: uid, eventToCopyCalendarUID: 'PROJECT' });
  await page.goto(`/#/create?${original}`);
  const form = new EventPageScreen(page);
  await expect(form.title).toHaveValue(title);
  await form.title.fill('Чай с Ольгой');
  await form.save.click();
  await expect(page).toHaveURL(/#\/agenda/);
  // An invitation would stand in the user's own calendar beside it.
  const copies = await readEvents(host, 'Чай с Ольгой');
  // An array in toMatchObject must match in length too, so a second event of this title in another
  // calendar would fail here.
  expect(copies).toMatchObject([{ calendar: { uid: 'PROJECT' }, attendeesCount: 1 }]);
});

test('an event that is saved before the calendars came gets the reminders of its own', async ({
  page,
  host,
}) => {
  await host.change({
    features: { 'open-in-new-webview-enabled': false, superapp_submit_btn_slow_network: true },
  });
  const release = await host.hold('CalendarsQuery');
  await page.goto('/#/create');
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  await form.save.click();
  // The save is waiting for the calendars at this point; sending it now would leave the event
  // without the reminders checked below.
  await expect(form.save).toHaveClass(/loading/);
  release();
  await expect(page).toHaveURL(/#\/agenda/);
  expect(await readEvents(host, title)).toMatchObject([{ reminders: [{ type: 'push', interval: 600 }] }]);
});

for (const [trouble, fault] of Object.entries({
  "a hotel's login page": { kind: 'body', value: '<!doctype html><title>Wi-Fi</title>' },
  'a gateway without its server': { kind: 'status', value: 502 },
  'an empty answer': { kind: 'empty' },
})) {
  test(`a new event whose calendars are lost to ${trouble} says so, and gets them at a tap`, async ({
    page,
    host,
  }) => {
    // Both queries that the form needs get the same fault, which stays until repair, so the first
    // tap on the button fails again.
    await host.fail({ request: 'CalendarsQuery', ...fault });
    await host.fail({ request: 'UserQuery', ...fault });
    await page.goto('/#/create');
    const form = new EventPageScreen(page);
    await form.title.fill(title);
    const retry = form.getButton('Данные не загрузились. Повторить');
    await retry.click();
    // After a failed attempt the button must be usable once more, otherwise the tap after the
    // repair could do nothing.
    await expect(retry).toBeEnabled();
    await host.repair();
    await retry.click();
    await expect(form.save).toHaveText('Сохранить');
    await expect(form.reminders).toBeVisible();
    await form.save.click();
    await expect.poll(() => readEvents(host, title)).toHaveLength(1);
  });
}

test("a save behind a hotel's login page fails at once, and brings the calendar's reminders once there is a network", async ({
  page,
  host,
}) => {
  const features = { 'open-in-new-webview-enabled': false, superapp_submit_btn_slow_network: true };
  await host.change({ features });
  // The pattern catches the requests to the GraphQL address whatever their operation, so the save
  // meets the login page just as the calendars did.
  await host.fail({
    request: '**/calendar/graphql',
    kind: 'body',
    value: '<!doctype html><title>Wi-Fi</title>',
  });
  await page.goto('/#/create');
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  await expect(form.getButton('Данные не загрузились. Повторить')).toBeVisible();
  await form.save.click();
  const failure = page.getByText('Не смогли сохранить событие');
  // Whoever waits for the calendars gives up only after ten seconds.
  await expect(failure).toBeVisible({ timeout: 8000 });
  await expect(form.title).toHaveValue(title);
  await host.repair();
  // Where several buttons match, the last one in the document is taken, since the form has a retry
  // of its own for the missing data.
  await form.getButton('Повторить').last().click();
  await expect(page).toHaveURL(/#\/agenda/);
  expect(await readEvents(host, title)).toMatchObject([{ reminders: [{ type: 'push', interval: 600 }] }]);
});

test('a tap that is to ask for missing data saves nothing when they come just before it', async ({
  page,
  host,
}) => {
  const requests = ['CalendarsQuery', 'UserQuery'];
  for (const request of requests) await host.fail({ request, kind: 'status', value: 502 });
  await page.goto('/#/create');
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  const retry = form.getButton('Данные не загрузились. Повторить');
  // The position is measured while the button is still shown; once the data has come there is
  // nothing left to measure.
  const { x = 0, y = 0 } = (await retry.boundingBox()) ?? {};
  await host.repair();
  // Going offline and back makes the browser report a connection, which prompts the page to load
  // the missing data without a tap.
  await page.context().setOffline(true);
  await page.context().setOffline(false);
  await expect(form.save).toBeEnabled();
  // The tap lands where the retry button was, as from a finger already on its way. Had it saved
  // the event, the place typed afterwards would be missing.
  await page.touchscreen.tap(x + 20, y + 20);
  await form.place.fill('Дома');
  await form.save.click();
  await expect(page).toHaveURL(/#\/agenda/);
  expect(await readEvents(host, title)).toMatchObject([{ location: { description: 'Дома' } }]);
});

test('a copy whose original cannot be had says what it lacks, and gets it with the next try', async ({
  page,
  host,
}) => {
  const { uid, calendar, description } = await findEvent(host, 'Обсуждение макетов');
  // Two failures are used up in turn: the first by the opening of the form, the second by the
  // first retry. The warning therefore comes back, and the second retry succeeds.
  await host.fail({ request: 'FetchEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 2 });
  await page.goto(`/#/create?eventToCopyUID=${uid}&eventToCopyCalendarUID=${calendar.uid}`);
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  const warning = page.getByText('Событие скопировано не полностью');
  await expect(warning).toBeVisible();
  const release = await host.hold('FetchEvent');
  await form.getButton('Повторить').click();
  // A second tap on a warning that is just leaving would ask nothing new.
  await expect(warning).toBeHidden();
  release();
  await form.getButton('Повторить').click();
  await expect(form.description).toHaveValue(/^Макеты: /);
  await expect(warning).toBeHidden();
  await form.save.click();
  await expect.poll(() => readEvents(host, title)).toMatchObject([{ description, calendar }]);
});

test('a retry that waits for a file does not take half a word along', async ({ page, host }) => {
  await host.change({ features: { attaches: true, 'disable-cloud-la': true } });
  await host.fail({ request: 'CreateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  await page.goto('/#/create');
  const form = new EventPageScreen(page);
  await form.title.fill('Чай');
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  // Holding the upload keeps the file unfinished, and the save disabled, while the retry is tapped
  // and the typing goes on.
  const release = await host.holdRequests('**/cloud/api/v1/private/create/**');
  await new AttachmentsScreen(page).attach(['a.txt', 'a']);
  await expect(form.save).toBeDisabled();
  await form.getButton('Повторить').click();
  // The file is done in the middle of a word. A retry that fired at that moment would store "Чай с
  // сос"; the search by prefix would find such an event too.
  await form.title.pressSequentially(' с сос');
  release();
  await expect(form.save).toBeEnabled();
  await form.title.pressSequentially('едями');
  await form.save.click();
  await expect.poll(() => readEvents(host, /^Чай/)).toMatchObject([{ title }]);
});

// One zone lies behind the account's +03:00 and one ahead of it, so a mix-up of the device's clock
// with the account's shows in either direction.
for (const timezoneId of ['America/Los_Angeles', 'Pacific/Auckland']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('a copy starts at the next hour of the account, which is known late', async ({ page, host }) => {
      await host.change({ features: ACCOUNT_ZONE_FEATURES });
      const { uid, calendar } = await findEvent(host, 'Обсуждение макетов');
      // The account's zone is unknown until this is released, so the form must not settle on a
      // time by the device's clock.
      const release = await host.hold('UserQuery');
      await page.goto(`/#/create?eventToCopyUID=${uid}&eventToCopyCalendarUID=${calendar.uid}`);
      const form = new EventPageScreen(page);
      await expect.poll(() => countRequests(host, 'FetchEvent')).toBe(1);
      await expect(form.save).toBeDisabled();
      release();
      await expect(form.description).toHaveValue(/^Макеты: /);
      // 13:00 at +03:00 is 03:00 in Los Angeles and 23:00 in Auckland, so the expected hour can
      // come from the account alone. The half hour is the original's length.
      await expect.poll(() => form.readRange()).toBe('2027-03-17 13:00 – 2027-03-17 13:30');
    });

    test('a link to a new event on a day proposes the next hour of the account', async ({ page, host }) => {
      await host.change({ features: ACCOUNT_ZONE_FEATURES });
      await page.goto(`/#path=${encodeURIComponent('/day/2027/3/20?action=createEvent')}`);
      const form = new EventPageScreen(page);
      // The day comes from the link and the hour from the account's clock; with no original to
      // copy, the event lasts an hour.
      await expect.poll(() => form.readRange()).toBe('2027-03-20 13:00 – 2027-03-20 14:00');
    });

    test('a link to a series ends it on the day that it names, though the account is known late', async ({
      page,
      host,
    }) => {
      await host.change({ features: ACCOUNT_ZONE_FEATURES });
      // By the account's clock it is another day then.
      const hour = timezoneId === 'Pacific/Auckland' ? '08:00' : '20:00';
      const unsaid = { interval: 1, count: null, months: null, monthdays: null, weekdays: null };
      const recurrence = JSON.stringify({ freq: 'DAILY', until: `2027-03-20T${hour}`, ...unsaid });
      const release = await host.hold('UserQuery');
      await page.goto(`/#/create?${new URLSearchParams({ from: `2027-03-18T${hour}`, recurrence })}`);
      const form = new EventPageScreen(page);
      await form.title.fill(title);
      // The label has to name the right day while the account is still unknown, and the stored
      // series must agree with it after the release.
      await expect(form.form.getByText('до 20 марта')).toBeVisible();
      release();
      await form.save.click();
      await expect(page).toHaveURL(/#\/agenda\/2027-03-18/);
      expect((await readEvents(host, title)).map(({ from }) => from)).toEqual(
        [18, 19, 20].map((day) => `2027-03-${day}T${hour}:00+03:00`),
      );
    });

    test('a whole day is stored on its date', async ({ page, host }) => {
      await page.goto('/#/create?fullDay=true&from=2027-03-20T00:00&to=2027-03-21T00:00');
      const form = new EventPageScreen(page);
      await form.title.fill(title);
      await form.save.click();
      const readDays = async () =>
        (await readEvents(host, title)).map(({ from, to }) => [from, to].map(Date.parse));
      // Whole days are kept as midnights in UTC, whatever the device's zone, and the end is the
      // day after the last one. Months count from zero in Date.UTC, so 2 is March.
      await expect.poll(readDays).toEqual([[Date.UTC(2027, 2, 20), Date.UTC(2027, 2, 21)]]);
    });
  });
}

test('a new event has the hours and the last day of its form, though another web view moves the account from zone to zone', async ({
  page,
  host,
}) => {
  await host.change({ features: ACCOUNT_ZONE_FEATURES });
  // The end of the series is a moment with an offset: in Los Angeles it falls at 22:00 on the
  // 19th. Reading it anew after the move would lose the last day.
  const rule = { freq: 'DAILY', interval: 1, until: '2027-03-20T08:00:00+03:00' };
  const unsaid = { count: null, months: null, monthdays: null, weekdays: null };
  const recurrence = JSON.stringify({ ...rule, ...unsaid });
  const times = { from: '2027-03-18T08:00', to: '2027-03-18T09:00' };
  await page.goto(`/#/create?${new URLSearchParams({ ...times, recurrence })}`);
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  await moveAccount(page, host, 'America/Los_Angeles');
  await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
  await form.save.click();
  await expect(page.getByText(failure)).toBeVisible();
  // The account moves again between the failed save and the retry, so the second request must hold
  // the form's hours and not moments worked out for the first.
  await moveAccount(page, host, 'Asia/Vladivostok');
  await host.repair();
  await form.getButton('Повторить').click();
  await expect(page).toHaveURL(/#\/agenda\/2027-03-18/);
  const days = ['2027-03-18', '2027-03-19', '2027-03-20'];
  // All three days start at 08:00 by the zone in which the account has ended up.
  expect((await readEvents(host, title)).map(({ from }) => from)).toEqual(
    days.map((day) => `${day}T08:00:00+10:00`),
  );
});

test('a step back does not bring back the form that an address has filled in, once it is saved', async ({
  page,
  host,
}) => {
  await host.change({ features: { 'open-in-new-webview-enabled': false } });
  await page.goto('/#/day/2027/3/18');
  await expect(page.getByRole('heading', { name: '18 марта, четверг' })).toBeVisible();
  // The link arrives through the hash, as an address for the running app, so the day view of the
  // 18th stays behind it in the history.
  await page.evaluate((address) => {
    location.hash = `path=${encodeURIComponent(address)}`;
  }, `/create?title=${title}&from=2027-03-20T12:00:00.000Z`);
  const form = new EventPageScreen(page);
  await expect(form.title).toHaveValue(title);
  await form.save.click();
  await expect(page).toHaveURL(/#\/day\/2027\/3\/20/);
  await page.goBack();
  // The step back skips the filled form and reaches the day from which the link was opened.
  await expect(page).toHaveURL(/#\/day\/2027\/3\/18/);
});

test.describe('one event comes of', () => {
  test.beforeEach(async ({ page, host }) => {
    await host.change({ features: { 'open-in-new-webview-enabled': false } });
    await page.goto('/#/create');
    await new EventPageScreen(page).title.fill(title);
  });

  // The tests in this group finish on their own last step; this hook then waits for the agenda and
  // does the counting. The prefix covers both titles used here, so a leftover of the first save is
  // counted too.
  test.afterEach(async ({ page, host }) => {
    await expect(page).toHaveURL(/#\/agenda/);
    expect(await readEvents(host, /^Чай/)).toHaveLength(1);
  });

  for (const fault of [
    { kind: 'graphql-error', value: { message: 'refused' } },
    { kind: 'drop' },
    { kind: 'lost-answer' },
  ]) {
    test(`a save that fails by "${fault.kind}" and is tried again`, async ({ page, host }) => {
      const form = new EventPageScreen(page);
      await host.fail({ request: 'CreateEvent', ...fault });
      await form.save.click();
      await expect(page.getByText(failure)).toBeVisible();
      await expect(form.title).toHaveValue(title);
      // The button must recover after the failure, even though the retry below goes through the
      // message.
      await expect(form.save).toBeEnabled();
      await host.repair();
      await form.getButton('Повторить').click();
    });
  }

  test('a save whose answer is lost, and a second one with another title', async ({ page, host }) => {
    const form = new EventPageScreen(page);
    await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
    await form.save.click();
    await expect(page.getByText(failure)).toBeVisible();
    await host.repair();
    // The server may already have the first save, so the new title must end up on that same event;
    // the hook would count a second one.
    await form.title.fill('Чай с друзьями');
    await form.title.press('Enter');
    await expect.poll(() => readEvents(host, 'Чай с друзьями')).toHaveLength(1);
  });

  test('a save that has failed, which no toast says any longer once it is tried again', async ({
    page,
    host,
  }) => {
    await host.change({
      features: { 'open-in-new-webview-enabled': false, 'notify-stack-auto-hide-delay': 600_000 },
    });
    // The features are read when the page loads, and the reload empties the form that the hook had
    // filled.
    await page.reload();
    const form = new EventPageScreen(page);
    await form.title.fill(title);
    await host.fail({ request: 'CreateEvent', kind: 'drop' });
    await form.save.click();
    await expect(page.getByText(failure)).toBeVisible();
    await host.repair();
    // Holding the answer allows a look at the page during the second attempt, before success could
    // clear the message.
    const release = await host.hold('CreateEvent');
    await form.save.click();
    await expect(page.getByText(failure)).toBeHidden();
    release();
  });

  test('a save before the calendars came, whose answer is lost, and one after', async ({ page, host }) => {
    await host.change({
      features: { 'open-in-new-webview-enabled': false, superapp_submit_btn_slow_network: true },
    });
    const calendars = await host.hold('CalendarsQuery');
    await page.reload();
    const form = new EventPageScreen(page);
    await form.title.fill(title);
    await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
    await form.save.click();
    await expect(form.getButton('Повторить')).toBeVisible();
    await host.repair();
    // The calendars come between the two attempts, so the retry may know more than the first
    // request did, and must still not make a second event.
    calendars();
    await expect(form.reminders).toBeVisible();
    await form.getButton('Повторить').click();
  });

  test('a double tap and an Enter after it', async ({ page, host }) => {
    const form = new EventPageScreen(page);
    await expectAccessible(page);
    const release = await host.hold('CreateEvent');
    // The answer is held through both taps and the Enter, which keeps the save unfinished for as
    // long as the extra attempts last.
    await form.save.dblclick();
    await expect(form.save).toHaveClass(/loading/);
    await form.place.press('Enter');
    release();
    await expect(page).toHaveURL(/#\/agenda/);
    // Requests are counted besides events, because a repeated one that the server had merged would
    // not show in the number of events.
    expect(await countRequests(host, 'CreateEvent')).toBe(1);
  });
});
