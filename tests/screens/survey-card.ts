/*
 * Fills in the survey, which lives in an iframe of its own: the frame element is found in the
 * root, and everything else is looked up in its content.
 */
import type { FrameLocator, Locator, Page } from '@playwright/test';

/** The survey in its frame over the calendar. */
export class SurveyCard {
  readonly frame: Locator;
  readonly content: FrameLocator;
  readonly comment: Locator;
  readonly sendButton: Locator;
  readonly closeButton: Locator;
  readonly thanks: Locator;

  constructor(root: Page | FrameLocator) {
    this.frame = root.locator('iframe[data-test-id="csat"]');
    this.content = this.frame.contentFrame();
    this.comment = this.content.getByRole('textbox');
    this.sendButton = this.content.getByRole('button', { name: 'Отправить' });
    this.closeButton = this.content.getByRole('button', { name: 'Закрыть опрос' });
    this.thanks = this.content.getByRole('heading', { name: 'Спасибо за ответ!' });
  }

  async rate(stars: number): Promise<void> {
    // Picks the radio button by its name, so 4 looks for "4 из 5"; a rating already chosen stays
    // chosen.
    await this.content.getByRole('radio', { name: `${stars} из 5` }).check();
  }
}
