/*
 * Runs the check for serious accessibility faults over the gallery of controls: first the page as
 * it opens, then each popup and the list of a select. Those exist only once opened, so each is
 * tapped open and awaited, and the check is then limited to it by a selector.
 */
import { expect, test } from '@playwright/test';
import { findSeriousFaults } from '../support/accessibility';
import { openGallery } from './gallery';

for (const appearance of ['light', 'dark']) {
  test(`no control has a serious fault, ${appearance}`, async ({ page }) => {
    test.slow();
    await openGallery(page, '', appearance);
    expect(await findSeriousFaults(page)).toEqual([]);
  });
}

// Each row holds the name of the button, which also names the test, the selector of what it opens,
// and the appearance. Appearances alternate, so the popups cover both without each running twice.
for (const [name, popup, appearance] of [
  ['Лист действий', '[aria-modal]', 'light'],
  ['Выбор', '[aria-modal]', 'dark'],
  ['Фильтры', '[aria-modal]', 'light'],
  ['Вопрос', '[aria-modal]', 'dark'],
  ['Страница', '[aria-modal]', 'light'],
  ['Участники', '.kestoPopover', 'dark'],
] as const) {
  test(`nor has the popup of "${name}"`, async ({ page }) => {
    // Colours can be judged only when the way in is over.
    await page.emulateMedia({ reducedMotion: 'reduce' });
    // Follows the media setting, so that the page already starts with reduced motion.
    await openGallery(page, 'popups', appearance);
    await page.getByRole('button', { name, exact: true }).tap();
    await expect(page.locator(popup)).toBeVisible();
    // Limited to the popup, so that a fault elsewhere in the gallery is not counted against it.
    expect(await findSeriousFaults(page, popup)).toEqual([]);
    await page.keyboard.press('Escape');
    // Closing by Escape is thereby checked for each popup as well.
    await expect(page.locator(popup)).toBeHidden();
  });
}

test('nor has the list of a select', async ({ page }) => {
  await openGallery(page, 'fields');
  await page.getByRole('combobox', { name: 'Напоминание' }).tap();
  await expect(page.getByRole('listbox')).toBeVisible();
  expect(await findSeriousFaults(page, '[role="listbox"]')).toEqual([]);
});
