/*
 * Serves the script of bench/try/page.ts, opens it in Chromium with a new, empty profile
 * directory, prints what the page answers and returns no rows of its own.
 */
import { mkdtempSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { serveScript } from '../../tests/storage/script-page';
export async function run() {
  const server = await serveScript('bench/try/page.ts', () => null as never);
  const context = await chromium.launchPersistentContext(mkdtempSync('/tmp/prof-'), { executablePath: process.env.CHROMIUM });
  const page = await context.newPage();
  await page.goto(server.url);
  console.log(await page.evaluate(() => (window as any).probe(15)));
  await context.close(); server.close();
  return [];
}
