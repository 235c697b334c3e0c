import type { Page } from '@playwright/test';

/** As the app's web view does for somebody who has set the phone's letters larger: all sizes of text grow, no others. */
export async function enlargeLetters(page: Page, factor: number): Promise<void> {
  const sizes = /((?:font[_-]size|line[_-]height)[\w-]*:\s*)(\d+)px/g;
  await page.route('**/*.css', async (route) => {
    // The server may end an idle connection just as it is taken up again.
    const response = await route.fetch({ maxRetries: 2 });
    const body = (await response.text()).replace(sizes, (_, name, px) => `${name}${factor * px}px`);
    await route.fulfill({ response, body });
  });
}
