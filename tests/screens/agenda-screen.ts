import type { FrameLocator, Locator, Page } from '@playwright/test';

/** The list of a week's days, in a page or in the phone's web view. */
export class AgendaScreen {
  readonly scroller: Locator;
  readonly rows: Locator;
  readonly pastEventsBar: Locator;
  /** The heading of the chosen day. */
  readonly chosenDay: Locator;
  readonly failure: Locator;
  /** Says that the list may lack events. */
  readonly loadNotice: Locator;

  constructor(private readonly root: Page | FrameLocator) {
    this.scroller = root.locator('#scrollElement_Id');
    this.rows = this.scroller.getByRole('listitem');
    this.pastEventsBar = root.getByRole('button').filter({ hasText: 'Прошедшие события:' });
    this.chosenDay = this.scroller.getByRole('heading').locator('[aria-current]');
    this.failure = root.getByRole('alert').filter({ hasText: 'Не удалось загрузить события' });
    this.loadNotice = root.getByRole('alert').filter({ hasText: 'Загружено не всё' });
  }

  /** The address of the agenda at a moment such as "2027-03-17T12:00+03:00". */
  static getAddress(moment: string): string {
    return `/#/agenda/${Date.parse(moment)}`;
  }

  /** The block of a day such as "17 марта". */
  day(date: string): Locator {
    return this.scroller.locator('section').filter({ has: this.root.getByText(date, { exact: true }) });
  }

  row(title: string, date?: string): Locator {
    return (date ? this.day(date).getByRole('listitem') : this.rows).filter({ hasText: title });
  }

  /** A card of a ready-made event. */
  template(title: string): Locator {
    return this.root.getByRole('button').filter({ hasText: title });
  }

  async open(title: string, date?: string): Promise<void> {
    await this.row(title, date).getByText(title).click();
  }

  async answer(title: string, answer: 'Иду' | 'Не иду' | 'Может быть'): Promise<void> {
    await this.row(title).getByText(answer, { exact: true }).click();
  }

  /** How far below the top of the list's window something stands, in px. */
  async getOffset(target: Locator): Promise<number> {
    const [box, frame] = [await target.boundingBox(), await this.scroller.boundingBox()];
    return box && frame ? Math.round(box.y) - Math.round(frame.y) : Number.NaN;
  }

  getScrollTop(): Promise<number> {
    return this.scroller.evaluate((element) => Math.round(element.scrollTop));
  }

  async scrollBy(distance: number): Promise<void> {
    await this.scroller.evaluate((element, top) => element.scrollBy({ top }), distance);
  }
}
