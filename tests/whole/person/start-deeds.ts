/*
 * Deeds that start the app anew, either plainly or with a trouble set up beforehand. They are
 * possible only while no form is open and no trouble is on, and all of them run through start. A
 * plain start waits for the view and is then judged; a troubled one skips that wait, and the deed
 * itself decides whether to call endTrouble.
 */
import type { Fault } from '../../../host/server/faults/faults';
import { releaseNextBuild } from '../../support/next-build';
import type { Deeds } from './deed';
import { awaitView, judge } from './judge';
import type { Person } from './person';
import { endTrouble, NO_NETWORK, noNetwork } from './troubles';

/** What is on its way, or is offered again, may end with the page. */
export async function start(person: Person, trouble?: string, ...faults: Fault[]): Promise<void> {
  for (const wish of person.told.open) wish.isGivenUp = true;
  person.note(`starts the app anew${trouble ? ` (${trouble})` : ''}`);
  if (trouble) person.trouble = trouble;
  // The faults must be in place before the phone is switched on, or the first requests would slip
  // past them.
  for (const fault of faults) await person.host.fail(fault);
  await person.switchPhoneOn();
  // At 0 the deeds that tap or close toasts weigh nothing.
  person.offers = 0;
  if (!trouble) await awaitView(person);
}

export const startWithoutNetwork = (person: Person) => start(person, NO_NETWORK, ...noNetwork);

const canStart = ({ form, trouble }: Person) => !form && !trouble;

export const startDeeds: Deeds = {
  'starts the app anew': {
    weigh: (person) => (canStart(person) ? 2 : 0),
    async act(person) {
      await start(person);
      await judge(person);
    },
  },

  'starts the app after a release': {
    weigh: (person) => (canStart(person) && !person.isReleased ? 1 : 0),
    async act(person) {
      person.note('(a new version is out)');
      // While this is set the deed weighs 0, so a release is not repeated.
      person.isReleased = true;
      await releaseNextBuild(person.page.context());
      await start(person);
      await judge(person);
    },
  },

  'starts the app without a network': {
    weigh: (person) => (canStart(person) ? 2 : 0),
    async act(person) {
      await startWithoutNetwork(person);
      // If the trouble stays on, canStart rules out every further start for as long as it lasts.
      if (person.lots.percent(50)) await endTrouble(person);
    },
  },

  'starts the app while its store is slow': {
    weigh: (person) => (canStart(person) ? 3 : 0),
    async act(person) {
      await start(
        person,
        'the store of the app is slow',
        { message: 'ReadData*', kind: 'delay', value: 4000 },
        { message: 'DB::*', kind: 'delay', value: 200 },
      );
      await endTrouble(person);
    },
  },
};
