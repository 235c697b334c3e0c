import type { Page, Route } from '@playwright/test';
import type { Dice } from '../../host/offline/random/dice';

type Delivery = () => Promise<void>;

/** Answers of the calendar's server that stay on their way for as long as the test likes. */
export class SlowAnswers {
  private readonly held: Delivery[] = [];
  private isHolding = false;

  constructor(private readonly dice: Dice) {}

  get count(): number {
    return this.held.length;
  }

  async begin(page: Page): Promise<void> {
    await page.route('**/calendar/graphql', (route) => this.take(route).catch(() => undefined));
  }

  /** From now on each answer is held back, or none. */
  toggle(): boolean {
    this.isHolding = !this.isHolding;
    return this.isHolding;
  }

  /** Lets any one of them arrive, whichever was asked for first. */
  async deliverOne(): Promise<void> {
    const [deliver] = this.held.splice(this.dice.below(this.held.length), 1);
    await deliver?.();
  }

  private async take(route: Route): Promise<void> {
    if (!this.isHolding) return route.fallback();
    // The server has done its part by now.
    const response = await route.fetch();
    const isLost = this.dice.percent(20);
    const deliver = () => (isLost ? route.abort() : route.fulfill({ response }));
    // The page that has asked may have gone.
    this.held.push(() => deliver().catch(() => undefined));
  }
}
