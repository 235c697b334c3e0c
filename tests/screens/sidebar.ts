import type { Locator } from '@playwright/test';
import type { Phone } from './phone';

/** The panel with the user's calendars, reached through the native menu. */
export class Sidebar {
  readonly panel: Locator;
  readonly shareCard: Locator;

  constructor(private readonly phone: Phone) {
    this.panel = phone.calendar.getByRole('dialog', { name: 'Настройка календарей' });
    this.shareCard = phone.calendar.getByRole('dialog', { name: 'Совместный доступ' });
  }

  async open(): Promise<void> {
    await this.phone.chooseInMenu('Календари');
    await this.panel.waitFor();
  }

  /** The box that shows and hides a calendar. */
  calendar(title: string): Locator {
    return this.panel.getByRole('checkbox', { name: title, exact: true });
  }

  button(name: string): Locator {
    return this.panel.getByRole('button', { name, exact: true });
  }

  async share(title: string): Promise<void> {
    await this.button(`Поделиться календарём «${title}»`).click();
    await this.shareCard.waitFor();
  }
}
