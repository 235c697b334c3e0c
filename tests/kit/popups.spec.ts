/*
 * Drives the gallery's popup controls (selects, action sheets, menus, tooltips and dialogs) by
 * touch and by keyboard, and checks what opens, what closes and where the focus lands. Each test
 * opens a gallery page itself, so none rests on the state another has left. The locator helpers
 * look elements up anew at each use, which is why one made before a popup exists still finds it
 * later. Where a plain tap will not do, getBox measures an element and raw touches are sent to
 * coordinates.
 */
import { expect, type Locator, type Page, test } from '@playwright/test';
import { openGallery, tabTo } from './gallery';

const select = (page: Page) => page.getByRole('combobox', { name: 'Напоминание' });
const option = (page: Page, name: string) => page.getByRole('listbox').getByRole('option', { name });
/**
 * Climbs two elements from the one with the test id and reads the text of that container. Another
 * level of nesting in the markup would make this look at the wrong element.
 */
const chosenText = (page: Page) => page.getByTestId('select').locator('xpath=../..');

test('a select by touch', async ({ page }) => {
  await openGallery(page, 'fields');
  await select(page).tap();
  await option(page, 'За день').tap();
  await expect(page.getByRole('listbox')).toBeHidden();
  await expect(chosenText(page)).toContainText('За день');

  await select(page).tap();
  // This option is disabled, and an ordinary tap would wait for it to be enabled until the test
  // ran out of time; force skips that wait. The list closes, yet the earlier choice stands. The
  // two labels cannot be confused, since "За два дня" does not contain "За день".
  await option(page, 'За два дня').tap({ force: true });
  await expect(page.getByRole('listbox')).toBeHidden();
  await expect(chosenText(page)).toContainText('За день');

  await select(page).tap();
  await page.getByRole('heading', { name: 'Поля' }).tap();
  await expect(page.getByRole('listbox')).toBeHidden();
});

test('a select by keyboard', async ({ page }) => {
  await openGallery(page, 'fields');
  await tabTo(page, 'combobox', 'Напоминание');
  await page.keyboard.press('ArrowDown');
  await expect(option(page, 'За 15 минут')).toHaveAttribute('data-hovered', 'true');
  // Up over the first, round to the last, which has to be scrolled to; then past a disabled one.
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('ArrowUp');
  await expect(option(page, 'За неделю')).toBeInViewport({ ratio: 0.9 });
  // From the last option, "За неделю", one step up has to skip the disabled "За два дня" and land
  // on "За день", which Enter then takes.
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Enter');
  await expect(chosenText(page)).toContainText('За день');
  await expect(select(page)).toBeFocused();

  await page.keyboard.press('Space');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('listbox')).toBeHidden();
  await expect(select(page)).toBeFocused();
});

test('a select shows what is chosen where a keyboard leaves it little room', async ({ page }) => {
  await openGallery(page, 'fields');
  const field = page.getByRole('combobox', { name: 'Город' });
  await field.tap();
  await option(page, 'Владивосток').tap();
  // Makes the window as low as an open on-screen keyboard would leave it. The choice is made
  // before that, so the list has to open already scrolled to it.
  await page.setViewportSize({ width: 360, height: 260 });
  await field.tap();
  await expect(option(page, 'Владивосток')).toBeInViewport({ ratio: 0.9 });
});

test('a list that could not be placed for want of a network is placed the next time', async ({ page }) => {
  await openGallery(page, 'fields');
  await page.route(/positioning/i, (route) => route.abort());
  // Starts to listen before the tap; a request that failed at once would otherwise be missed and
  // the wait would never end.
  const failed = page.waitForEvent('requestfailed');
  await select(page).tap();
  await failed;
  // Without the positioning code the list still has to open and take a choice; only its place is
  // wrong.
  await option(page, 'За день').tap();
  await page.unrouteAll();
  await select(page).tap();
  const field = await getBox(select(page));
  // Placing happens some time after opening, so the position is polled. A top edge lower than the
  // field's own shows that the list has been put by its field.
  await expect.poll(async () => (await getBox(page.getByRole('listbox'))).y).toBeGreaterThan(field.y);
});

test('a list whose code could not be had leaves its field closed, and opens the next time', async ({
  page,
}) => {
  // Set before the gallery opens, so that the code cannot arrive early, while the page loads.
  await page.route(/dropdown/i, (route) => route.abort());
  await openGallery(page, 'fields');
  await select(page).tap();
  await expect(select(page)).toHaveAttribute('aria-expanded', 'false');
  await page.unrouteAll();
  // The failed load must not be remembered: this second tap has to ask for the code again and open
  // the list.
  await select(page).tap();
  await option(page, 'За день').tap();
  await expect(chosenText(page)).toContainText('За день');
});

test('Tab leads on from a select in a dialog', async ({ page }) => {
  await openGallery(page, 'recurrence');
  await page.getByRole('button', { name: 'Настроить повторы' }).tap();
  await page.getByRole('combobox', { name: 'Единица повтора' }).focus();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('combobox', { name: 'Окончание повторов' })).toBeFocused();
});

test('a phone gets the select of the platform, a wide screen the drawn one', async ({ page }) => {
  await openGallery(page, 'fields');
  // Both stand in the page; the style sheet hides one.
  const office = page.getByRole('combobox', { name: 'Офис' });
  // A locator by role passes over hidden elements and is resolved at each call. The same one
  // therefore finds the SELECT at phone width and the INPUT at 1280 pixels.
  const getTag = () => office.evaluate(({ tagName }) => tagName);
  expect(await getTag()).toBe('SELECT');
  await page.setViewportSize({ width: 1280, height: 900 });
  expect(await getTag()).toBe('INPUT');
});

test('a searchable select finds, chooses and clears', async ({ page }) => {
  await openGallery(page, 'fields');
  const field = page.getByRole('combobox', { name: 'Город' });
  await field.tap();
  await field.fill('королев');
  await expect(page.getByRole('listbox').getByRole('option')).toHaveCount(1);
  await field.fill('Атлантида');
  await expect(page.getByText('Ничего не найдено')).toBeVisible();
  // Typed in lower case and with "е" for "ё", this must still find "Орёл".
  await field.fill('орел');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page.getByTestId('search-select').locator('xpath=../..')).toContainText('Орёл');
  await field.tap();
  await expect(option(page, 'Орёл')).toBeInViewport({ ratio: 0.9 });
  await page.keyboard.press('Escape');
  // Clearing brings the prompt "Найти город" back into the place where the chosen city stood.
  await page.getByRole('button', { name: 'Очистить поле' }).tap();
  await expect(page.getByTestId('search-select').locator('xpath=../..')).toContainText('Найти город');
});

test('an action sheet by touch', async ({ page }) => {
  await openGallery(page, 'popups');
  const sheet = page.getByRole('dialog', { name: 'Планёрка' });
  await page.getByRole('button', { name: 'Лист действий' }).tap();
  await expect(sheet).toBeInViewport({ ratio: 1 });
  // The page behind must not scroll while the sheet is open. This read does not retry, so it comes
  // after the sheet is wholly in view; the one below likewise waits until the sheet is hidden.
  expect(await page.evaluate(() => document.body.style.overflow)).toBe('hidden');
  await sheet.getByRole('button', { name: 'Изменить' }).tap();
  await expect(sheet).toBeHidden();
  expect(await page.evaluate(() => document.body.style.overflow)).toBe('');

  await page.getByRole('button', { name: 'Лист действий' }).tap();
  await expect(sheet).toBeInViewport({ ratio: 1 });
  // A point above the sheet, on the page behind it. Raw touches wait for nothing, so the sheet has
  // to have come fully into view first.
  await page.touchscreen.tap(200, 100);
  await expect(sheet).toBeHidden();
});

test('an action sheet by keyboard', async ({ page }) => {
  await openGallery(page, 'popups');
  await tabTo(page, 'button', 'Лист действий');
  await page.keyboard.press('Enter');
  const items = page.getByRole('dialog', { name: 'Планёрка' }).getByRole('button');
  await expect(items.first()).toBeFocused();
  // Focus goes round inside the sheet: back from the first button leads to the last, and forward
  // from there to the first again.
  await page.keyboard.press('Shift+Tab');
  await expect(items.last()).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(items.first()).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(items.first()).toBeHidden();
  await expect(page.getByRole('button', { name: 'Лист действий' })).toBeFocused();
});

test('a choice is made once, and a filter is switched once', async ({ page }) => {
  await openGallery(page, 'popups');
  await page.getByRole('button', { name: 'Выбор' }).tap();
  await page.getByText('За 60 минут').tap();
  await expect(page.getByRole('dialog')).toBeHidden();
  await page.getByRole('button', { name: 'Выбор' }).tap();
  await expect(page.getByRole('radio', { name: 'За 60 минут' })).toBeChecked();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toBeHidden();

  await page.getByRole('button', { name: 'Фильтры' }).tap();
  const filter = page.getByRole('button', { name: 'Видеосвязь' });
  // Waits until it has come to rest.
  await filter.tap({ trial: true });
  // Aims at the switch drawn inside the filter's button. If one touch counted both for the switch
  // and for the button, the filter would go on and off again, and aria-pressed would end as false.
  const { x, y, width, height } = await getBox(filter.locator('.kestoSwitch'));
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await expect(filter).toHaveAttribute('aria-pressed', 'true');
});

test('a choice by keyboard', async ({ page }) => {
  await openGallery(page, 'popups');
  await tabTo(page, 'button', 'Выбор');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('radio', { name: 'За 15 минут' })).toBeFocused();
  // Tab must not take the focus out of the group: the two arrow presses after it still move the
  // choice, to "За 5 минут". Arrows alone leave the dialog open; Enter closes it.
  await page.keyboard.press('Tab');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('ArrowDown');
  await expect(page.getByRole('radio', { name: 'За 5 минут' })).toBeChecked();
  await page.keyboard.press('Enter');
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByRole('button', { name: 'Выбор' })).toBeFocused();
});

const explained = (page: Page) => page.getByRole('button', { name: 'Кто видит событие' });
const tooltipOf = (page: Page) => page.getByRole('tooltip').filter({ hasText: 'Видно только вам' });

test('a menu that is closing takes no second tap', async ({ page }) => {
  await openGallery(page, 'popups');
  await page.getByRole('button', { name: 'Участники' }).tap();
  const item = page.getByRole('button', { name: 'Скопировать адреса' });
  await expect(item).toBeInViewport({ ratio: 1 });
  // Runs as one piece inside the page, because a round trip to the test would give the menu time
  // to go away. After the click only pending microtasks get their turn; then the point 20 pixels
  // right and 10 down from the item's corner must no longer hit it. Both removing the item and
  // making it deaf to pointers satisfy this.
  const isStillThere = await item.evaluate(async (element: HTMLElement) => {
    const { left, top } = element.getBoundingClientRect();
    element.click();
    await Promise.resolve();
    return element.isConnected && element.contains(document.elementFromPoint(left + 20, top + 10));
  });
  expect(isStillThere).toBe(false);
});

test('a tooltip by touch', async ({ page }) => {
  await openGallery(page, 'popups');
  const [button, tooltip] = [explained(page), tooltipOf(page)];
  await button.tap();
  await expect(tooltip).toBeVisible();
  await expect(button).toHaveAccessibleDescription(/Видно только вам/);
  await page.getByRole('heading', { name: 'Поверх страницы' }).tap();
  await expect(tooltip).toBeHidden();
});

test('a tooltip by keyboard', async ({ page }) => {
  await openGallery(page, 'popups');
  const [button, tooltip] = [explained(page), tooltipOf(page)];
  await tabTo(page, 'button', 'Кто видит событие');
  await expect(tooltip).toBeVisible();
  // Escape hides the tooltip while its button keeps the focus, so showing it cannot depend on
  // focus alone.
  await page.keyboard.press('Escape');
  await expect(tooltip).toBeHidden();
  await expect(button).toBeFocused();
});

test('a dialog by touch', async ({ page }) => {
  await openGallery(page, 'popups');
  const card = page.getByRole('dialog', { name: 'Обновить часовой пояс?' });
  const open = page.getByRole('button', { name: 'Карточка' });
  await open.tap();
  await card.getByRole('button', { name: 'Закрыть' }).tap();
  await expect(card).toBeHidden();
  await open.tap();
  await expect(card).toBeInViewport({ ratio: 1 });
  await page.touchscreen.tap(200, 100);
  await expect(card).toBeHidden();

  // A short pull springs back, a long one closes.
  await open.tap();
  await expect(card).toBeInViewport({ ratio: 1 });
  await pullDown(page, card, 20);
  await expect(card).toBeInViewport({ ratio: 1 });
  await pullDown(page, card, 120);
  await expect(card).toBeHidden();
});

test('a dialog by keyboard', async ({ page }) => {
  await openGallery(page, 'popups');
  await tabTo(page, 'button', 'Вопрос');
  await page.keyboard.press('Enter');
  const alert = page.getByRole('alertdialog', { name: 'Удалить событие?' });
  await expect(alert.getByRole('button', { name: 'закрыть' })).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(alert.getByRole('button', { name: 'Удалить', exact: true })).toBeFocused();
  // The alert has three stops. From "Удалить" the first Tab goes to the third, and the second
  // comes round to the close button.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await expect(alert.getByRole('button', { name: 'закрыть' })).toBeFocused();
  await page.keyboard.press('Escape');
  await expect(alert).toBeHidden();
  await expect(page.getByRole('button', { name: 'Вопрос' })).toBeFocused();
});

/**
 * Playwright gives null for an element that is not visible; throwing here spares callers the
 * check. The box is that of the moment, so anything still moving has to come to rest first.
 */
async function getBox(locator: Locator) {
  const box = await locator.boundingBox();
  if (!box) throw new Error('Nothing to be seen of it');
  return box;
}

/** Slowly, so that only the way counts. */
async function pullDown(page: Page, card: Locator, distance: number): Promise<void> {
  const { x, y } = await getBox(card);
  // Playwright's touchscreen can only tap, so the drag is sent through the DevTools protocol,
  // which ties this helper to Chromium. A touchEnd must carry an empty list of points.
  const session = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', way: number) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: x + 60, y: y + 12 + way }],
    });
  await send('touchStart', 0);
  // Moves in steps of 10 pixels with 30 ms between them: a pull of 20 makes two moves, one of 120
  // makes twelve. A distance that is no multiple of ten would fall short of its end.
  for (let way = 10; way <= distance; way += 10) {
    await send('touchMove', way);
    await page.waitForTimeout(30);
  }
  await send('touchEnd', distance);
}
