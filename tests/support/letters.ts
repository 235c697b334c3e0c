import type { Page } from '@playwright/test';

const SIZE = String.raw`(?:\d+px|var\(--(?!divkit)[\w-]+\))`;
const STYLES = new RegExp(`(?<=[{;]\\s*(?:font-size|line-height|font):\\s*(?:\\d+px\\s*/\\s*)?)${SIZE}`, 'g');

/** As the app's web view does for somebody who has set the phone's letters larger: all sizes of text grow, no others. */
export async function enlargeLetters(page: Page, factor: number): Promise<void> {
  const hasStyles = ({ pathname }: URL) => pathname.endsWith('/') || pathname.endsWith('.css');
  await page.context().route(hasStyles, async (route) => {
    // The server may end an idle connection just as it is taken up again.
    const response = await route.fetch({ maxRetries: 2 }).catch(() => undefined);
    if (!response) return route.abort();
    const body = (await response.text()).replace(STYLES, (size) => `calc(${factor}*${size})`);
    await route.fulfill({ response, body });
  });
}
