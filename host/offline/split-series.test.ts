/*
 * Checks what becomes of changes to a repeated event that were made offline while others changed
 * the same series on the server. A case makes its own changes through the tab, as the form would,
 * and those of others straight on the server, so theirs are there first, whatever the order in the
 * case. Then the device goes online, its waiting changes are sent, and the case compares the
 * server's times and the last notice of the tab. Times are short strings such as `04-06T09 2
 * Ball`: the start in UTC, then what is left of the title and of the description.
 */
import { gql } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import { expect, it, onTestFinished } from 'vitest';
import { DeleteEvent, type EventURI } from '@/client/graphql/documents';
import {
  buildUpdateEventMutation,
  type EventClient,
  fetchNewestEvent,
  toDisplayDates,
} from '@/client/models';
import { sendUpdate } from '@/components/event-pages/edit/saving/send-update';
import { type EventFormState, eventToFormState } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { createUuid } from '@/foundation/ids';
import { networkError, openDevice } from './testing/open-device';

const { ONE, FOLLOWING, ALL } = RecurrenceRange;
const HOUR = 3_600_000;
const soon = { timeout: 15_000, interval: 20 };
const weeklyOn = (...days: string[]) => ({
  recurrence: { freq: 'WEEKLY', weekdays: days.map((day) => ({ day, offset: 0 })) },
});

/**
 * The zone outlives a single test, so it is put back when the test ends; otherwise the cases after
 * it would count their days in Moscow.
 */
const liveInMoscow = () => {
  setUserTimezone('Europe/Moscow');
  onTestFinished(() => setUserTimezone(null));
};
/**
 * 30 March is a Saturday, so the last night begins on Friday the 29th.
 */
const workingNights = {
  recurrence: { ...weeklyOn('MO', 'TU', 'WE', 'TH', 'FR').recurrence, until: '2024-03-30' },
};

type ListedTime = Record<'title' | 'from' | 'to' | 'description', string> & {
  attaches: { filename: string }[];
};

type Edit = (seen: EventFormState) => Partial<EventFormState>;

const rename = (): ReturnType<Edit> => ({ title: 'Gym 2' });
const write = (): ReturnType<Edit> => ({ description: 'Ball' });
/**
 * Both ends move, so the length stays. The hours may cross midnight: 26 of them bring Saturday at
 * 07 to Sunday at 09.
 */
const moveBy =
  (hours: number): Edit =>
  ({ from, to }) => ({ from: new Date(+from + hours * HOUR), to: new Date(+to + hours * HOUR) });
const toClub: Edit = ({ calendar }) => ({ calendar: { ...calendar, uid: 'CLUB' } });
const leaveAlone: Edit = ({ recurrence }) => ({ recurrence: { ...recurrence, freq: 'never' } });
const everyDay: Edit = ({ recurrence }) => ({ recurrence: { ...recurrence, freq: 'DAILY' } });
const everyOtherWeek: Edit = ({ recurrence }) => ({ recurrence: { ...recurrence, interval: 2 } });
const endLater: Edit = ({ to }) => ({ to: new Date(+to + 2 * HOUR) });
/** From ten in Moscow's evening to six. */
const nights = { from: '2024-03-25T19:00:00Z', to: '2024-03-26T03:00:00Z', ...workingNights };
const at = (day: string, hour = '07') => ({
  from: `2024-${day}T${hour}:00:00Z`,
  to: `2024-${day}T${hour}:45:00Z`,
});

/** On Saturdays from 23 March on, at seven in Greenwich, unless the members say more. The device has lost the network. */
async function openSeries(members: object) {
  const device = await openDevice('idb', { isOfflineFirst: true });
  const club = 'uid: "CLUB", title: "Club", description: "", reminders: [], sortWeight: 5';
  await device.askAs(device.login, `mutation { createCalendar(calendar: { ${club} }) { uid } }`);
  const tab = await device.open();
  // Goes online until nothing waits any more, then cuts the line again, so the new event is on the
  // server before a case begins to change it. Changes that were waiting already are sent along
  // with it.
  const create = async (more: object) => {
    tab.network.setOnline(true);
    const created = await tab.create('Gym', { description: 'Mat', ...more });
    await expect.poll(tab.waiting, soon).toBe(0);
    tab.network.setOnline(false);
    return created;
  };
  const series = await create(members);

  const client: EventClient = {
    query: (options) => tab.apolloClient.query({ ...options, fetchPolicy: 'no-cache' }),
  };
  const ask = (text: string, variables?: object) => device.askAs(device.login, text, variables);
  // The uid and the hour have to be those that the series has by then: once the following times
  // have moved by 26 hours, they are found under the new uid at `09`.
  const toTime = (day: string, uid = series.uid, hour = '07') => ({
    ...series,
    uid,
    recurrenceID: at(day, hour).from,
  });
  return {
    tab,
    createBefore: create,
    /** As the form does. Gives the event as it is called then. */
    async change(time: EventURI, edit: Edit, recurrenceRange: RecurrenceRange) {
      const event = await fetchNewestEvent(client, time);
      const whole = await fetchNewestEvent(client, { ...time, recurrenceID: null });
      if (!event || !whole) throw new Error('The device does not have it');
      // The single time gives the dates and the text, the whole series gives the rule, and the
      // form needs both. `seen` stays as it was, so that its difference from `shown` tells what
      // the person has changed.
      const seen = eventToFormState(toDisplayDates({ ...event, recurrence: whole.recurrence }));
      const shown = { ...seen, ...edit(seen) };
      const save = { seen, shown, recurrenceRange, saveId: createUuid() };
      return sendUpdate(tab.apolloClient as Parameters<typeof sendUpdate>[0], save);
    },
    /** Of all, none is named. */
    remove: ({ recurrenceID, ...whole }: EventURI, recurrenceRange: RecurrenceRange) =>
      tab.apolloClient.mutate({
        mutation: DeleteEvent,
        variables: { event: { ...whole, ...(recurrenceRange !== ALL && { recurrenceID }), recurrenceRange } },
      }),
    toTime,
    /** Of whom the device hears nothing. */
    others: {
      remove: (day: string, recurrenceRange: RecurrenceRange = ONE) =>
        ask(print(DeleteEvent), { event: { ...toTime(day), recurrenceRange } }),
      change: (event: object, day = '03-23', recurrenceRange: RecurrenceRange = ALL) =>
        ask(buildUpdateEventMutation({ uri: series, event }), { uri: toTime(day), event, recurrenceRange }),
      repeat: (recurrence: object) =>
        ask(buildUpdateEventMutation({ uri: series, recurrence }), {
          uri: series,
          recurrenceInput: { recurrence },
        }),
      // Cuts the series at `day`: `oldUri` names the cut, and the times from there on live under a
      // fresh uid with the new fields. `toTime` goes on using the first uid, which then ends
      // before the cut, so a case with several cuts has to make the latest one first.
      async changeFrom(day: string, event: object) {
        const edit = { uri: toTime(day), event, recurrenceRange: FOLLOWING };
        const uri = { ...edit.uri, uid: createUuid() };
        const split = { oldUri: edit.uri, newUID: uri.uid, uri, recurrenceRange: ALL };
        await ask(buildUpdateEventMutation(edit), { event, ...split });
      },
    },
    async goOnline() {
      tab.network.setOnline(true);
      // Wraps a look so that each poll also moves the tab's clock 200 ms on. The tab's timers go
      // by that clock, and without it another attempt would not come.
      const whileTimePasses =
        <T>(look: () => T) =>
        () => {
          tab.clock.advance(200);
          return look();
        };
      await expect.poll(whileTimePasses(tab.waiting), soon).toBe(0);
      // A `failed` notice may be followed by another attempt, so this waits until the last notice
      // says something else.
      await expect
        .poll(
          whileTimePasses(() => tab.notices.at(-1)),
          soon,
        )
        .not.toBe('failed');
    },
    /** By their uids, and what the device's copy has of them. */
    async listSeries() {
      const list = 'events(from: "2024-03-20", to: "2024-04-25", buildVirtual: true) { uid title from }';
      // Times are compared as milliseconds, so the lists of the server and the device are equal
      // even where they write the same moment differently.
      const toOurs = ({ events }: { events: (EventURI & ListedTime)[] }) =>
        events.flatMap(({ uid, title, from }) =>
          title.startsWith('Gym') ? `${uid} ${title} ${Date.parse(from)}` : [],
        );
      const copy = await tab.apolloClient.query({
        query: gql(`query FetchEvents { ${list} }`),
        variables: { 'Calendar-Offline-Only': 1 },
        fetchPolicy: 'no-cache',
      });
      const times = toOurs(await ask(`{ ${list} }`));
      return { uids: new Set(times.map((time) => time.split(' ')[0])), times, copy: toOurs(copy.data) };
    },
    async list() {
      const { events } = await ask(
        '{ events(from: "2024-03-20", to: "2024-04-25", buildVirtual: true) { title from to description attaches { filename } } }',
      );
      return events
        .filter(({ description }: { description: string }) => /Mat|Ball/.test(description))
        .map(({ title, from, to, description, attaches }: ListedTime) => {
          // Cuts `2024-04-06T09:00:00.000Z` down to `04-06T09`, so minutes are not compared.
          const [start = '', end = ''] = [from, to].map((time) => new Date(time).toISOString().slice(5, 13));
          // What lasts longer than four hours shows its last hour too, as in `03-25T19-05`. An end
          // at midnight is left out, so a whole day stays `03-24T00`.
          const isNight = Date.parse(to) - Date.parse(from) > 4 * HOUR && !end.endsWith('T00');
          const hours = isNight ? `${start}-${end.slice(-2)}` : start;
          const files = attaches.map(({ filename }) => filename);
          // `Gym 2` gives `2`, `Gym` and `Mat` give nothing, and empty parts are dropped, so a
          // time that nobody has renamed or written to is just its hour.
          return [hours, title.slice(4), description.replace('Mat', ''), ...files].filter(Boolean).join(' ');
        });
    },
  };
}

type Series = Awaited<ReturnType<typeof openSeries>>;

/**
 * The server carries out the first mutation, but the device sees a network error and has to send
 * again, although its own change is already there. Queries and later mutations get their answers.
 */
function loseFirstAnswer({ line }: Series['tab']): void {
  let isLost = false;
  line.interfere = async (request, send) => {
    const answer = await send();
    if (isLost || !request.query.startsWith('mutation')) return answer;
    isLost = true;
    throw networkError();
  };
}

/** The third time is 6 April. */
it.each<[string, (series: Series) => Promise<unknown>, string[], string, object?]>([
  [
    'begins with the next time when the first ones are gone, and so do changes that build on it',
    async ({ change, toTime, others }) => {
      // 26 hours bring 04-06T07 to 04-07T09, so the new series has Sundays at 09, and the next two
      // changes name their times by that uid and hour. Others take away 04-06 and 04-13. That
      // leaves 04-20, which shows up as `04-21T09 2 Ball` with the move, the name and the text.
      const { uid } = await change(toTime('04-06'), moveBy(26), FOLLOWING);
      await change(toTime('04-07', uid, '09'), rename, ALL);
      await change(toTime('04-21', uid, '09'), write, ONE);
      await others.remove('04-06');
      await others.remove('04-13');
    },
    ['03-23T07', '03-30T07', '04-21T09 2 Ball'],
    'success',
  ],
  [
    'does to the next time what was to be done to all, and nothing that was for the first alone',
    async ({ change, toTime, others }) => {
      // The move by two hours goes on to 04-13 and 04-20. The new name was for 04-06 alone, and as
      // that time is gone, the name must not slip to the next one.
      const { uid } = await change(toTime('04-06'), moveBy(2), FOLLOWING);
      await change(toTime('04-06', uid, '09'), rename, ONE);
      await others.remove('04-06');
    },
    ['03-23T07', '03-30T07', '04-13T09', '04-20T09'],
    'gone',
  ],
  [
    'keeps all days of the week when the first one is gone',
    async ({ change, toTime, others }) => {
      // The edit moves the Saturdays to Sundays and leaves the Wednesdays. With 04-06 gone, the
      // first time left is Wednesday 04-10; a day added to that one would move the wrong weekday.
      await change(toTime('04-06'), moveBy(24), FOLLOWING);
      await others.remove('04-06');
      await others.changeFrom('04-17', { description: 'Ball' });
    },
    [
      '03-23T07',
      '03-27T07',
      '03-30T07',
      '04-03T07',
      '04-10T07',
      '04-14T07',
      '04-17T07 Ball',
      '04-21T07 Ball',
      '04-24T07 Ball',
    ],
    'success',
    weeklyOn('WE', 'SA'),
  ],
  [
    'is refused when none is left',
    async ({ change, toTime, others }) => {
      await change(toTime('04-06'), rename, FOLLOWING);
      await others.remove('03-30', FOLLOWING);
    },
    ['03-23T07'],
    'gone',
  ],
  [
    'reaches all series that others have made of one, each once, though the line breaks in between',
    async ({ tab, change, toTime, others }) => {
      await change(toTime('04-06'), (seen) => ({ ...moveBy(24)(seen), ...rename() }), ALL);
      // Three cuts make four series: 03-23, then 03-30 and 04-06, then 04-13 moved to 04-11T12,
      // then 04-20. The change has to reach each of them, but the third keeps the hours that they
      // have given it and gets the name alone.
      await others.changeFrom('04-20', { description: 'Ball' });
      await others.changeFrom('04-13', at('04-11', '12'));
      await others.changeFrom('03-30', { description: 'Ball' });
      let sent = 0;
      tab.line.interfere = async (request, send) => {
        const answer = await send();
        if (!request.query.startsWith('mutation')) return answer;
        // The second mutation is carried out before its answer is lost. No part may move twice
        // when the device goes on: the moved dates are one day later, not two.
        sent += 1;
        if (sent === 2) throw networkError();
        return answer;
      };
    },
    ['03-24T07 2', '03-31T07 2 Ball', '04-07T07 2 Ball', '04-11T12 2', '04-21T07 2 Ball'],
    'given way',
  ],
  [
    'takes along a part that they had moved before, at its own hour',
    async ({ tab, change, toTime, others }) => {
      await others.changeFrom('04-13', at('04-11', '12'));
      // The server goes by the real time.
      tab.clock.advance(Date.now() + HOUR - tab.clock.now());
      // By the device's clock this change comes an hour after theirs, so it builds on what they
      // have done: their Thursdays at 12 move by a day to 04-12 and 04-19 and keep their hour.
      await change(toTime('04-06'), moveBy(24), ALL);
    },
    ['03-24T07', '03-31T07', '04-07T07', '04-12T12', '04-19T12'],
    'joined',
  ],
  [
    'deletes all of them, and the later ones',
    async ({ remove, toTime, others }) => {
      await remove(toTime('04-06'), FOLLOWING);
      await others.remove('04-06');
      await others.changeFrom('04-13', { description: 'Ball' });
    },
    ['03-23T07', '03-30T07'],
    'success',
  ],
  [
    'does not delete those that they have moved, and says so',
    async ({ remove, toTime, others }) => {
      await remove(toTime('04-06'), FOLLOWING);
      await others.changeFrom('04-13', at('04-13', '12'));
    },
    ['03-23T07', '03-30T07', '04-13T12', '04-20T12'],
    'given way',
  ],
  [
    'deletes none of them where they have moved all',
    async ({ remove, toTime, others }) => {
      await remove(toTime('04-06'), ALL);
      await others.change(at('03-24', '05'));
    },
    ['03-24T05', '03-31T05', '04-07T05', '04-14T05', '04-21T05'],
    'kept',
  ],
  [
    'deletes none of them where they have moved or renamed one since',
    async ({ remove, toTime, others }) => {
      await remove(toTime('04-06'), ALL);
      await others.change({ title: 'Gym X' }, '04-13', ONE);
    },
    ['03-23T07', '03-30T07', '04-06T07', '04-13T07 X', '04-20T07'],
    'kept',
  ],
  [
    'does not delete one time that they have renamed by itself',
    async ({ remove, toTime, others }) => {
      await remove(toTime('04-06'), ONE);
      await others.change({ title: 'Gym X' }, '04-06', ONE);
    },
    ['03-23T07', '03-30T07', '04-06T07 X', '04-13T07', '04-20T07'],
    'kept',
  ],
  [
    'brings the hours and the name, and leaves those times which they have moved or made longer since',
    async ({ change, toTime, others }) => {
      // Two hours and a name for the times from 03-30 on. 04-14T12 and the longer 04-20T07-13 keep
      // the hours that they were given but get the name, so the two sides are joined time by time.
      await change(toTime('03-30'), (seen) => ({ ...moveBy(2)(seen), ...rename() }), FOLLOWING);
      await others.change(at('04-14', '12'), '04-13', ONE);
      await others.change({ ...at('04-20'), to: '2024-04-20T13:00:00Z' }, '04-20', ONE);
    },
    ['03-23T07', '03-30T09 2', '04-06T09 2', '04-14T12 2', '04-20T07-13 2'],
    'joined',
  ],
  [
    'does not end with a time before one that they have renamed since',
    async ({ change, toTime, others }) => {
      // Ending the series with 04-06 would take away 04-20, which carries their name, so nothing
      // of the change is done and 04-13 stays as well.
      await change(toTime('04-06'), leaveAlone, FOLLOWING);
      await others.change({ title: 'Gym X' }, '04-20', ONE);
    },
    ['03-23T07', '03-30T07', '04-06T07', '04-13T07', '04-20T07 X'],
    'refused',
  ],
  [
    'does not leave one time alone where they have renamed another one since',
    async ({ change, toTime, others }) => {
      await change(toTime('04-06'), leaveAlone, ALL);
      await others.change({ title: 'Gym X' }, '04-20', ONE);
    },
    ['03-23T07', '03-30T07', '04-06T07', '04-13T07', '04-20T07 X'],
    'refused',
  ],
  [
    'keeps its rule where another one would leave out a time that they have moved since',
    async ({ change, toTime, others }) => {
      // Every other week from 04-06 on would keep 04-06 and 04-20 and drop 04-13, the very time
      // that they have moved to 04-14T12.
      await change(toTime('04-06'), everyOtherWeek, FOLLOWING);
      await others.change(at('04-14', '12'), '04-13', ONE);
    },
    ['03-23T07', '03-30T07', '04-06T07', '04-14T12', '04-20T07'],
    'given way',
  ],
  [
    'moves them to another day, but not the time that they have moved since',
    async ({ change, toTime, others }) => {
      await change(toTime('04-06'), moveBy(24), FOLLOWING);
      await others.change(at('04-15', '12'), '04-13', ONE);
    },
    ['03-23T07', '03-30T07', '04-07T07', '04-15T12', '04-21T07'],
    'joined',
  ],
  [
    'brings the name also when the server does not say what they have done',
    async ({ tab, change, toTime }) => {
      await change(toTime('04-06'), rename, FOLLOWING);
      const refusal = { data: null, errors: [{ message: 'forbidden', extensions: { type: 'forbidden' } }] };
      // The queries for the events are refused, so the device cannot compare its change with what
      // is there. Mutations still pass, and the name has to arrive all the same.
      tab.line.interfere = async (request, send) =>
        /^query FetchEvents(Etags)?\b/.test(request.query) ? refusal : send();
    },
    ['03-23T07', '03-30T07', '04-06T07 2', '04-13T07 2', '04-20T07 2'],
    'success',
  ],
  [
    'renames all but the one that they have renamed since',
    async ({ change, toTime, others }) => {
      await change(toTime('04-06'), rename, FOLLOWING);
      await others.change({ title: 'Gym X' }, '04-13', ONE);
    },
    ['03-23T07', '03-30T07', '04-06T07 2', '04-13T07 X', '04-20T07 2'],
    'given way',
  ],
  [
    'leaves the name of one time that they have given to it and others since',
    async ({ change, toTime, others }) => {
      await change(toTime('04-06'), (seen) => ({ ...moveBy(2)(seen), ...rename() }), ONE);
      await others.changeFrom('03-30', { title: 'Gym X' });
    },
    ['03-23T07', '03-30T07 X', '04-06T09 X', '04-13T07 X', '04-20T07 X'],
    'given way',
  ],
  [
    'moves the last time before those that they have written to, too',
    async ({ change, toTime, others }) => {
      // The working days from Wednesday 03-27 on are 03-27, 03-28, 03-29, 04-01 and 04-02. Their
      // cut at 03-29 leaves 03-28 as a single time between the untouched start and their part, and
      // it has to move as well.
      await change(toTime('03-28'), moveBy(2), FOLLOWING);
      await others.changeFrom('03-29', { description: 'Ball' });
    },
    ['03-27T07', '03-28T09', '03-29T09 Ball', '04-01T09 Ball', '04-02T09 Ball'],
    'success',
    { ...at('03-27'), recurrence: { ...workingNights.recurrence, until: '2024-04-03' } },
  ],
  [
    'deletes the same night when they keep the nights from moving over midnight',
    async ({ change, toTime, remove, others }) => {
      liveInMoscow();
      // 20 in Greenwich is 23:00 in Moscow, and two hours later is 01:00 on the next day there. So
      // 03-28T22 falls on the 29th in Moscow but is still the night of the 28th, and that one has
      // to be missing once they have set all nights to 19.
      const { uid } = await change(toTime('03-26', undefined, '20'), moveBy(2), FOLLOWING);
      await remove(toTime('03-28', uid, '22'), ONE);
      await others.change(at('03-25', '19'), '03-25');
    },
    ['03-25T19', '03-26T19', '03-27T19', '03-29T19'],
    'given way',
    { ...at('03-25', '20'), ...workingNights },
  ],
  [
    'changes the same night then',
    async ({ change, toTime, others }) => {
      liveInMoscow();
      const { uid } = await change(toTime('03-26', undefined, '20'), moveBy(2), FOLLOWING);
      // The same night moves once more, from 22 to 23, and gets a name. That hour was given to it
      // alone, so it stays, while the other nights take theirs.
      await change(toTime('03-28', uid, '22'), (seen) => ({ ...moveBy(1)(seen), ...rename() }), ONE);
      await others.change(at('03-25', '19'), '03-25');
    },
    ['03-25T19', '03-26T19', '03-27T19', '03-28T23 2', '03-29T19'],
    'given way',
    { ...at('03-25', '20'), ...workingNights },
  ],
  [
    'renames the same nights then, from one on',
    async ({ change, toTime, others }) => {
      liveInMoscow();
      // Four hours bring 03-26T20 to 03-27T00, the next day in Greenwich as well. The time called
      // 03-29T00 is therefore the night of the 28th, and the name goes to the 28th and the 29th.
      const { uid } = await change(toTime('03-26', undefined, '20'), moveBy(4), FOLLOWING);
      await change(toTime('03-29', uid, '00'), rename, FOLLOWING);
      await others.change(at('03-25', '19'), '03-25');
    },
    ['03-25T19', '03-26T19', '03-27T19', '03-28T19 2', '03-29T19 2'],
    'given way',
    { ...at('03-25', '20'), ...workingNights },
  ],
  [
    'leaves the hours of all that they have moved over midnight since',
    async ({ change, toTime, others }) => {
      liveInMoscow();
      await change(toTime('03-27', undefined, '20'), moveBy(-1), FOLLOWING);
      await others.change(at('03-25', '22'), '03-25');
    },
    ['03-25T22', '03-26T22', '03-27T22', '03-28T22', '03-29T22'],
    'given way',
    { ...at('03-25', '20'), ...workingNights },
  ],
  [
    'makes all nights longer, also those that they let begin later from one on',
    async ({ change, toTime, others }) => {
      liveInMoscow();
      // The end goes from 03 to 05. From 03-26 on they have moved the start from 19 to 20, and
      // both stay, which gives `03-26T20-05`.
      await change(toTime('03-28', undefined, '19'), endLater, ALL);
      await others.changeFrom('03-26', { from: '2024-03-26T20:00:00Z', to: '2024-03-27T03:00:00Z' });
    },
    ['03-25T19-05', '03-26T20-05', '03-27T20-05', '03-28T20-05', '03-29T20-05'],
    'joined',
    nights,
  ],
  [
    'makes all nights longer, also those that they let begin after midnight from one on',
    async ({ change, toTime, others }) => {
      liveInMoscow();
      await change(toTime('03-26', undefined, '19'), endLater, ALL);
      // A start at 22 is 01:00 in Moscow, already the day after the one by which the night is
      // counted. The longer end still has to fall on the same morning, at 05, and not a day off.
      await others.changeFrom('03-28', { from: '2024-03-28T22:00:00Z', to: '2024-03-29T03:00:00Z' });
    },
    ['03-25T19-05', '03-26T19-05', '03-27T19-05', '03-28T22-05', '03-29T22-05'],
    'joined',
    nights,
  ],
  [
    'makes one night longer that they let begin after midnight with all others',
    async ({ change, toTime, others }) => {
      liveInMoscow();
      await change(toTime('03-27', undefined, '19'), endLater, ONE);
      await others.change({ from: '2024-03-25T22:00:00Z', to: '2024-03-26T03:00:00Z' }, '03-25');
    },
    ['03-25T22-03', '03-26T22-03', '03-27T22-05', '03-28T22-03', '03-29T22-03'],
    'joined',
    nights,
  ],
  [
    'moves one time to another day at the hour that they have given to all',
    async ({ change, toTime, others }) => {
      // The day comes from the device and the hour from them: 04-06T07 moved by a day, at their
      // 05, gives 04-07T05.
      await change(toTime('04-06'), moveBy(24), ONE);
      await others.change(at('03-23', '05'));
    },
    ['03-23T05', '03-30T05', '04-07T05', '04-13T05', '04-20T05'],
    'joined',
  ],
  [
    'moves all to another day at the hour that they have given to all',
    async ({ change, toTime, others }) => {
      await change(toTime('04-06'), moveBy(24), ALL);
      await others.change(at('03-23', '05'));
    },
    ['03-24T05', '03-31T05', '04-07T05', '04-14T05', '04-21T05'],
    'joined',
  ],
  [
    'moves the following ones to another day at the hour that they have given to all',
    async ({ change, toTime, others }) => {
      await change(toTime('04-06'), moveBy(24), FOLLOWING);
      await others.change(at('03-23', '05'));
    },
    ['03-23T05', '03-30T05', '04-07T05', '04-14T05', '04-21T05'],
    'joined',
  ],
  [
    'does not delete one time that they have moved by itself',
    async ({ remove, toTime, others }) => {
      await remove(toTime('04-06'), ONE);
      await others.change(at('04-07', '12'), '04-06', ONE);
    },
    ['03-23T07', '03-30T07', '04-07T12', '04-13T07', '04-20T07'],
    'kept',
  ],
  [
    'reaches a part that others have renamed, whichever time was chosen',
    async ({ change, toTime, others }) => {
      // The chosen time, 04-20, lies in the last of three parts when the change is sent, under a
      // uid that the device has not given it. The change brings no title, so their names stay
      // beside the new hours and nothing has to give way.
      await change(toTime('04-20'), moveBy(2), ALL);
      await others.changeFrom('04-13', { title: 'Gym Y' });
      await others.changeFrom('03-30', { title: 'Gym X', description: 'Ball' });
    },
    ['03-23T09', '03-30T09 X Ball', '04-06T09 X Ball', '04-13T09 Y', '04-20T09 Y'],
    'success',
  ],
  [
    'leaves a part that others have renamed to a name of its own, and says so',
    async ({ change, toTime, others }) => {
      // Here the change brings a name too, and their part has got another one. From 04-13 on it is
      // then left as a whole, its hours included, unlike in the case before.
      await change(toTime('03-23'), (seen) => ({ ...moveBy(2)(seen), ...rename() }), ALL);
      await others.changeFrom('04-13', { title: 'Gym X' });
    },
    ['03-23T09 2', '03-30T09 2', '04-06T09 2', '04-13T07 X', '04-20T07 X'],
    'given way',
  ],
  [
    'does nothing to other series of the same title',
    async ({ createBefore, tab, change, toTime, others }) => {
      // A twin with the same title, day and hour is made and deleted first; the deletion is sent
      // when the next creation goes online. Another series runs at 12. Neither may be taken for a
      // part cut from this one, so the times at 12 stay where they are.
      await tab.remove(await createBefore({ ...at('03-23'), ...weeklyOn('SA') }));
      await createBefore({ ...at('03-23', '12'), ...weeklyOn('SA') });
      await change(toTime('03-30'), moveBy(2), ALL);
      await others.changeFrom('03-30', { title: 'Gym X' });
    },
    [
      ...['03-23T09', '03-23T12', '03-30T09 X', '03-30T12', '04-06T09 X', '04-06T12'],
      ...['04-13T09 X', '04-13T12', '04-20T09 X', '04-20T12'],
    ],
    'success',
  ],
  [
    'reaches the renamed days of a daily series',
    async ({ change, toTime, others }) => {
      await change(toTime('03-24'), moveBy(2), ALL);
      await others.changeFrom('03-24', { title: 'Gym X' });
    },
    ['03-23T09', '03-24T09 X', '03-25T09 X', '03-26T09 X'],
    'success',
    { recurrence: { freq: 'DAILY', count: 4 } },
  ],
  [
    'says that it has not deleted a part that others have renamed',
    async ({ remove, toTime, others }) => {
      await remove(toTime('04-06'), ALL);
      await others.changeFrom('04-13', { title: 'Gym X' });
    },
    ['04-13T07 X', '04-20T07 X'],
    'given way',
  ],
  [
    'leaves a series ended that others have ended',
    async ({ change, toTime, others }) => {
      // They have ended the series before 04-13. The move by a day must not bring back the later
      // times, so three are left, now on Sundays.
      await change(toTime('03-30'), moveBy(24), ALL);
      await others.remove('04-13', FOLLOWING);
    },
    ['03-24T07', '03-31T07', '04-07T07'],
    'success',
  ],
  [
    'leaves the hours that they have given to all since, and says so',
    async ({ change, toTime, others }) => {
      await change(toTime('03-30'), (seen) => ({ ...moveBy(2)(seen), ...rename() }), ALL);
      await others.change(at('03-23', '05'));
    },
    ['03-23T05 2', '03-30T05 2', '04-06T05 2', '04-13T05 2', '04-20T05 2'],
    'given way',
  ],
  [
    'leaves the hours that the following times have got with all others, also after a lost answer',
    async ({ tab, change, toTime, others }) => {
      await change(toTime('04-06'), (seen) => ({ ...moveBy(2)(seen), ...rename() }), FOLLOWING);
      await others.change(at('03-23', '05'));
      // The first attempt is carried out, so the second one finds the device's own traces on the
      // server. It must not take them for a change by others, nor put the hour at 09 after all.
      loseFirstAnswer(tab);
    },
    ['03-23T05', '03-30T05', '04-06T05 2', '04-13T05 2', '04-20T05 2'],
    'given way',
  ],
  [
    'leaves the day and the rule that they have given to all since',
    async ({ change, toTime, others }) => {
      await change(toTime('04-06'), moveBy(48), ALL);
      await others.change(at('03-24', '05'));
    },
    ['03-24T05', '03-31T05', '04-07T05', '04-14T05', '04-21T05'],
    'given way',
  ],
  [
    'leaves the name that they have given to all since, and brings the hours',
    async ({ change, toTime, others }) => {
      await change(toTime('03-30'), (seen) => ({ ...moveBy(2)(seen), ...rename() }), ALL);
      await others.change({ title: 'Gym X' });
    },
    ['03-23T09 X', '03-30T09 X', '04-06T09 X', '04-13T09 X', '04-20T09 X'],
    'given way',
  ],
  [
    'brings a name beside the hours that they have given to all since',
    async ({ change, toTime, others }) => {
      await change(toTime('03-30'), rename, ALL);
      await others.change(at('03-23', '05'));
    },
    ['03-23T05 2', '03-30T05 2', '04-06T05 2', '04-13T05 2', '04-20T05 2'],
    'success',
  ],
  [
    'leaves the rule that they have given to it since',
    async ({ change, toTime, others }) => {
      await change(
        toTime('03-30'),
        ({ recurrence }) => ({ recurrence: { ...recurrence, interval: 3 } }),
        ALL,
      );
      // Every second week gives 03-23, 04-06 and 04-20. The device's every third week would have
      // given 03-23 and 04-13.
      await others.repeat({ ...weeklyOn('SA').recurrence, interval: 2 });
    },
    ['03-23T07', '04-06T07', '04-20T07'],
    'given way',
  ],
  [
    'leaves the hours that they have given to these times, but to none before, also after a lost answer',
    async ({ tab, change, toTime, others }) => {
      await change(toTime('04-06'), moveBy(2), FOLLOWING);
      await others.changeFrom('04-06', at('04-06', '12'));
      loseFirstAnswer(tab);
    },
    ['03-23T07', '03-30T07', '04-06T12', '04-13T12', '04-20T12'],
    'given way',
  ],
  [
    'leaves the hours of some of them, and reaches those before and after, also after a lost answer',
    async ({ tab, change, toTime, others }) => {
      await change(toTime('03-30'), moveBy(2), FOLLOWING);
      // Their cuts leave 03-30 alone, 04-06 at 12, and a part from 04-13 on with a new text. The
      // move skips the middle one and still reaches the last, where they have not touched the
      // hours.
      await others.changeFrom('04-13', { description: 'Ball' });
      await others.changeFrom('04-06', at('04-06', '12'));
      loseFirstAnswer(tab);
    },
    ['03-23T07', '03-30T09', '04-06T12', '04-13T09 Ball', '04-20T09 Ball'],
    'given way',
  ],
  [
    'replaces what they have given to one time since',
    async ({ change, toTime, others }) => {
      await change(toTime('03-30'), (seen) => ({ ...moveBy(2)(seen), ...rename() }), ALL);
      // Their change is for one time, the device's for all and made from that very time, so `X` at
      // 12 gives way to `2` at 09.
      await others.change({ title: 'Gym X', ...at('03-30', '12') }, '03-30', ONE);
    },
    ['03-23T09 2', '03-30T09 2', '04-06T09 2', '04-13T09 2', '04-20T09 2'],
    'success',
  ],
  [
    'leaves what they have written to one of the later times since, also in another calendar',
    async ({ change, toTime, others }) => {
      await change(
        toTime('03-30'),
        (seen) => ({ ...write(), ...moveBy(2)(seen), ...toClub(seen) }),
        FOLLOWING,
      );
      await others.change({ description: 'Ball Y' }, '04-13', ONE);
    },
    ['03-23T07', '03-30T09 Ball', '04-06T09 Ball', '04-13T09 Ball Y', '04-20T09 Ball'],
    'given way',
  ],
  [
    'moves whole days, whatever they have written beside it',
    async ({ change, toTime, others }) => {
      await change({ ...toTime('03-30'), recurrenceID: '2024-03-30T00:00:00Z' }, moveBy(24), ALL);
      await others.change({ description: 'Ball' });
    },
    ['03-24T00 Ball', '03-31T00 Ball', '04-07T00 Ball', '04-14T00 Ball', '04-21T00 Ball'],
    'success',
    { from: '2024-03-23T00:00:00Z', to: '2024-03-24T00:00:00Z', fullDay: true, ...weeklyOn('SA') },
  ],
  [
    'ends the nights that the device has made of a single one, whatever they have made of that',
    async ({ change, remove, toTime, others }) => {
      // A null `recurrenceID` names the single event, which this edit turns into a daily one. The
      // end before 03-26 builds on times that exist on the device alone, and it has to hold
      // although the event has moved to 09 and has another name by then.
      await change({ ...toTime('03-23'), recurrenceID: null }, everyDay, ONE);
      await remove(toTime('03-26'), FOLLOWING);
      await others.change({ title: 'Gym X', ...at('03-23', '09') });
    },
    ['03-23T09 X', '03-24T09 X', '03-25T09 X'],
    'joined',
    {},
  ],
  [
    'renames the later ones of such nights',
    async ({ change, remove, toTime, others }) => {
      await change({ ...toTime('03-23'), recurrenceID: null }, everyDay, ONE);
      await remove(toTime('03-26'), FOLLOWING);
      await change(toTime('03-25'), rename, FOLLOWING);
      await others.change({ title: 'Gym X' });
    },
    ['03-23T07 X', '03-24T07 X', '03-25T07 2'],
    'success',
    {},
  ],
  [
    'takes no earlier change of the same device for theirs, though an answer is lost',
    async ({ tab, change, toTime, others }) => {
      // The moves add up to 2 + 24 + 3 = 29 hours, so 03-23T07 ends at 03-24T12. Each change names
      // its time as the one before has left it: 03-30T07, 03-30T09, 03-31T09.
      await change(toTime('03-30'), (seen) => ({ ...moveBy(2)(seen), ...rename() }), ALL);
      await change(toTime('03-30', undefined, '09'), moveBy(24), ALL);
      await change(toTime('03-31', undefined, '09'), moveBy(3), ALL);
      await others.change({ description: 'Ball' });
      loseFirstAnswer(tab);
    },
    ['03-24T12 2 Ball', '03-31T12 2 Ball', '04-07T12 2 Ball', '04-14T12 2 Ball', '04-21T12 2 Ball'],
    'success',
  ],
])(
  'a change of several times that others have changed meanwhile %s',
  async (_name, act, expected, notice, members = weeklyOn('SA')) => {
    const series = await openSeries(members);
    await act(series);
    await series.goOnline();
    expect(await series.list()).toEqual(expected);
    await expect.poll(() => series.tab.notices.at(-1), soon).toBe(notice);
  },
);

// In these rows nothing of the device's change is left that would set the later times apart from
// the earlier ones, so a cut would only make two series that are alike.
it.each<[string, Edit, [event: object, day?: string, range?: RecurrenceRange], string]>([
  ['renamed it', rename, [{ title: 'Gym X' }], 'given way'],
  ['given it the same name', rename, [{ title: 'Gym 2' }], 'success'],
  ['moved it', moveBy(2), [at('03-23', '05')], 'given way'],
  ['moved it to the same day', moveBy(24), [at('03-24', '05')], 'joined'],
  ['moved a time that it would lose', everyOtherWeek, [at('04-14', '12'), '04-13', ONE], 'given way'],
])(
  'a series is not split for a change of later times of which nothing is left since others have %s',
  async (_name, edit, theirs, notice) => {
    const { tab, change, toTime, others, goOnline, listSeries } = await openSeries(weeklyOn('SA'));
    await change(toTime('04-06'), edit, FOLLOWING);
    await others.change(...theirs);
    await goOnline();
    await expect.poll(() => tab.notices.at(-1), soon).toBe(notice);
    const { uids, times } = await listSeries();
    expect(uids.size).toBe(1);
    // The device has made the change in its own copy first, so the copy has to come back to what
    // the server lists.
    await expect.poll(async () => (await listSeries()).copy, soon).toEqual(times);
  },
);

it('deletes a series at the second attempt where others have renamed a time that the device does not have', async () => {
  const { tab, toTime, remove, others, goOnline, listSeries } = await openSeries(weeklyOn('SA'));
  // 06-15 is a Saturday of this series, weeks after the last time that is listed. The first
  // attempt meets their name there and deletes nothing, so five times stay; the second one deletes
  // the series.
  await others.change({ title: 'Gym with Ann' }, '06-15', ONE);
  const left: number[] = [];
  for (const _attempt of [1, 2]) {
    tab.network.setOnline(false);
    await remove(toTime('03-23'), ALL);
    await goOnline();
    left.push((await listSeries()).times.length);
  }
  expect(left).toEqual([5, 0]);
});
