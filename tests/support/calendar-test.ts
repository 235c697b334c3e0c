import { test as base } from '@playwright/test';
import { TestHost } from './native-host';

export const test = base.extend<{ host: TestHost }>({
  host: [
    async ({ page, context, baseURL }, use, { testId, retry }) => {
      const session = `t-${testId.replace(/[^a-z\d]/g, '')}-${retry}`;
      await context.addCookies([{ name: 'host-session', value: session, url: baseURL ?? '' }]);
      await use(new TestHost(page, session));
    },
    { auto: true },
  ],
});

export { expect } from '@playwright/test';
