import type { Locator, Page } from '@playwright/test';
import { drag, swipe } from '../support/gestures';
import type { TestHost } from '../support/native-host';

interface ToolbarLabel {
  title: string;
  subtitle: string;
  action: { value: string };
}

/** The week or the month above a view, and the label of the native toolbar that belongs to it. */
export class DateStrip {
  readonly root: Locator;
  /** The days that can be seen. */
  readonly days: Locator;
  readonly chosenDay: Locator;
  readonly today: Locator;
  readonly year: Locator;
  /** The floating button over a view that is away from today. */
  readonly backToToday: Locator;

  constructor(
    private readonly page: Page,
    private readonly host: TestHost,
  ) {
    const grid = page.getByRole('group', { name: 'Изменить день' });
    this.root = page.locator('form').filter({ has: grid });
    this.days = grid.getByRole('button');
    this.chosenDay = grid.getByRole('button', { pressed: true });
    this.today = this.root.getByRole('button').filter({ hasText: 'Сегодня' });
    this.year = this.root.getByRole('combobox');
    this.backToToday = page.getByRole('button').filter({ hasText: /^Сегодня \d/ });
  }

  /** By its date, "2027-03-17". */
  day(date: string): Locator {
    const spoken = new Date(date)
      .toLocaleDateString('ru', { dateStyle: 'long', timeZone: 'UTC' })
      .replace(/\sг\.$/, '');
    // Test ids, where they are on, take the place of names.
    return this.root.getByLabel(new RegExp(`, ${spoken}$|-day-${date}$`));
  }

  dots(date: string): Locator {
    return this.day(date).locator('[data-dot]');
  }

  /** From the week to the month, or back. */
  async toggle(): Promise<void> {
    await this.root.getByLabel(/^Показать |^calendar-footer-toggle-/).click();
  }

  async swipe(direction: 'left' | 'right' | 'up' | 'down'): Promise<void> {
    const box = await this.root.boundingBox();
    if (!box) throw new Error('The strip is not shown');
    const [x, y] = [box.x + box.width / 2, box.y + 48];
    if (direction === 'left' || direction === 'right') return swipe(this.page, direction, { x, y });
    const [top, bottom] = [
      { x, y },
      { x, y: y + 120 },
    ];
    await (direction === 'down' ? drag(this.page, top, bottom) : drag(this.page, bottom, top));
  }

  /** "Март 2027" */
  async getTitle(): Promise<string> {
    const label = await this.readLabel();
    return `${label?.title} ${label?.subtitle}`.trim();
  }

  async tapTitle(): Promise<void> {
    await this.host.tap((await this.readLabel())?.action.value ?? '');
  }

  private async readLabel(): Promise<ToolbarLabel | undefined> {
    const sent = (await this.host.getMessages('out')).filter(({ name }) => name === 'onLayoutChange').pop();
    return sent && JSON.parse(String(sent.args[0])).layout.top_bar.title_item;
  }
}
