/*
 * Taps through the gallery's dialogs and themes; the calendar titles are then read back from the
 * host, not from the page.
 */
import { openGallery } from '../kit/gallery';
import { expect, test } from '../support/calendar-test';

// A phone's screens open none of these.

test('the dialogs create and rename a calendar, and close', async ({ page, host }) => {
  const dialog = page.getByRole('dialog');
  await openGallery(page, 'calendar-dialogs');

  for (const [opener, title, submit] of [
    ['Новый календарь', 'Походы', 'Добавить'],
    ['Настройки календаря', 'Служба', 'Сохранить'],
  ] as const) {
    await page.getByRole('button', { name: opener }).tap();
    await dialog.getByRole('textbox', { name: 'Придумайте название' }).fill(title);
    // An exact name keeps out buttons that merely contain the word, and last() takes the final
    // match in document order.
    await dialog.getByRole('button', { name: submit, exact: true }).last().tap();
    await expect(dialog).toBeHidden();
    expect(JSON.stringify(await host.runElsewhere('{ calendars { title } }'))).toContain(title);
  }
});

test('a chosen theme is ticked alone, and the dark one darkens the page', async ({ page }) => {
  await openGallery(page, 'themes');
  await page.getByRole('button', { name: 'Холмы' }).tap();
  await page.getByRole('button', { name: 'Тёмная' }).tap();
  // The locator takes in any pressed button and the assertion needs a single match, so «Холмы»
  // staying pressed would fail here.
  await expect(page.getByRole('button', { pressed: true })).toHaveAccessibleName('Тёмная');
  await expect(page.getByRole('switch', { name: 'Тёмное оформление' })).toBeChecked();
});
