import type { Locator, Page } from '@playwright/test';

/** What stands in for a calendar that could not be drawn. */
export class ApologyScreen {
  readonly screen: Locator;
  readonly openCalendar: Locator;
  readonly saveLogs: Locator;

  constructor(page: Page) {
    this.screen = page.getByRole('alert').filter({ hasText: 'Уже чиним' });
    this.openCalendar = this.screen.getByRole('button', { name: 'Открыть календарь' });
    this.saveLogs = this.screen.getByRole('button', { name: 'Сохранить логи' });
  }
}
