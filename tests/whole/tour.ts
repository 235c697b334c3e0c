import type { FrameLocator, Locator, Page } from '@playwright/test';
import type { TestHost } from '../support/native-host';

/** A calendar that is open already, in a page of its own or in the phone. */
export interface Tour {
  root: Page | FrameLocator;
  host: TestHost;
  goTo(route: string): Promise<void>;
}

/** Opens a screen, and gives something that only the loaded screen shows. */
export type Stop = (tour: Tour) => Promise<Locator>;
