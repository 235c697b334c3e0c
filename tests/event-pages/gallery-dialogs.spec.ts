/*
 * Taps through two dialogs of the gallery's recurrence page, which is opened anew before each
 * test, and checks the text that the page shows once a dialog has handed its result back.
 */
import { expect, test } from '@playwright/test';
import { openGallery } from '../kit/gallery';

// A phone's screens open neither of these two.
test.beforeEach(({ page }) => openGallery(page, 'recurrence'));

test('an answer is given with a comment', async ({ page }) => {
  await page.getByRole('button', { name: 'Отказаться с причиной' }).tap();
  const dialog = page.getByRole('dialog', { name: 'Отказ от события' });
  await dialog.getByText('Все события').tap();
  await dialog.getByPlaceholder('Причина отказа').fill('Уезжаю');
  await dialog.getByRole('button', { name: 'Отказаться' }).tap();
  await expect(page.getByText('ALL: Уезжаю')).toBeVisible();
});

test("a rule of one's own is built and handed back", async ({ page }) => {
  await page.getByRole('button', { name: 'Настроить повторы' }).tap();
  const dialog = page.getByRole('dialog', { name: 'Настройки повторов' });
  await dialog.getByRole('combobox', { name: 'Окончание повторов' }).tap();
  // The option is looked for in the whole page, as its list need not lie inside the dialog.
  await page.getByRole('option', { name: 'раз' }).tap();
  await dialog.getByRole('button', { name: 'Сохранить' }).tap();
  await expect(dialog).toBeHidden();
  // Nobody types the 10 here: the dialog brings it along with "раз".
  await expect(page.getByText('По средам, 10 раз')).toBeVisible();
});
