/*
 * Breaks the loaded page on purpose and checks in the host's journal what it reports, and that
 * leaving it unbroken gives a session of another status. The hook opens the calendar before each
 * test, and going to a blank page ends it. Reports arrive in their own time, so the tests poll the
 * journal before they look at details.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../support/calendar-test';

const secret = 'sEcReT0123';

test.beforeEach(async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('main')).toBeVisible();
});

/** Lets the page fail as code in it does: later, with nobody to catch it. */
async function fail(page: Page): Promise<void> {
  await page.evaluate((token) => {
    // Thrown directly, the error would reject the evaluate call instead of going uncaught in the
    // page.
    setTimeout(() => {
      throw new TypeError(`thrown with Bearer ${token}`);
    });
    setTimeout(() => void Promise.reject(new Error('rejected')));
  }, secret);
}

test.describe('a page that throws', () => {
  test.use({ expectedErrors: /^(thrown with|rejected)/ });

  test('an uncaught error arrives once, with the log before it', async ({ page, host }) => {
    // The start line has to be logged before the failure, as the crash report is expected to carry
    // it.
    await expect.poll(async () => (await host.getLog()).join('\n')).toContain('[I]: [initApp] start app');
    await fail(page);
    const read = () => host.read('crash');
    await expect.poll(async () => (await read()).length).toBe(2);
    // Either report may arrive first. In descending order "TypeError" comes before "Error", so the
    // thrown one leads.
    const [thrown, rejected] = (await read()).sort((first, second) =>
      second.stack.localeCompare(first.stack),
    );
    expect(thrown).toMatchObject({
      type: 'CRASH',
      stack: expect.stringMatching(/^TypeError: thrown with Bearer <<CUT>>\n {4}at /),
      properties: { errorEventType: 'error', userId: host.email, osFamily: 'Android' },
    });
    expect(thrown?.log.join('\n')).toContain('[I]: [initApp] start app');
    expect(rejected).toMatchObject({ type: 'CRASH', properties: { errorEventType: 'unhandledrejection' } });
    await expect
      .poll(async () => (await host.read('session')).map(({ status }) => status))
      .toEqual(['CRASH']);

    // The app's log reports what the page caught, too; the last batch must not repeat it.
    await expect.poll(async () => (await host.getLog()).join('\n')).toContain('[RUNTIME] [JS] rejected');
    await page.goto('about:blank');
    await page.waitForTimeout(300);
    // Leaving adds neither a third crash nor a second session entry to the one that says CRASH.
    expect([(await read()).length, (await host.read('session')).length]).toEqual([2, 1]);
    for (const kind of ['crash', 'message', 'request', 'statistic'] as const) {
      expect(JSON.stringify(await host.read(kind)), kind).not.toContain(secret);
    }
  });
});

test('a page that closes in good health says so', async ({ page, host }) => {
  await page.goto('about:blank');
  await expect.poll(async () => (await host.read('session')).map(({ status }) => status)).toEqual(['BLANK']);
});
