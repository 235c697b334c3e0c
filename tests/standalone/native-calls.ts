import type { Page } from '@playwright/test';

/** The first argument of each call of that name that the page has made of the native side. */
export function getCalls(page: Page, name: string): Promise<unknown[]> {
  return page.evaluate(
    (wanted) => window.nativeCalls.filter((call) => call.name === wanted).map(({ args }) => args[0]),
    name,
  );
}
