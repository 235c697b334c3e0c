/*
 * Checks the controls that the phone puts around the calendar: its menu, add button, back button
 * and alert, and the panel's switch for the network. Each test opens the page itself, after the
 * hook has chosen the full profile, and forms are opened by `startEvent`. Only the last test asks
 * the server for its result.
 */
import { readEvents } from '../event-pages/server-events';
import { waitFor } from '../offline/offline-mode';
import { EventFormScreen } from '../screens/event-form-screen';
import { desk, Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';

// What the phone adds to the page, with every feature on.
test.use(desk);
test.beforeEach(({ host }) => host.change({ profile: 'full' }));

async function startEvent(phone: Phone): Promise<EventFormScreen> {
  await phone.toolbar.getByRole('button', { name: 'Новое событие' }).click();
  const form = new EventFormScreen(phone.popup);
  // Waits until the form is drawn, so that callers can read or fill it at once.
  await form.addReminder.waitFor();
  return form;
}

test('the menu leads to the week of the shown day, and "+" proposes that day', async ({ page }) => {
  const phone = new Phone(page);
  await phone.open('/day/2027/3/24');
  await phone.chooseInMenu('Неделя');
  await expect(phone.toolbar.getByRole('button', { name: 'Неделя' })).toBeVisible();
  const form = await startEvent(phone);
  // The 24th is a Wednesday, neither the first day of its week nor the tests' today, so the date
  // can only come from the day shown before the switch.
  expect(await form.readRange()).toBe('2027-03-24 13:00 – 2027-03-24 14:00');
});

test('"back" closes an open list, and pressed again and again throws no form away', async ({ page }) => {
  const phone = new Phone(page);
  await phone.open();
  const form = await startEvent(phone);
  await form.title.fill('Не потерять');
  await form.calendar.click();
  // Four presses in turn: the first closes the list, the second raises the alert, the third
  // dismisses it and the fourth raises it again, with the title still in place.
  await phone.pressBack();
  await expect(phone.popup.getByRole('listbox')).toBeHidden();
  await phone.pressBack();
  await expect(phone.alert).toBeVisible();
  await phone.pressBack();
  await expect(phone.alert).toBeHidden();
  await phone.pressBack();
  await expect(phone.alert).toBeVisible();
  await expect(form.title).toHaveValue('Не потерять');
});

test('a form opened with "No network" knows it, and its event arrives afterwards', async ({ page, host }) => {
  test.slow();
  // Set before the page is opened, so that it starts with these values.
  await host.change({ features: { 'foundation-default-precache-offset': 1, 'foundation-sleep-time': 0 } });
  const phone = new Phone(page);
  await phone.open();
  // Before its first sync the device has no calendars, and without a network a form could only keep a draft.
  await waitFor(phone.getCalendarFrame(), 'isOfflineDataReady');
  await page.getByRole('tab', { name: 'Faults' }).click();
  await page.getByLabel('No network').click();
  await expect(phone.calendar.getByText('Офлайн режим')).toBeVisible();

  const form = await startEvent(phone);
  // Evaluated inside the pop-up's own frame, which was created after the network went; it has to
  // see the loss too.
  expect(await phone.popup.getByRole('main').evaluate(() => navigator.onLine)).toBe(false);
  await form.title.fill('Без сети');
  await form.save.click();
  // The form closes although nothing can reach the server yet.
  await expect(phone.popups).toHaveCount(0);
  await page.getByLabel('No network').click();
  // The second click on the switch brought the network back, and the event is sent some time
  // later, hence the poll. A length of exactly 1 also rules out a duplicate.
  await expect.poll(() => readEvents(host, 'Без сети')).toHaveLength(1);
});
