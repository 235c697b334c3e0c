import { writeFile } from 'node:fs/promises';
import { test as base, expect } from '@playwright/test';
import { TestHost } from './native-host';
import { PATIENCE_MS } from './patience';
import { setClock } from './set-clock';
import { TEST_NOW } from './shift-clock.mjs';
import { spacePresses } from './space-presses';
import { stretchStoreTimeout } from './stretch-store-timeout';

interface Fixtures {
  host: TestHost;
  /** When the test begins, for the page and for the sample data. Another moment: `test.use({ now })`. */
  now: number;
  /** Uncaught errors fail a test. One that brings them about says so: `test.use({ expectedErrors: /…/ })`. */
  expectedErrors: RegExp | undefined;
  /** For a test in which the native store is silent: the page gives up on it as soon as it does in the app. */
  keepsStoreTimeout: boolean;
}

/** The sessions of ended tests, which their one server would keep in its memory. */
const endedSessions: string[] = [];

export const test = base.extend<Fixtures>({
  now: [TEST_NOW, { option: true }],
  expectedErrors: [undefined, { option: true }],
  keepsStoreTimeout: [false, { option: true }],
  host: [
    async ({ page, context, baseURL, now, expectedErrors, keepsStoreTimeout }, use, testInfo) => {
      const { testId, retry, repeatEachIndex } = testInfo;
      const session = `t-${testId.replace(/[^a-z\d]/g, '')}-${retry + repeatEachIndex}`;
      // Not before its pages are closed: they would have a new one sown.
      for (const ended of endedSessions.splice(0)) {
        await fetch(`${baseURL}/host/control/reset`, {
          method: 'POST',
          headers: { 'x-host-session': ended },
        });
      }
      await context.addCookies([{ name: 'host-session', value: session, url: baseURL ?? '' }]);
      const host = new TestHost(page, session);

      await setClock(page, now);
      await context.addInitScript(spacePresses);
      if (!keepsStoreTimeout) await context.addInitScript(stretchStoreTimeout, PATIENCE_MS);
      await host.change({ features: {} });

      const uncaught: string[] = [];
      context.on('weberror', (event) => {
        const { message, stack } = event.error();
        if (!expectedErrors?.test(message)) uncaught.push(stack || message);
      });
      await use(host);
      // Answers that a test passes on may still be on their way.
      if (!page.isClosed()) await page.unrouteAll({ behavior: 'ignoreErrors' });
      endedSessions.push(session);
      if (testInfo.errors.length) await writeFile(testInfo.outputPath('talk.txt'), await host.readTalk());
      expect(uncaught, 'uncaught errors in the page').toEqual([]);
    },
    { auto: true },
  ],
});

export { expect, TEST_NOW };
