import type { BenchResult } from './bench-result';
import { race, weeksOf, withBrowser } from './views/race';

export function run(): Promise<BenchResult[]> {
  return withBrowser(async (browser, url) => [
    ...(await race(browser, url, weeksOf(60))),
    ...(await race(browser, url, weeksOf(1000))),
  ]);
}
