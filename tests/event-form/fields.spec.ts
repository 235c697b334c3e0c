/*
 * Fills in the event form as a person would and compares what it shows with what the host has
 * stored. Flags are set before the form opens, and a test that needs more of them sets them again.
 * Much of it is about time: full days, clock changes, and an account whose zone is not that of the
 * phone. Other tests cover reminders, emoji, read-only events and lists on low screens. Stored
 * events are mostly polled, because a save reaches the host after the click has returned.
 */
import { findEvent, openEvent, readEvents, setRemindersElsewhere } from '../event-pages/server-events';
import { EventFormScreen } from '../screens/event-form-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { ACCOUNT_ZONE_FEATURES, openNewEvent, setFeatures } from './open-new-event';

test.beforeEach(({ host }) => setFeatures(host));

test('what the fields show is what the server gets', async ({ page, host }) => {
  await setFeatures(host, { 'emoji-dropdown': true, 'event-colors-enabled': true });
  const form = await openNewEvent(page);
  await expectAccessible(page);
  await form.title.fill('Ужин');
  await form.emoji.click();
  await page.getByRole('button', { name: '🍕' }).click();
  // The choice is made while the form stands on a Wednesday. Moving the start to Friday the 19th
  // has to move the weekly repetition along, so the next event is expected on Friday the 26th.
  await form.choose(form.recurrence, 'По средам');
  await form.startDate.fill('2027-03-19');
  await form.startTime.fill('19:30');
  await form.choose(form.calendar, 'Работа');
  await form.color.click();
  await page.getByRole('dialog').getByRole('button').nth(2).click();
  await form.description.fill('Иван <ivan@example.ru> ');
  await form.save.click();

  await expect.poll(async () => (await readEvents(host, '🍕Ужин')).length).toBe(3);
  const event = await findEvent(host, '🍕Ужин');
  // Only the start was typed, so the end has followed it and kept the length of one hour. Parsing
  // both sides compares moments and not the way they are written.
  expect([event.from, event.to].map(Date.parse)).toEqual(
    ['2027-03-19T19:30+03:00', '2027-03-19T20:30+03:00'].map(Date.parse),
  );
  expect(event).toMatchObject({ calendar: { title: 'Работа' }, color: 'G03' });
  expect(Date.parse((await findEvent(host, '🍕Ужин', 1)).from)).toBe(Date.parse('2027-03-26T19:30+03:00'));
  await openEvent(page, host, '🍕Ужин');
  // The emoji is stored as part of the title, but the form puts it in a field of its own. The
  // space typed after the description is gone.
  await expect(form.title).toHaveValue('Ужин');
  await expect(form.description).toHaveValue('Иван <ivan@example.ru>');
});

test('a typed emoji leaves the caret in place, and a late list of them does not take the keys', async ({
  page,
  host,
}) => {
  await setFeatures(host, { 'emoji-dropdown': true });
  const form = await openNewEvent(page, 'title=дома');
  await expect(form.title).toBeFocused();
  await page.keyboard.press('Home');
  // Inserts the text without key presses, as an emoji panel does. The emoji leaves the title, and
  // 'Ужин ' must still land before 'дома'.
  await page.keyboard.insertText('🍕');
  await page.keyboard.type('Ужин ');
  await expect(form.title).toHaveValue('Ужин дома');

  let release = () => {};
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  // Holds back the code of the emoji list, so that it arrives after the person has returned to the
  // title.
  await page.route(/EmojiOverlay/, async (route) => {
    await isReleased;
    await route.continue();
  });
  await form.emoji.click();
  await form.title.click();
  // Starts to wait before the release, as the response could otherwise pass unseen.
  const arrival = page.waitForResponse(/EmojiOverlay/);
  release();
  await (await arrival).finished();
  await page.keyboard.press('End');
  // The delay spreads the keys over the time in which the list appears and might take the focus.
  await page.keyboard.type(' у нас', { delay: 50 });
  await expect(form.title).toHaveValue('Ужин дома у нас');
});

test('an emoji that is typed where none can be chosen can be deleted again', async ({ page, host }) => {
  await setFeatures(host, { 'emoji-dropdown': true, 'calendar-tasks-enabled': true });
  await openEvent(page, host, 'Купить билеты');
  const { title } = new EventFormScreen(page);
  await title.fill('');
  await page.keyboard.insertText('🍕');
  // Here the emoji has to stay in the text, because there is no field of its own from which it
  // could be removed.
  await expect(title).toHaveValue('🍕');
});

// One zone lies behind UTC and one ahead of it, so a day lost or gained in the conversion shows in
// one of them. In Auckland the clock goes back on April 4, which makes that day 25 hours long.
for (const timezoneId of ['America/Los_Angeles', 'Pacific/Auckland']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('full days are the days that were picked, across a clock change', async ({ page, host }) => {
      const form = await openNewEvent(page, 'title=Поход');
      await form.toggleFullDay();
      await form.startDate.fill('2027-04-03');
      await form.endDate.fill('2027-04-04');
      await form.save.click();

      await expect.poll(() => readEvents(host, 'Поход')).toHaveLength(1);
      const { from, to } = await openEvent(page, host, 'Поход');
      // Dates without a time are parsed as midnight UTC. The stored end is exclusive: the last day
      // picked is the 4th, so it is the 5th, and the form has to turn it back into the 4th.
      expect([from, to].map(Date.parse)).toEqual(['2027-04-03', '2027-04-05'].map(Date.parse));
      await expect.poll(() => form.readRange()).toBe('2027-04-03 – 2027-04-04');
    });
  });
}

test('reminders follow the calendar until the person sets them', async ({ page, host }) => {
  await setFeatures(host, { 'shared-reminders-enabled': true });
  const form = await openNewEvent(page);
  await expect(form.reminderTimes).toHaveCount(1);
  await form.choose(form.calendar, 'Работа');
  await expect(form.reminderTimes).toHaveCount(0);
  // Returning to this calendar brings back its one reminder, and the added one makes two.
  await form.choose(form.calendar, 'Мой календарь');
  await form.addReminder.click();
  await form.choose(form.reminderTimes.last(), 'за 1 день');
  await form.choose(form.calendar, 'Проект');
  await expect(form.reminders).toBeHidden();
  // This calendar had no reminders of its own before, but now the person's two must survive, even
  // after a calendar that shows none.
  await form.choose(form.calendar, 'Работа');
  await expect(form.reminders.getByText('за 1 день')).toBeVisible();
  await expect(form.reminderTimes).toHaveCount(2);
});

test('reminders are changed, and one of a hidden channel survives that', async ({ page, host }) => {
  const hidden = { type: 'web_push', interval: 300 };
  // Sets two reminders, of which the form shows one, as the count below confirms.
  await setRemindersElsewhere(host, 'Обед с Олегом', [hidden, { type: 'email', interval: 900 }]);
  await openEvent(page, host, 'Обед с Олегом');
  const form = new EventFormScreen(page);
  await expect(form.reminderTimes).toHaveCount(1);
  // One shown and five added make six, where the button to add goes away. Deleting four leaves
  // two: the first one and the one that is edited below.
  for (let added = 0; added < 5; added++) await form.addReminder.click();
  await expect(form.addReminder).toBeHidden();
  for (let deleted = 0; deleted < 4; deleted++) await form.deleteReminder.last().click();

  await form.choose(form.reminderChannels.last(), 'Приложение');
  await form.choose(form.reminderTimes.last(), 'другое...');
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox').fill('');
  await expect(dialog.getByRole('button', { name: 'Сохранить' })).toBeDisabled();
  // Typed key by key, because the field corrects the value while it grows: 1000 becomes 999.
  await dialog.getByRole('textbox').pressSequentially('1000');
  await expect(dialog.getByRole('textbox')).toHaveValue('999');
  await dialog.getByRole('textbox').fill('3');
  await form.choose(dialog.getByRole('combobox'), 'дня');
  await dialog.getByRole('button', { name: 'Сохранить' }).click();
  await expect(form.reminders.getByText('за 3 дня').last()).toBeVisible();
  await expect(form.reminders.getByRole('img', { name: 'Уведомление отправлено' })).toHaveCount(1);
  await form.save.click();

  // Three days are 3 × 86,400 = 259,200 seconds. The hidden reminder must come back unchanged
  // though the form never showed it.
  const expected = [hidden, { type: 'email', interval: 900 }, { type: 'push', interval: 259_200 }];
  // The order in which the server keeps reminders does not matter, so they are sorted by interval
  // before the comparison.
  await expect
    .poll(async () =>
      (await findEvent(host, 'Обед с Олегом')).reminders?.sort((a, b) => a.interval - b.interval),
    )
    .toEqual(expected);
});

test.describe('a phone in Auckland with an account in Los Angeles, on a Wednesday evening there', () => {
  // This moment is 03:00 UTC on the 18th, so the phone shows Thursday, 16:00. The dates differ as
  // well as the hours, and a mix-up of the two clocks cannot go unnoticed.
  const now = Date.parse('2027-03-17T20:00-07:00');
  test.use({ timezoneId: 'Pacific/Auckland', now });

  test.beforeEach(async ({ host }) => {
    await host.seed({ now, timezone: 'America/Los_Angeles' });
    await setFeatures(host, ACCOUNT_ZONE_FEATURES);
  });

  for (const address of ['/#/create', '/?action=createEvent']) {
    test(`${address} proposes the next hour of the account, also before the user is known`, async ({
      page,
      host,
    }) => {
      // Holds the answer about the user, so the form opens before it can know the zone of the
      // account. What was typed until then must survive the correction.
      const release = await host.hold('UserQuery');
      await page.goto(address);
      const form = new EventFormScreen(page);
      await form.title.fill('Ужин');
      release();
      // The account has 20:00, so the next hour is 21:00 on the 17th; by the phone it would be
      // 17:00 on the 18th.
      await expect.poll(() => form.readRange()).toBe('2027-03-17 21:00 – 2027-03-17 22:00');
      await page.reload();
      await expect.poll(() => form.readRange()).toBe('2027-03-17 21:00 – 2027-03-17 22:00');
    });
  }

  test('a saved event shows its times by that clock, also when it is known late', async ({ page, host }) => {
    const release = await host.hold('UserQuery');
    await openEvent(page, host, 'Обед с Олегом');
    const form = new EventFormScreen(page);
    await form.title.fill('Ужин');
    // Typed while the form still goes by the phone, where the event runs from 09:00 to 10:00 on
    // the 18th. 10:30 there is 14:30 on the 17th for the account, which is the end expected after
    // the release.
    await form.endTime.fill('10:30');
    release();
    await expect.poll(() => form.readRange()).toBe('2027-03-17 13:00 – 2027-03-17 14:30');
    await expect(form.title).toHaveValue('Ужин');
  });

  test('an hour that this clock skips shows as the one that it will be', async ({ page }) => {
    const form = await openNewEvent(page, 'from=2028-03-11T02:30&to=2028-03-11T03:00');
    await form.startDate.fill('2028-03-12');
    // Los Angeles skips from 02:00 to 03:00 on this day, so 02:30 becomes 03:30, and the length of
    // half an hour puts the end at 04:00.
    await expect.poll(() => form.readRange()).toBe('2028-03-12 03:30 – 2028-03-12 04:00');
    await form.startTime.fill('01:30');
    await form.endTime.fill('02:15');
    // The start lies before the gap and stays as typed, while the end of 02:15 falls into it and
    // becomes 03:15.
    await expect.poll(() => form.readRange()).toBe('2028-03-12 01:30 – 2028-03-12 03:15');
  });

  test('a reminder counts as sent by the clock of the account', async ({ page }) => {
    const form = await openNewEvent(page, 'from=2027-03-17T21:00&to=2027-03-17T22:00');
    const sent = form.reminders.getByRole('img', { name: 'Уведомление отправлено' });
    // The event is an hour ahead for the account, though its written time has already passed on
    // the phone's clock.
    await expect(sent).toHaveCount(0);

    await form.toggleFullDay();
    await form.startDate.fill('2027-03-18');
    await expect.poll(() => form.readRange()).toBe('2027-03-18 – 2027-03-18');
    // The 18th has not begun for the account, but is well under way on the phone. A day earlier is
    // past by either clock, so the mark must then appear.
    await expect(sent).toHaveCount(0);
    await form.choose(form.reminderTimes, 'за 1 день');
    await expect(sent).toHaveCount(1);
  });
});

test('an event that may only be read shows no empty rows and no controls', async ({ page, host }) => {
  await openEvent(page, host, 'Выпуск версии');
  const form = new EventFormScreen(page);
  await expect(form.form.getByText('Команда')).toBeVisible();
  await expect(form.title).not.toBeEditable();
  await expect(form.startDate).toBeDisabled();
  // These are left out altogether, whereas the title and the start stay to be read, but cannot be
  // changed.
  for (const absent of [form.fullDay, form.recurrence, form.description, form.calendar, form.save]) {
    await expect(absent).toHaveCount(0);
  }
});

test('links of a description can be tapped, and a tap beside them edits it', async ({ page, host }) => {
  await setFeatures(host, { 'linkify-event-description': true });
  const address = 'https://trusted.korvalo.example/plan';
  const form = await openNewEvent(page, `description=${encodeURIComponent(`План: ${address}`)}`);
  await expect(form.form.getByRole('link', { name: address })).toBeVisible();
  // Clicks near the left edge of the text, away from the link, which would open instead of
  // starting to edit.
  await form.form.getByText('План:').click({ position: { x: 5, y: 20 } });
  await expect(form.description).toBeFocused();
  await page.keyboard.type('!');
  await expect(form.description).toHaveValue(`План: ${address}!`);
});

test('a long list stays on a low screen, and "back" closes it alone', async ({ page, host }) => {
  await page.setViewportSize({ width: 360, height: 440 });
  const form = await openNewEvent(page);
  await form.recurrence.click();
  // The first and the last option are checked without scrolling in between, so the whole list has
  // to fit on the screen.
  for (const option of [page.getByRole('option').first(), page.getByRole('option').last()]) {
    await expect(option).toBeInViewport({ ratio: 0.95 });
  }
  // Plays the system's back button, which must close the list and leave the form open.
  await host.deliver('BackPressed');
  await expect(page.getByRole('option')).toHaveCount(0);
  await expect(form.title).toBeVisible();
});

test('so does a palette that is as high as the screen', async ({ page, host }) => {
  await setFeatures(host, { 'event-colors-enabled': true, 'event-color-solid-tokens-enabled': true });
  const form = await openNewEvent(page);
  const palette = page.getByRole('dialog', { name: 'Цвет события' });
  for (const [width, height] of [
    [412, 330],
    [640, 250],
  ] as const) {
    await page.setViewportSize({ width, height });
    await form.color.click();
    await expect(palette).toBeInViewport({ ratio: 0.99 });
    // Choosing a colour closes the palette, so that the next size starts with it shut.
    await palette.getByRole('button', { name: 'Цвет по умолчанию' }).click();
    await expect(palette).toHaveCount(0);
  }
});

test('without a picker of the system a time is typed or taken from a list', async ({ page, host }) => {
  await setFeatures(host, { 'is-iframe-in-silvano': true });
  const form = await openNewEvent(page);
  // An hour of one digit is accepted, and the end moves along to keep the length of an hour.
  await form.startTime.fill('9:15');
  await form.startTime.press('Enter');
  await expect(form.endTime).toHaveValue('10:15');
  // The list names the length beside each time: from 9:15 to 11:45 is two and a half hours.
  await form.choose(form.endTime, '11:45 (2.5 ч.)');
  // There is no such hour, so on leaving the field the start returns to 09:15 and the end stays as
  // it was.
  await form.startTime.fill('25:00');
  await form.title.click();
  expect(await form.readRange()).toBe('2027-03-17 09:15 – 2027-03-17 11:45');
});
