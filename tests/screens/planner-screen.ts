import { expect, type FrameLocator, type Locator, type Page } from '@playwright/test';

/** The room planner, and the form's row that leads to it. */
export class PlannerScreen {
  readonly panel: Locator;
  readonly prompt: Locator;
  readonly chips: Locator;
  readonly box: Locator;
  readonly done: Locator;

  constructor(private readonly root: Page | FrameLocator) {
    this.panel = root.getByRole('region', { name: 'Переговорные' });
    this.prompt = root.getByRole('button', { name: 'Укажите переговорную' });
    this.chips = root.getByRole('group', { name: 'Переговорные' }).getByRole('button');
    this.box = root.getByRole('slider', { name: 'Время встречи' });
    this.done = this.panel.getByRole('button', { name: 'Готово' });
  }

  getChip(name: string): Locator {
    return this.chips.filter({ hasText: name });
  }

  /** The row of the form that lists a chosen room. */
  getChosen(name: string): Locator {
    return this.root.locator('#event-form').getByRole('button', { name });
  }

  /** Taps a row of the timeline under that hour; 15.5 is half past three. */
  async tapHour(rowName: string, hour: number): Promise<void> {
    const strip = this.panel
      .getByRole('listitem')
      .filter({ hasText: rowName })
      .locator('[data-test-id="confrooms-timesheet-row"]');
    await expect(strip).toBeVisible();
    const width = (await strip.boundingBox())?.width ?? 0;
    const position = { x: 16 + ((width - 32) * (hour - 8)) / 15 + 2, y: 20 };
    // People scroll first, and see what they tap.
    await strip.hover({ position });
    await strip.click({ position });
  }
}
