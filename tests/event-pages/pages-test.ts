import { test as base } from '../support/calendar-test';

/** Test ids are written over the controls' names, and these tests go by the names. */
export const test = base.extend<{ withoutTestIds: undefined }>({
  withoutTestIds: [
    async ({ host }, use) => {
      await host.change({ appConfig: { 'qa-enabled': false } });
      await use(undefined);
    },
    { auto: true },
  ],
});

export { expect } from '../support/calendar-test';
