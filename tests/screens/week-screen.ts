import type { FrameLocator, Locator, Page } from '@playwright/test';
import { drag } from '../support/gestures';

/** Where the first column begins. */
const EDGE_PX = 64;
const STEPS = 10;

/** The week view: a strip of day columns. Days are "2027-03-17". */
export class WeekScreen {
  readonly scroller: Locator;
  readonly captions: Locator;
  readonly todayToast: Locator;

  constructor(
    private readonly page: Page,
    readonly root: Page | FrameLocator = page,
  ) {
    this.scroller = root.locator('#containerGridTouchWeek');
    this.captions = root.locator('[data-role="week-caption-day"]');
    this.todayToast = root.getByRole('button', { name: /^Сегодня/ });
  }

  /** A date as the address has it: "2027/3/17". */
  async open(date: string): Promise<void> {
    await this.page.goto(`/#/week/${date}`);
    await this.scroller.waitFor();
  }

  getCaption(day: string): Locator {
    return this.root.locator(`[data-role="week-caption-day"][data-day="${day}"]`);
  }

  getColumn(day: string): Locator {
    return this.root.locator(`[data-role="column"][data-day="${day}"]`);
  }

  getCard(title: string, day?: string): Locator {
    return (day ? this.getColumn(day) : this.scroller)
      .locator('[data-role="event"]')
      .filter({ hasText: title });
  }

  getFullDayCard(title: string): Locator {
    return this.root.locator('[data-role="full-day-event"]').filter({ hasText: title });
  }

  /** The day that stands exactly at the left edge; none while the strip is between two. */
  readFirstDay(): Promise<string | undefined> {
    return this.captions.evaluateAll(
      (captions, edge) =>
        captions.find((caption) => Math.abs(caption.getBoundingClientRect().left - edge) < 1)?.dataset.day,
      EDGE_PX,
    );
  }

  /** To the left for a negative distance. The speed is in pixels per millisecond. */
  drag(distance: number, speed: number, end?: 'lift' | 'cancel' | 'hold'): Promise<void> {
    const from = { x: distance < 0 ? 330 : 80, y: 420 };
    const clockStepMs = Math.abs(distance) / STEPS / speed;
    return drag(this.page, from, { ...from, x: from.x + distance }, { steps: STEPS, clockStepMs, end });
  }
}
