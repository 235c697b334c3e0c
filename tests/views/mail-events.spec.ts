/*
 * Opens the list of events from mail at a given moment, with or without a filter in the address,
 * and checks which rows and chips it shows. A filter is set by the address or by a tap on a chip,
 * and the pressed state of the chip tells that it is on. The hook switches the view on before a
 * test loads its page.
 */
import { AgendaScreen } from '../screens/agenda-screen';
import { expect, test } from '../support/calendar-test';

test.beforeEach(({ host }) => host.change({ features: { 'enabled-touch-view-modes': 'mlEvents' } }));

test('a chip narrows the list to its kind', async ({ page, now }) => {
  const list = new AgendaScreen(page);
  await page.goto(`/#/mlevents/${now}?ml-filters=opder`);
  await expect(list.rows).toHaveText([/Доставка заказа/]);
  await page.getByRole('button', { name: 'Записи' }).tap();
  await expect(list.rows).toHaveText([/Приём у врача/]);
  // The second tap lets the chip go, which brings the order back into the list.
  await page.getByRole('button', { name: 'Записи' }).tap();
  await list.open('Доставка заказа');
  await expect(page).toHaveURL(/#\/edit/);
});

test('comes back from an event to where the list was', async ({ page, now }) => {
  const list = new AgendaScreen(page);
  // Low enough that the list has to scroll; at position 0 the comparison below would prove
  // nothing.
  await page.setViewportSize({ width: 412, height: 420 });
  await page.goto(`/#/mlevents/${now}`);
  await list.row('Рейс Москва').evaluate((row) => row.scrollIntoView({ block: 'center' }));
  const position = await list.getScrollTop();
  expect(position).toBeGreaterThan(0);
  await list.open('Рейс Москва');
  // The list has to be gone before the way back, so that its position is restored and not merely
  // kept.
  await expect(list.rows).toHaveCount(0);
  await page.goBack();
  await expect.poll(() => list.getScrollTop()).toBe(position);
});

test('a filter that finds nothing can be cleared', async ({ page }) => {
  await page.goto(`/#/mlevents/${Date.parse('2027-03-25T12:00Z')}?ml-filters=opder`);
  await expect(page.getByText('Здесь появятся ваши заказы')).toBeVisible();
  await page.getByRole('button', { name: 'Заказы', pressed: true }).tap();
  await expect(new AgendaScreen(page).row('Рейс Москва')).toBeVisible();
});

test('the chip of a kind that an address has chosen is in sight', async ({ page, now }) => {
  await page.goto(`/#/mlevents/${now}?ml-filters=others`);
  await expect(page.getByRole('button', { name: 'Другое', pressed: true })).toBeInViewport({ ratio: 1 });
});

test('calendars that cannot be had do not pass for an empty list', async ({ page, host, now }) => {
  const list = new AgendaScreen(page);
  await host.fail({ request: 'CalendarsListQuery', kind: 'empty' });
  await page.goto(`/#/mlevents/${now}`);
  await expect(list.failure).toBeVisible();
  await host.repair();
  const retry = page.getByRole('button', { name: 'Повторить' });
  // They may also come by themselves, and take the button away under the finger.
  await expect(async () => {
    // A tap that misses the vanished button gives up after a second, and the whole block is tried
    // again.
    if (await retry.isVisible()) await retry.tap({ timeout: 1000 });
    await expect(list.row('Доставка заказа')).toBeVisible({ timeout: 2000 });
  }).toPass();
});
