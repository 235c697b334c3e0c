/*
 * Drives the day view and converts between times of day and places on the grid. The column stands
 * for 24 hours, so a time is a share of its height, and both directions of the conversion rest on
 * that. Navigation, taps and swipes go through the page, while elements are looked up in a root
 * that may be a frame.
 */
import type { FrameLocator, Locator, Page } from '@playwright/test';
import { swipe } from '../support/gestures';

/** The day view: the time grid of one day. */
export class DayScreen {
  readonly scroller: Locator;
  readonly column: Locator;
  readonly cards: Locator;
  readonly fullDayCards: Locator;
  readonly timeLine: Locator;

  constructor(
    private readonly page: Page,
    readonly root: Page | FrameLocator = page,
  ) {
    this.scroller = root.locator('#scrollElement_Id');
    this.column = root.locator('[data-role="column"]');
    this.cards = root.locator('[data-role="event"]');
    this.fullDayCards = root.locator('[data-role="full-day-event"]');
    this.timeLine = root.locator('#today-current-time');
  }

  /** A date as the address has it: "2027/3/17". */
  async open(date: string): Promise<void> {
    await this.page.goto(`/#/day/${date}`);
    await this.column.waitFor();
  }

  getCard(title: string): Locator {
    return this.cards.filter({ hasText: title });
  }

  getFullDayCard(title: string): Locator {
    return this.fullDayCards.filter({ hasText: title });
  }

  /** "2027-03-17" */
  readDay(): Promise<string | null> {
    return this.column.getAttribute('data-day');
  }

  /** The time of day at which an element begins, as the ruler beside it reads. */
  async readTimeAt(element: Locator): Promise<string> {
    // Both boxes are measured from the same viewport, so the scroll position cancels out as long
    // as nothing scrolls between the two readings.
    const [column, box] = await Promise.all([this.column.boundingBox(), element.boundingBox()]);
    if (!column || !box) throw new Error('Not on the grid');
    // Rounded to five minutes, which absorbs borders and fractions of a pixel: 571 px down a
    // column of 1440 px gives 570, read as "09:30".
    const minutes = Math.round((((box.y - column.y) / column.height) * 1440) / 5) * 5;
    return [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');
  }

  /** Brings a time of day such as "09:30" to the top of the screen. */
  async scrollTo(clock: string): Promise<void> {
    await this.column.evaluate((column, share) => {
      const scroller = column.closest('#scrollElement_Id');
      const { top, height } = column.getBoundingClientRect();
      // Scrolls by the distance between the wanted time and the scroller's top edge; near the end
      // of the day the list stops earlier, and the time stays lower on the screen.
      scroller?.scrollBy(0, top + share * height - scroller.getBoundingClientRect().top);
    }, toShareOfDay(clock));
  }

  async tapTime(clock: string): Promise<void> {
    await this.scrollTo(clock);
    // Goes back 100 px, so that the tap doesn't land on the very edge of the scroller.
    await this.scroller.evaluate((scroller) => scroller.scrollBy(0, -100));
    // Measured only after both scrolls, because they move the column.
    const box = await this.column.boundingBox();
    if (box) await this.page.touchscreen.tap(box.x + box.width / 2, box.y + box.height * toShareOfDay(clock));
  }

  swipeToNextDay(): Promise<void> {
    return swipe(this.page, 'left');
  }

  swipeToPreviousDay(): Promise<void> {
    return swipe(this.page, 'right');
  }
}

function toShareOfDay(clock: string): number {
  // "09:30" gives 570 / 1440, about 0.396; a bare "9" counts as 9:00.
  const [hours = 0, minutes = 0] = clock.split(':').map(Number);
  return (hours * 60 + minutes) / 1440;
}
