import { expect } from '@playwright/test';
import type { Person } from './person';
import { readSights, type Sight } from './server-sights';

/** How long a screen, or the server, may lag behind what was said once nothing is in the way any more. */
const LATE_MS = 15_000;

/** Gives the server the time to come to what a person has been told. */
export async function awaitTruth(
  { host, startMs }: Person,
  what: string,
  findFaults: (sights: Sight[]) => string[] | Promise<string[]>,
): Promise<void> {
  const read = () => readSights(host).then(findFaults, (refusal: Error) => [refusal.message]);
  await expect.poll(read, { message: what, timeout: LATE_MS + startMs }).toEqual([]);
}
