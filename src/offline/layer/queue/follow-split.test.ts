/*
 * Plays out a conflict over a weekly series: the person changes its third Saturday without a
 * network, others change the series from the second one on, and then the queue is sent.
 * `changeThird` does this with two deeds and gives the times that the server ends up with and the
 * titles told to the person. The first table holds changes that go through or have nothing left to
 * do, the second those that are refused.
 */
import { type DocumentNode, gql, type MutationOptions } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import { expect, it } from 'vitest';
import { DeleteEvent, type EventURI, ReactEvent } from '@/client/graphql/documents';
import { buildUpdateEventMutation, type EventChanges } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { markNetworkError } from '@/foundation/errors';
import { openDevice } from '../../../../host/offline/testing/open-device';

const { ONE, FOLLOWING, ALL } = RecurrenceRange;
const soon = { timeout: 15_000, interval: 20 };
const onSaturdays = { freq: 'WEEKLY', weekdays: [{ day: 'SA', offset: 0 }] };

type Deed = (time: EventURI) => MutationOptions;

const change =
  (range: RecurrenceRange, event: NonNullable<EventChanges['event']>, newUID = 'TEST-OWN'): Deed =>
  (uri) => {
    // The text of the mutation is built from this alone, with the range as given; `split` touches
    // only the variables.
    const edit = { uri, event, recurrenceRange: range };
    // Spread after `edit`, it replaces `uri` and the range: the new series is changed as a whole,
    // while `oldUri` keeps the time at which the old one is split.
    const split = { oldUri: uri, newUID, uri: { ...uri, uid: newUID }, recurrenceRange: ALL };
    return {
      mutation: gql(buildUpdateEventMutation(edit)),
      variables: { ...edit, ...(range === FOLLOWING && split) },
    };
  };
const remove =
  (recurrenceRange: RecurrenceRange): Deed =>
  (time) => ({ mutation: DeleteEvent, variables: { event: { ...time, recurrenceRange } } });
const decline: Deed = (time) => ({
  mutation: ReactEvent,
  variables: { input: { ...time, recurrenceRange: ONE, status: 'DECLINED', setDefaultReminders: false } },
});

/** From the second Saturday on. */
const splitOff = (event: object) => change(FOLLOWING, event, 'TEST-SPLIT');
const toNine = splitOff({ from: '2024-03-30T09:00:00Z', to: '2024-03-30T10:00:00Z' });
/**
 * The third Saturday is no time of this series any more, so nothing in it can be matched to that
 * day.
 */
const toMonday = splitOff({ from: '2024-04-01T07:00:00Z', to: '2024-04-01T08:00:00Z' });

/** Others do theirs to the second of the Saturdays from 23 March on, and the person to the third one, without a network. */
async function changeThird(deed: Deed, elsewhere: Deed, { isAnswerLost = false } = {}) {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const tab = await device.open();
  const uri = await tab.create('Yoga', { recurrence: onSaturdays });
  const passTime = async () => {
    tab.clock.advance(200);
    return tab.waiting();
  };
  // The server must have the series before the network goes, or the others would have nothing to
  // change.
  await expect.poll(passTime, soon).toBe(0);
  tab.network.setOnline(false);
  await tab.apolloClient.mutate(deed({ ...uri, recurrenceID: '2024-04-06T07:00:00Z' }));
  const { mutation, variables } = elsewhere({ ...uri, recurrenceID: '2024-03-30T07:00:00Z' });
  await device.askAs(device.login, print(mutation as DocumentNode), variables);

  // Starts as true when no answer is to be lost, which lets all of them through.
  let isLost = !isAnswerLost;
  tab.line.interfere = async ({ query }, send) => {
    // Sent before the failure is thrown, so the server has already dealt with the mutation when
    // the queue tries it again.
    const answer = await send();
    if (isLost || !query.startsWith('mutation')) return answer;
    isLost = true;
    throw markNetworkError(new Error('Lost'), true);
  };
  tab.network.setOnline(true);
  await expect.poll(passTime, soon).toBe(0);
  await expect.poll(() => passTime().then(() => tab.notices.at(-1)), soon).toMatch(/success|refused/);
  const { events } = await device.askAs(
    device.login,
    '{ events(from: "2024-03-23", to: "2024-04-14", buildVirtual: true) { uid title from } }',
  );
  // In UTC: `2024-03-30T09:00:00.000Z` becomes `03-30T09`, and a title other than Yoga follows it,
  // as in `04-06T09 Gym`.
  const times = events
    .filter(({ uid }: EventURI) => uid.startsWith('TEST'))
    .map(({ title, from }: { title: string; from: string }) =>
      new Date(from)
        .toISOString()
        .slice(5, 13)
        .concat(title === 'Yoga' ? '' : ` ${title}`),
    );
  return { times, told: tab.offer.current?.titles };
}

it.each<[string, Deed, Deed, string[]]>([
  ['deletes it', remove(ONE), toNine, ['03-23T07', '03-30T09', '04-13T09']],
  ['deletes it and the later ones', remove(FOLLOWING), toNine, ['03-23T07', '03-30T09']],
  ['deletes all', remove(ALL), toNine, []],
  ['declines it', decline, toNine, ['03-23T07', '03-30T09', '04-13T09']],
  ['renames it', change(ONE, { title: 'Gym' }), toNine, ['03-23T07', '03-30T09', '04-06T09 Gym', '04-13T09']],
  [
    'renames it and the later ones',
    change(FOLLOWING, { title: 'Gym' }),
    toNine,
    ['03-23T07', '03-30T09', '04-06T09 Gym', '04-13T09 Gym'],
  ],
  [
    'has nothing to delete where the others have ended the series',
    remove(ONE),
    remove(FOLLOWING),
    ['03-23T07'],
  ],
])(
  'a change of a time that others have split off from its series %s',
  async (_name, deed, elsewhere, times) => {
    // The second run loses the answer to the first mutation; trying again must end with the same
    // times and no refusal told.
    for (const isAnswerLost of [false, true])
      expect(await changeThird(deed, elsewhere, { isAnswerLost })).toEqual({ times, told: undefined });
  },
);

// The times show only what the others did. A day goes with the title just where a single time was
// meant: the first row has 6 April, the other two, which mean several times, have none.
it.each<[string, Deed, Deed, string[], string]>([
  ['a deletion', remove(ONE), toMonday, ['03-23T07', '04-01T07', '04-08T07'], 'Yoga, 6 апреля 2024'],
  [
    'a deletion',
    remove(FOLLOWING),
    splitOff({ title: 'Pilates' }),
    ['03-23T07', '03-30T07 Pilates', '04-06T07 Pilates', '04-13T07 Pilates'],
    'Yoga',
  ],
  [
    'a new name for all',
    change(ALL, { title: 'Gym' }),
    toNine,
    ['03-23T07', '03-30T09', '04-06T09', '04-13T09'],
    'Gym',
  ],
])('%s is refused where nobody can tell what it is called now, and that is told', async (...row) => {
  const [, deed, elsewhere, times, title] = row;
  expect(await changeThird(deed, elsewhere)).toEqual({ times, told: [title] });
});
