import type { FrameLocator, Locator, Page } from '@playwright/test';
import { EventPageScreen } from './event-page-screen';

/** The create or the edit page with its rows of files. */
export class AttachmentsScreen extends EventPageScreen {
  readonly terms: Locator;

  constructor(page: Page | FrameLocator) {
    super(page);
    this.terms = page.getByRole('dialog').filter({ hasText: 'Сохраняйте файлы в Облаке' });
  }

  tile(name: string): Locator {
    return this.form.getByRole('listitem').filter({ hasText: name });
  }

  /** By their names. */
  async attach(...files: [name: string, content: string | Buffer][]): Promise<void> {
    const chosen = files.map(([name, content]) => ({
      name,
      mimeType: 'text/plain',
      buffer: Buffer.from(content),
    }));
    await this.form.locator('input[type=file]').setInputFiles(chosen);
  }

  /** For large ones: the browser reads the file itself, while a busy page would take a minute to be handed its bytes. */
  async attachFrom(path: string): Promise<void> {
    await this.form.locator('input[type=file]').setInputFiles(path);
  }

  async open(name: string): Promise<void> {
    await this.tile(name).getByText(name, { exact: true }).click();
  }

  download(name: string): Promise<void> {
    return this.getButton(`Скачать ${name}`).click();
  }

  remove(name: string): Promise<void> {
    return this.getButton(`Удалить ${name}`).click();
  }
}
