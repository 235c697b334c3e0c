import type { Locator } from '@playwright/test';
import { openEvent } from '../event-pages/server-events';
import { openSynced, SYNC_FAILURE, switchOnOfflineMode } from '../offline/offline-mode';
import { AttendeesRow } from '../screens/attendees-row';
import { DayScreen } from '../screens/day-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from '../support/calendar-test';

test.use({ viewport: { width: 320, height: 620 } });

/** As the app's web view does for somebody who has set the phone's letters to 200 %: all sizes of text grow, no others. */
test.beforeEach(async ({ page, host }) => {
  await host.change({ appConfig: { 'qa-enabled': false } });
  const sizes = /((?:font[_-]size|line[_-]height)[\w-]*:\s*)(\d+)px/g;
  await page.route('**/*.css', async (route) => {
    const response = await route.fetch();
    const body = (await response.text()).replace(sizes, (_, name, px) => `${name}${2 * px}px`);
    await route.fulfill({ response, body });
  });
});

test.afterEach(({ page }) => page.unrouteAll({ behavior: 'ignoreErrors' }));

const isWhole = (text: Locator) =>
  text.evaluate((element) => element.clientWidth > 0 && element.scrollWidth <= element.clientWidth);

test('an event says who invites and in which calendar it is', async ({ page, host }) => {
  await openEvent(page, host, 'Показ новой версии');
  const form = new EventPageScreen(page).form;
  await expect.poll(() => isWhole(new AttendeesRow(page).chips.getByText('Олег Белов'))).toBe(true);
  await expect.poll(() => isWhole(form.getByText('Мой календарь', { exact: true }))).toBe(true);
});

test('a guest can read the whole address', async ({ page, host }) => {
  const event = {
    uid: 'FAR-AWAY',
    title: 'Юбилей',
    description: '',
    from: '2027-03-18T15:00:00+03:00',
    to: '2027-03-18T18:00:00+03:00',
    location: { description: 'Кафе «Мельница», ул. Большая Садовая, дом 12, корпус 3, 2-й этаж' },
    attendees: [{ email: host.email, role: 'REQUIRED' }],
  };
  const creation = 'mutation ($event: EventInput!) { createEvent(event: $event) { uid } }';
  await host.runElsewhere(creation, { event }, 'darya.zimina@korvalo.example');
  await openEvent(page, host, event.title);
  const { place } = new EventPageScreen(page);
  await expect(place).toHaveValue(event.location.description);
  await expect.poll(() => isWhole(place)).toBe(true);
});

test('the mark of the current time shows its first digit', async ({ page }) => {
  await new DayScreen(page).open('2027/3/17');
  await expect(page.getByText(/^12:1\d$/)).toBeInViewport({ ratio: 1 });
});

test('the longest message, that a change has to wait, can be closed', async ({ page, host }) => {
  await switchOnOfflineMode(host, { 'foundation-back-sync-m-rtrs': 1, 'offline-first': true });
  await openSynced(page);
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 404 });
  await openEvent(page, host, 'Обед с Олегом');
  const form = new EventPageScreen(page);
  await form.title.fill('Поздний обед');
  await form.save.click();
  const message = page.getByRole('alert').filter({ hasText: SYNC_FAILURE });
  await expect(message.getByRole('button', { name: 'Закрыть' })).toBeInViewport({
    ratio: 1,
    timeout: 40_000,
  });
});
