import { expect, type Page } from '@playwright/test';

/** One section of the page that shows every control. */
export async function openGallery(page: Page, section: string, appearance = 'light'): Promise<void> {
  await page.goto(`/host/gallery/?section=${section}&appearance=${appearance}`);
  await expect(page.getByRole('heading', { name: 'Контролы' })).toBeVisible();
}

/** Puts the focus on a control as Tab would, so that the page knows of the keyboard. */
export async function tabTo(page: Page, role: 'button' | 'combobox', name: string): Promise<void> {
  const control = page.getByRole(role, { name, exact: true }).first();
  await control.evaluate((element) => {
    const all = Array.from(
      document.querySelectorAll<HTMLElement>('a[href], button, input, select, [tabindex="0"]'),
    );
    const reachable = all.filter((one) => one.tabIndex >= 0 && one.getClientRects().length > 0);
    reachable[reachable.indexOf(element as HTMLElement) - 1]?.focus();
  });
  await page.keyboard.press('Tab');
  await expect(control).toBeFocused();
}
