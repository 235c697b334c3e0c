import { test as base, expect } from '@playwright/test';
import { TestHost } from './native-host';
import { shiftClock, TEST_NOW } from './shift-clock.mjs';

interface Fixtures {
  host: TestHost;
  /** When the test begins, for the page and for the sample data. Another moment: `test.use({ now })`. */
  now: number;
  /** Uncaught errors fail a test. One that brings them about says so: `test.use({ expectedErrors: /…/ })`. */
  expectedErrors: RegExp | undefined;
}

export const test = base.extend<Fixtures>({
  now: [TEST_NOW, { option: true }],
  expectedErrors: [undefined, { option: true }],
  host: [
    async ({ page, context, baseURL, now, expectedErrors }, use, { testId, retry, repeatEachIndex }) => {
      const session = `t-${testId.replace(/[^a-z\d]/g, '')}-${retry + repeatEachIndex}`;
      await context.addCookies([{ name: 'host-session', value: session, url: baseURL ?? '' }]);
      const host = new TestHost(page, session);

      const shiftMs = now - Date.now();
      await context.addInitScript(shiftClock, shiftMs);
      // A worker that has ended already needs no clock.
      page.on('worker', (worker) => void worker.evaluate(shiftClock, shiftMs).catch(() => undefined));
      if (now !== TEST_NOW) await host.seed({ now });

      const uncaught: string[] = [];
      context.on('weberror', (event) => {
        const { message, stack } = event.error();
        if (!expectedErrors?.test(message)) uncaught.push(stack || message);
      });
      await use(host);
      expect(uncaught, 'uncaught errors in the page').toEqual([]);
    },
    { auto: true },
  ],
});

export { expect, TEST_NOW };
