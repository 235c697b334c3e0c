/*
 * Hovers over buttons of the gallery and checks the tooltip that stands in for the browser's own
 * display of a title. The tests cover its place, its text when the title changes, and its absence
 * during a drag. They need a mouse, so the touch settings are switched off.
 */
import { expect, type Page, test } from '@playwright/test';
import { openGallery } from '../kit/gallery';

test.use({ isMobile: false, hasTouch: false, viewport: { width: 480, height: 600 } });
test.beforeEach(async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' });
  await openGallery(page, 'styled-title');
});

const getTooltip = (page: Page) => page.getByTestId('styled-title');
const getButton = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a title shows as plain text below its element, inside the screen, and is given back', async ({
  page,
}) => {
  const button = getButton(page, 'Событие');
  await button.hover();
  await expect(getTooltip(page)).toContainText('Обсуждение <b>планов</b> & сроков');
  // The attribute is taken away meanwhile, or the browser would show its own tooltip as well.
  await expect(button).not.toHaveAttribute('title');
  const target = (await button.boundingBox())!;
  // The tooltip hangs 4 px below the button, and x = 8 is where it stops at the left edge of the
  // screen.
  expect(await getTooltip(page).boundingBox()).toMatchObject({ x: 8, y: target.y + target.height + 4 });

  await page.mouse.move(400, 500);
  await expect(getTooltip(page)).toBeHidden();
  await expect(button).toHaveAttribute('title', /^Обсуждение/);
});

test('the tooltip follows a title that changes under the mouse', async ({ page }) => {
  const button = getButton(page, 'Звук');
  await button.hover();
  await expect(getTooltip(page)).toHaveText('Выключить звук');
  await button.click();
  await expect(getTooltip(page)).toHaveText('Включить звук');
  await button.evaluate((element) => element.setAttribute('title', ''));
  await expect(getTooltip(page)).toBeHidden();
});

test('a drag puts the tooltip away until the button is released', async ({ page }) => {
  await getButton(page, 'Снизу').hover();
  await expect(getTooltip(page)).toBeVisible();
  await page.mouse.down();
  await getButton(page, 'Сверху').hover();
  // A hidden tooltip passes the next check at once, so the pause gives a wrongly shown one the
  // time to appear.
  await page.waitForTimeout(600);
  await expect(getTooltip(page)).toBeHidden();
  await page.mouse.up();
  await getButton(page, 'Слева').hover();
  await expect(getTooltip(page)).toHaveText('Подсказка: Слева');
});
