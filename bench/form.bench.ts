/*
 * Times how long a key takes to reach the screen in the title and the description of the form, and
 * in a bare text area as the yardstick. One page serves all three: the form is measured first,
 * then the page moves to a tiny document with nothing but the text area. `timeKeys` does the same
 * work for each field.
 */
import type { Locator } from '@playwright/test';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { openOurs, slowDown } from './views/phones';
import { withBrowser } from './views/race';

const group = 'from a key to its paint, processor slowed four times';

async function timeKeys(field: Locator): Promise<number> {
  await field.click();
  // The handle refers to the array in the page, which the listener goes on filling. Its contents
  // are fetched after the typing.
  const times = await field.evaluateHandle((element) => {
    const tookMs: number[] = [];
    element.addEventListener('keydown', ({ timeStamp }) =>
      requestAnimationFrame(() => setTimeout(() => tookMs.push(performance.now() - timeStamp))),
    );
    return tookMs;
  });
  // The pause between keys leaves room for one paint to finish before the next key arrives.
  await field.page().keyboard.type('Planning of the spring release with the team', { delay: 150 });
  return getMedian(await times.jsonValue());
}

export function run(): Promise<BenchResult[]> {
  return withBrowser(async (browser, url) => {
    const page = await openOurs(browser, url, []);
    await page.goto(`${url}/#/create`);
    await page.locator('#event-form').waitFor();
    await slowDown(page);
    const title = await timeKeys(page.getByPlaceholder('Придумайте название'));
    const description = await timeKeys(page.getByPlaceholder('Добавьте описание'));

    await page.goto(
      'data:text/html,<meta name="viewport" content="width=device-width"><textarea></textarea>',
    );
    // Asked for again now that the page shows another document, so that the yardstick is measured
    // under the same slowdown as the form.
    await slowDown(page);
    const bare = await timeKeys(page.getByRole('textbox'));

    const note = 'limit 32 ms';
    // The ratios set the browser's own cost apart: 12 ms in the form against 8 ms in the bare area
    // gives 1.5.
    return [
      { group, name: 'a text area alone on a page', medianMs: bare },
      { group, name: "the form's title", medianMs: title, ratio: title / bare, note },
      { group, name: "the form's description", medianMs: description, ratio: description / bare, note },
    ];
  });
}
