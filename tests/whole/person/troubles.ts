/*
 * Builds the table of mishaps that can befall the person, each with a weight for how likely it is
 * right now and an act that brings it about. Failures set person.trouble, and while that is set no
 * other failure begins. Held changes are kept apart in person.held, so they can overlap with a
 * failure. endTrouble forgets the trouble, takes the faults off the host and then has the person
 * judged.
 */
import type { Fault } from '../../../host/server/faults/faults';
import type { Deeds } from './deed';
import { judge } from './judge';
import type { Person } from './person';

const changes = ['CreateEvent', 'UpdateEvent', 'DeleteEvent', 'ReactEvent'];

/**
 * A guest counts at once, others only when look holds at least one field. Without a form the
 * result is falsy, which the weights take as no.
 */
const isAboutToSave = ({ form }: Person) =>
  form && !form.onItsWay && (form.told.role === 'guest' || Object.keys(form.look).length > 0);

const begin = (weight: number, name: string, ...faults: Fault[]): Deeds => ({
  [name]: {
    // Nobody notices it before they want something.
    weigh: (person) => {
      if (person.trouble) return 0;
      // A weight of 8 gives 16 just before a save and 1 otherwise, so a failure mostly comes when
      // it can hit a change.
      return isAboutToSave(person) ? 2 * weight : weight / 8;
    },
    async act(person) {
      person.note(`(${name})`);
      // The name is also the state: endTrouble compares it with NO_NETWORK.
      person.trouble = name;
      for (const fault of faults) await person.host.fail(fault);
    },
  },
});

/**
 * Adds four entries to held, one for each kind of change, whichever the person makes next. The
 * weights ask for an empty held, so holds do not pile up.
 */
async function hold({ host, held }: Person): Promise<void> {
  for (const operation of changes) held.push(await host.hold(operation));
}

/** Where a hotel answers for everybody. */
const PORTAL = '<!doctype html><title>Wi-Fi</title><p>Welcome to our hotel!';

/** The page sends some failed requests again by itself. */
const toChanges = (kind: string, value?: unknown, times?: number) =>
  changes.map((request) => ({ request, kind, value, times }));

export const NO_NETWORK = 'the network is gone';

/** The app, too, says so to a page that starts. */
export const noNetwork: Fault[] = [
  { request: 'services', kind: 'drop' },
  { request: '/app-config.js', kind: 'network-disabled' },
];

/** Everything works again. Only of a network does a page hear from the app and the browser that it is back. */
export async function endTrouble(person: Person): Promise<void> {
  person.note('(all is well again)');
  // Must be read before the next line forgets the trouble.
  const hadNetwork = person.trouble !== NO_NETWORK;
  person.trouble = undefined;
  const { request } = person.page;
  // The list comes from the host, so faults that were set outside this table go as well.
  const faults: (Fault & { id: number })[] = await (await request.get('/host/control/faults')).json();
  // That somebody has no account yet is no trouble.
  for (const { id, kind } of faults)
    if (kind !== 'no-account') await request.delete(`/host/control/faults/${id}`);
  // Comes after the faults are gone, so that what the page asks for in answer can get through.
  if (!hadNetwork) await person.push();
  await judge(person);
}

export const troubles: Deeds = {
  ...begin(8, NO_NETWORK, ...noNetwork),
  ...begin(2, 'the network is slow', { request: 'services', kind: 'delay', value: 2000 }),
  ...begin(2, 'the network wants a login of its own', { request: 'services', kind: 'body', value: PORTAL }),
  ...begin(4, 'the server is busy', ...toChanges('status', 503)),
  ...begin(2, 'the server is busy for a moment', ...toChanges('status', 503, 1)),
  ...begin(2, 'somebody else answers for the server', ...toChanges('status', 502)),
  ...begin(8, 'answers get lost', ...toChanges('lost-answer')),
  ...begin(2, 'one answer gets lost', ...toChanges('lost-answer', undefined, 1)),
  ...begin(4, 'the server refuses', ...toChanges('graphql-error', { message: 'refused' })),

  'changes take their time': {
    weigh: (person) => (person.held.length === 0 && isAboutToSave(person) ? 8 : 0),
    // Leaves person.trouble unset, so a failure may still begin while changes are held.
    async act(person) {
      person.note('(changes take their time)');
      await hold(person);
    },
  },

  'changes take their time, and fail': {
    weigh: (person) => (person.held.length === 0 && !person.trouble && isAboutToSave(person) ? 12 : 0),
    async act(person) {
      person.note('(changes take their time, and fail)');
      // Keeps the other failures away. As it is not NO_NETWORK, endTrouble will not push.
      person.trouble = 'changes fail';
      await hold(person);
      for (const fault of toChanges('status', 503)) await person.host.fail(fault);
    },
  },

  'what took its time arrives': {
    // With two entries in told.open this weighs 21 and the end of all trouble 11; with none it is
    // 1 against 3.
    weigh: ({ held, told }) => (held.length > 0 ? 1 + 10 * told.open.length : 0),
    async act(person) {
      person.note('(what took its time arrives)');
      await person.waitForQuiet();
    },
  },

  'all is well again': {
    weigh: ({ trouble, held, told }) => (trouble || held.length > 0 ? 3 + 4 * told.open.length : 0),
    act: endTrouble,
  },
};
