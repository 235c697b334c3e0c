import { defineConfig, devices } from '@playwright/test';
import { findBrowser } from './scripts/commands/browser.mjs';
import { getFreePort } from './tests/support/free-port';
import { PATIENCE_MS } from './tests/support/patience';

// Read again in every worker, which must talk to the same server.
process.env.TEST_PORT ??= String(await getFreePort());
const baseURL = `http://localhost:${process.env.TEST_PORT}`;
// `npm test` adds up the results of all runners from files like this one.
const reportFile = process.env.TEST_REPORT;

export default defineConfig({
  testDir: 'tests',
  testMatch: process.env.SHOTS ? '**/*.shots.ts' : '**/*.spec.ts',
  outputDir: 'test-results/pages',
  fullyParallel: true,
  // A busy machine may take its time.
  timeout: 120_000,
  expect: { timeout: PATIENCE_MS },
  workers: 4,
  forbidOnly: Boolean(process.env.CI),
  reporter: reportFile ? [['list'], ['json', { outputFile: reportFile }]] : 'list',
  use: {
    ...devices['Pixel 7'],
    baseURL,
    locale: 'ru-RU',
    timezoneId: 'Europe/Moscow',
    launchOptions: { executablePath: process.env.CHROMIUM ?? findBrowser() },
    screenshot: 'only-on-failure',
  },
  webServer: {
    command: 'node --import ./tests/support/test-server.mjs dist/host/main.js',
    url: `${baseURL}/host/control/settings`,
    // Not shared with another run, and emptied with the rest of this folder when the next one begins.
    env: { PORT: process.env.TEST_PORT, DATA_DIR: `test-results/pages/data-${process.env.TEST_PORT}` },
  },
});
