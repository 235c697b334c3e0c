import type { FrameLocator, Locator, Page } from '@playwright/test';
import { EventFormScreen } from './event-form-screen';

/** The answers to the question which occurrences are meant. */
export const [ONE, LATER, ALL] = ['Только это событие', 'Это и последующие события', 'Все события'] as const;

/** The create or the edit page: the form with what the page puts around it. */
export class EventPageScreen extends EventFormScreen {
  readonly place: Locator;
  /** The card that asks which occurrences are meant. */
  readonly rangeDialog: Locator;

  constructor(private readonly page: Page | FrameLocator) {
    super(page);
    this.place = this.form.getByRole('textbox', { name: 'Место' });
    this.rangeDialog = page.getByRole('dialog').filter({ has: page.getByRole('radiogroup') });
  }

  getButton(name: string): Locator {
    return this.page.getByRole('button', { name, exact: true });
  }

  async chooseFromMenu(action: string): Promise<void> {
    await this.getButton('Другие действия').click();
    await this.getButton(action).click();
  }

  async chooseRange(range: string, button: string): Promise<void> {
    await this.rangeDialog.getByText(range).click();
    await this.rangeDialog.getByRole('button', { name: button }).click();
  }

  /** Saves a change of one time of a series. */
  async saveFor(range: string): Promise<void> {
    await this.save.click();
    await this.chooseRange(range, 'Изменить');
  }
}
