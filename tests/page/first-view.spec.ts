import { readFileSync } from 'node:fs';
import { expect, test } from '../support/calendar-test';

test('the agenda shows its events with no other files than those that the size limit counts', async ({
  page,
}) => {
  const counted: string[] = JSON.parse(readFileSync('dist/build-report.json', 'utf8')).firstViewFiles;
  // The others never arrive, and never fail either.
  await page.route(/\/bundles\/.*\.(js|css)$/, async (route) => {
    if (counted.some((file) => route.request().url().endsWith(file))) await route.continue();
  });
  await page.goto('/', { waitUntil: 'commit' });
  await expect(page.getByText('Обед с Олегом').first()).toBeVisible();
});
