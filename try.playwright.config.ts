/*
 * Runs tests/storage with Pixel 7 settings in the system's Chromium, on four parallel workers.
 */
import { defineConfig, devices } from '@playwright/test';
export default defineConfig({
  testDir: 'tests/storage',
  outputDir: '/tmp/pw-storage',
  reporter: 'list',
  workers: 4,
  fullyParallel: true,
  use: { ...devices['Pixel 7'], launchOptions: { executablePath: '/usr/bin/chromium' } },
});
