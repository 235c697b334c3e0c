import { expect } from '@playwright/test';
import type { Person } from './person';
import { readSights, type Sight } from './server-sights';

/** How long a screen, or the server, may lag behind what was said once nothing is in the way any more. */
const LATE_MS = 15_000;
/** What the phone has kept it sends one after the other. */
const SENDING_MS = 3000;

/** Gives the server, or a screen, the time to come to what a person has been told. */
export async function awaitNoFaults(
  { startMs, told }: Person,
  what: string,
  findFaults: () => Promise<string[]>,
): Promise<void> {
  await expect
    .poll(findFaults, { message: what, timeout: LATE_MS + startMs + told.unsent.length * SENDING_MS })
    .toEqual([]);
}

/** The same by what the server has then, which it gives. */
export async function awaitTruth(
  person: Person,
  what: string,
  findFaults: (sights: Sight[]) => string[] | Promise<string[]>,
): Promise<Sight[]> {
  let sights: Sight[] = [];
  const read = async () => {
    sights = await readSights(person.host);
    return sights;
  };
  await awaitNoFaults(person, what, () => read().then(findFaults, (refusal: Error) => [refusal.message]));
  return sights;
}
