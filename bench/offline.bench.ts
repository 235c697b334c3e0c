/*
 * Runs the offline measurements strictly one after another, so that they do not compete for the
 * machine.
 */
import type { BenchResult } from './bench-result';
import { measureFirstSync } from './offline/first-sync';
import { measureReplay, measureWeek } from './offline/local-copy';

export async function run(): Promise<BenchResult[]> {
  return [...(await measureWeek()), ...(await measureFirstSync()), ...(await measureReplay())];
}
