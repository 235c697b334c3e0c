/*
 * Checks what is left of a person's edit when others move the same weekly series before it
 * arrives. Each case creates the series in a backend of its own, edits its second time, moves the
 * series for all, and compares the printed times. The edit travels by one of two roads: an open
 * form that goes through saveEvent, or a mutation held back by an offline client and replayed
 * after its name and hours are adapted. The first table expects the same result from both roads;
 * the second covers a form that saves without having received the move.
 */
import { format } from 'date-fns';
import { type DocumentNode, getOperationAST } from 'graphql';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { fetchNewestEvent } from '@/client/models';
import { type EventFormState, joinHours, OpenEvent } from '@/components/form-model';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { RecurrenceRange } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { toIsoString } from '@/foundation/dates';
import { openBackend } from '@/offline/backend/testing/open-backend';
import { renameTime } from '@/offline/layer/queue/change-subject';
import { joinHours as joinSentHours } from '@/offline/layer/queue/join-hours';
import { saveEvent } from './save-event';
import { sendUpdate } from './send-update';
import { openDevice } from './testing/open-device';

const { ALL, FOLLOWING, ONE } = RecurrenceRange;
const ZONE = 'Europe/Berlin';
const HOUR = 3_600_000;

// Dates are built and printed by the clocks of the process, while the account has a zone of its
// own. Both are set to Berlin, so that the expected texts hold on any machine.
beforeEach(() => {
  vi.stubEnv('TZ', ZONE);
  setUserTimezone(ZONE);
});
afterEach(() => {
  vi.unstubAllEnvs();
  setUserTimezone(null);
});

type Edit = Partial<EventFormState>;
/**
 * The arguments of `at`. Hours may be fractions or run past midnight: [24, 2.5] starts at 02:30,
 * and [24, 20, 12] ends at 08:00 on the 25th.
 */
type Hours = [day: number, hour: number, hours?: number];

/** Days of March 2027 by Berlin's clocks, which are put forward in the night to the 28th, a Sunday. */
const at = (day: number, hour: number, hours = 1): Pick<EventFormState, 'from' | 'to'> => ({
  from: new Date(2027, 2, day, 0, hour * 60),
  to: new Date(2027, 2, day, 0, (hour + hours) * 60),
});

async function openSeries(first: ReturnType<typeof at>) {
  const { backend, ask } = await openBackend({ timeZone: ZONE });
  const times = { from: first.from.toISOString(), to: first.to.toISOString() };
  const eventInput = { uid: 'S', title: 'A', description: '', ...times, recurrence: { freq: 'WEEKLY' } };
  await backend.eventService.createEvent({ eventInput });
  // The round trip through JSON leaves plain data, as an answer from the network would be.
  const run = async (query: DocumentNode, variables: object) =>
    JSON.parse(JSON.stringify(await backend.operations.executeOperation({ query, variables })));
  const device = openDevice(run);
  // Months count from zero, so this reaches from 15 March to 4 April and holds three weekly times.
  // They are sorted because openSecond picks by position.
  const list = async () => {
    const shown = await device.list(Date.UTC(2027, 2, 15), Date.UTC(2027, 3, 4));
    return shown.sort((a, b) => a.from - b.from);
  };
  const openSecond = async () => {
    const [, second] = await list();
    if (!second) throw new Error('The series has no second time');
    return device.open(second);
  };
  // The hours are those of the named occurrence, and the rest shift with it: the 24th at 10:00
  // moved to the 25th at 12:00 also brings the 17th to the 18th.
  const moveAll = (recurrenceID: string | null, { from, to }: ReturnType<typeof at>) =>
    ask(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
        updateEvent(uri: $uri, event: $event, recurrenceRange: ALL) { uid }
      }`,
      {
        uri: { uid: 'S', calendar: 'home', recurrenceID },
        event: { from: from.toISOString(), to: to.toISOString() },
      },
    );
  const toText = (time: number) => format(time, 'd HH:mm');
  return {
    run,
    client: device.client,
    openSecond,
    moveAll,
    // The length is elapsed time, so a night from 20:00 on the 27th to 08:00 prints +11, as the
    // clocks skip an hour.
    print: async () =>
      (await list()).map(({ from, to }) => `${toText(from)} +${(to - from) / HOUR}`).join(', '),
  };
}

type Series = Awaited<ReturnType<typeof openSeries>>;
type Road = (
  series: Series,
  edit: Edit,
  range: RecurrenceRange,
  moved: ReturnType<typeof at>,
) => Promise<void>;

/** The form is open while others move the series. */
const openForm =
  (hears: boolean): Road =>
  async ({ client, openSecond, moveAll }, edit, recurrenceRange, moved) => {
    // The form has to open before moveAll runs, or its edit would already start from the moved
    // hours.
    const form = new OpenEvent(await openSecond(), joinHours);
    form.change((state) => ({ ...state, ...edit }));
    await moveAll(form.getUri().recurrenceID, moved);
    if (hears) form.receive(await openSecond());
    await saveEvent(client, form, { recurrenceRange }, { isShown: () => true, isRepeated: false });
  };
const saveFromForm = openForm(true);

/** The change waits for the network meanwhile. */
const sendLater: Road = async ({ run, client, openSecond, moveAll }, edit, recurrenceRange, moved) => {
  const waiting: [DocumentNode, Record<string, unknown>][] = [];
  // Reads still reach the backend, but a mutation is only noted and answered with empty data, so
  // nothing is written before the replay below.
  const offline = openDevice(async (query, variables) => {
    if (getOperationAST(query)?.operation !== 'mutation') return run(query, variables);
    waiting.push([query, { ...variables }]);
    return { data: {} };
  });
  const seen = await openSecond();
  const form = new OpenEvent(seen);
  form.change((state) => ({ ...state, ...edit }));
  await sendUpdate(offline.client, { ...form.getEdit(), recurrenceRange, saveId: 'A' });
  await moveAll(seen.recurrenceID, moved);
  // The move has given the second time another recurrenceID, while the waiting change still names
  // the old one.
  const { recurrenceID: current } = await openSecond();
  const newest = await fetchNewestEvent(client, { ...seen, calendar: 'home', recurrenceID: current });
  if (!newest) throw new Error('The time is gone');
  for (const [query, variables] of waiting) {
    const renamed = renameTime(variables, toIsoString(String(seen.recurrenceID)), String(current));
    // A refusal comes back within the result instead of rejecting, so it has to be looked for.
    expect(await run(query, joinSentHours(renamed, newest, {}))).not.toHaveProperty('errors');
  }
};

/*
 * An open form and a change that waits know different things of the event, and so each has code of its own for this. To
 * the person it is one rule.
 */
it.each<[string, Hours | { interval: number }, RecurrenceRange, Hours, string]>([
  ['the chosen hour', [24, 15], ONE, [25, 12], '18 12:00 +1, 25 15:00 +1, 1 12:00 +1'],
  ['the chosen hour of all', [24, 15], ALL, [25, 12], '18 15:00 +1, 25 15:00 +1, 1 15:00 +1'],
  ['a night', [24, 20, 12], ONE, [27, 10], '20 10:00 +1, 27 20:00 +11, 3 10:00 +1'],
  ['an hour that is skipped there', [24, 2.5], ONE, [28, 10], '21 10:00 +1, 28 03:30 +1'],
  ['a day of its own', [26, 10], ONE, [25, 10], '18 10:00 +1, 26 10:00 +1, 1 10:00 +1'],
  ['the chosen day of all', [26, 10], ALL, [24, 12], '19 12:00 +1, 26 12:00 +1, 2 12:00 +1'],
  ['the chosen day of all nights', [26, 10], ALL, [23, 23], '18 23:00 +1, 25 23:00 +1, 1 23:00 +1'],
  ['the length alone', [24, 10, 2], ALL, [25, 15], '18 15:00 +2, 25 15:00 +2, 1 15:00 +2'],
  ['the length, at another hour', [24, 10, 2], ONE, [24, 15], '17 15:00 +1, 24 15:00 +2, 31 15:00 +1'],
  ['the chosen end', [24, 10, 4], ONE, [25, 9, 2], '18 09:00 +2, 25 09:00 +5, 1 09:00 +2'],
  ['the rule alone', { interval: 2 }, ALL, [25, 15], '25 15:00 +1'],
])('%s goes along with others who move the series', async (_name, chosen, range, moved, expected) => {
  const edit = Array.isArray(chosen)
    ? at(...chosen)
    : { recurrence: withRecurrenceDefaults({ freq: 'WEEKLY', ...chosen }) };
  // Each road gets a fresh series, since both write to it. The road's name is the message that
  // tells which one failed.
  for (const [road, take] of Object.entries({ saveFromForm, sendLater })) {
    const series = await openSeries(at(17, 10));
    await take(series, edit, range, at(...moved));
    expect(await series.print(), road).toBe(expected);
  }
});

// Only what the person changed may win. In the last row the end was put at 14:00 and others chose
// 09:00 to 11:00 a day later, which gives 09:00 to 14:00, printed as +5.
it.each<[string, Hours, RecurrenceRange, Hours, string]>([
  ['day', [26, 10], ALL, [24, 12, 2], '19 12:00 +2, 26 12:00 +2, 2 12:00 +2'],
  ['day', [26, 10], FOLLOWING, [24, 12, 2], '17 12:00 +2, 26 12:00 +2, 2 12:00 +2'],
  ['end', [24, 10, 4], FOLLOWING, [24, 12], '17 12:00 +1, 24 12:00 +2, 31 12:00 +2'],
  ['end', [24, 10, 4], ALL, [25, 9, 2], '18 09:00 +5, 25 09:00 +5, 1 09:00 +5'],
])(
  'a form that has not heard of it changes only the %s of a series to which others give other hours',
  async (_name, chosen, range, moved, expected) => {
    const series = await openSeries(at(17, 10));
    await openForm(false)(series, at(...chosen), range, at(...moved));
    expect(await series.print()).toBe(expected);
  },
);
