import { waitFor } from '../../offline/offline-mode';
import { findUntrueRows } from './agenda-truth';
import { awaitNoFaults, awaitTruth } from './await-truth';
import { findUntrueDrafts } from './draft-deeds';
import { judge } from './judge';
import type { Person } from './person';
import { start, startWithoutNetwork } from './start-deeds';
import { retry } from './toast-deeds';
import { endTrouble } from './troubles';

/** The person tries everything again that is offered, until nothing is. Then a calendar opened anew shows the same. */
export async function takeLastLook(person: Person): Promise<void> {
  person.note('--- the end');
  await endTrouble(person);
  if (person.form) await person.leave();
  for (let round = 0; person.offers > 0; round++) {
    // What is gone cannot be changed any more, however often somebody tries.
    const isHopeless = person.told.open.every(
      ({ opened, isGivenUp }) => isGivenUp || opened.isThere !== true,
    );
    if (round > 8 && !isHopeless) throw new Error('There is always something left to try again');
    if (round > 2 && isHopeless) await person.closeOffers();
    else await retry(person);
    await judge(person);
  }
  await start(person);
  await awaitNoFaults(person, 'the drafts are as they were kept', () => findUntrueDrafts(person));
  await person.openAgenda('2027-03-18');
  await judge(person);
  if (!person.life.isOffline) return;
  await waitFor(person.phone.getCalendarFrame(), 'isOfflineDataReady');
  await startWithoutNetwork(person);
  await person.openAgenda('2027-03-18');
  await awaitTruth(person, 'the agenda tells the truth without a network', (sights) =>
    findUntrueRows(person, sights),
  );
}
