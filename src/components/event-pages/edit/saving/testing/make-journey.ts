import { vi } from 'vitest';
import { DeleteEvent } from '@/client/graphql/documents';
import {
  type EventFormState,
  type EventSave,
  followStart,
  getLocalStart,
  isRecurrenceEqual,
} from '@/components/form-model';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { RecurrenceRange } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { createUuid } from '@/foundation/ids';
import { openBackend } from '@/offline/backend/testing/open-backend';
import { Dice } from '../../../../../../host/offline/random/dice';
import { sendUpdate } from '../send-update';
import { fromDay, fromWall, toDay, toWall, toWeekday } from './clocks';
import { type Edit, expectAfter, toLines } from './expect-after';
import { type Device, openDevice, type Shown } from './open-device';

const DAY = 86_400_000;
const HOUR = 3_600_000;
const WEEKDAYS = ['MO', 'TU', 'WE', 'TH', 'FR', 'SA', 'SU'];
const { ALL, FOLLOWING, ONE } = RecurrenceRange;

/** A server that does a request once, however often it comes under the same id. */
async function openServer(timeZone: string) {
  const { backend } = await openBackend({ timeZone });
  const answers = new Map<string, Promise<object>>();
  const server: Parameters<typeof openDevice>[0] = async (query, variables, requestId) => {
    const known = requestId ? answers.get(requestId) : undefined;
    const answer = known ?? backend.operations.executeOperation({ query, variables });
    if (requestId) answers.set(requestId, answer);
    return JSON.parse(JSON.stringify(await answer));
  };
  return { backend, server };
}

export interface Fault {
  expected: string[];
  seen: string[];
}

/** One person, with two devices, changes a series a few times. Gives the story, and where it went wrong. */
export async function makeJourney(seed: number): Promise<{ story: string[]; fault?: Fault }> {
  const dice = new Dice(seed);
  const story: string[] = [];
  const timeZone = dice.pick(['Europe/Moscow', 'America/New_York', 'Pacific/Auckland', 'Europe/Berlin']);
  const deviceTimeZone = dice.percent(50)
    ? timeZone
    : dice.pick(['America/Los_Angeles', 'Europe/Moscow', 'Pacific/Auckland', 'America/New_York']);
  vi.stubEnv('TZ', deviceTimeZone);
  setUserTimezone(timeZone);
  const { backend, server } = await openServer(timeZone);
  const devices = [openDevice(server), openDevice(server)] as const;

  const firstDay = toDay(Date.UTC(2027, 1, 22)) + dice.below(21);
  const hour = dice.pick([9, 10, 14, 18, 22, 0, 2]);
  const weekday = toWeekday(firstDay);
  const date = new Date(fromDay(firstDay)).getUTCDate();
  const rules = [
    { freq: 'WEEKLY' },
    { freq: 'WEEKLY', interval: 2 },
    { freq: 'DAILY' },
    { freq: 'DAILY', interval: 3 },
    { freq: 'WEEKLY', count: 6 },
    { freq: 'DAILY', count: 20 },
    {
      freq: 'WEEKLY',
      until: new Date(fromWall(fromDay(firstDay + 42, hour * HOUR), timeZone)).toISOString(),
    },
    {
      freq: 'WEEKLY',
      // Near midnight, another zone may have one of the two days in a week that the rule leaves out.
      interval: deviceTimeZone === timeZone ? dice.pick([1, 2]) : 1,
      weekdays: [] as { day: string; offset: number }[],
    },
    // Later in the month the lengths of the months would count.
    date > 7 && date < 20 ? { freq: 'MONTHLY', monthdays: [date] } : { freq: 'WEEKLY' },
  ];
  const rule = dice.pick(rules);
  if (rule.weekdays) {
    const days = [weekday, (weekday + 1 + dice.below(6)) % 7].sort();
    // The form takes these two for "the weekend", which becomes the working days on one of those.
    const shownAlone = days.join() === '5,6' ? [weekday] : days;
    rule.weekdays = shownAlone.map((day) => ({ day: WEEKDAYS[day] ?? '', offset: 0 }));
  }
  const start = fromWall(fromDay(firstDay, hour * HOUR), timeZone);
  const eventInput = {
    uid: 'SERIES',
    title: 'A',
    description: '',
    from: new Date(start).toISOString(),
    to: new Date(start + HOUR).toISOString(),
    recurrence: rule,
  };
  await backend.eventService.createEvent({ eventInput });
  story.push(`${timeZone}, device in ${deviceTimeZone}; ${JSON.stringify(eventInput)}`);

  const [windowStart, windowEnd] = [start - 40 * DAY, start + 140 * DAY];
  const list = () => devices[0].list(windowStart, windowEnd);
  let gone: Shown[] = [];
  /** Series whose rule the person chose. */
  const chosen = new Set<string>();

  /** Only the middle: at its ends, times come in and go out. */
  const compare = (expected: readonly Shown[], seen: readonly Shown[]): Fault | undefined => {
    const bounds = [start - 20 * DAY, start + 90 * DAY] as const;
    const fault = {
      expected: toLines(expected, timeZone, ...bounds),
      seen: toLines(seen, timeZone, ...bounds),
    };
    return fault.expected.join('\n') === fault.seen.join('\n') ? undefined : fault;
  };

  const invent = (
    base: EventFormState,
    open: Shown,
    range: RecurrenceRange,
    isDisturbed: boolean,
  ): { edit: Edit; edited: EventFormState } => {
    const edit: Edit = {};
    if (dice.percent(50))
      edit.title = dice.pick(['B', 'C', 'D', 'E'].filter((title) => title !== open.title));
    if (dice.percent(60) || !edit.title) {
      const distance = !isDisturbed && dice.percent(40) ? dice.pick([-2, -1, 1, 2, 7]) : 0;
      // The weekend would become the working days.
      const isWeekend = base.recurrence.weekdays?.map(({ day }) => day).join() === 'SA,SU';
      const days = isWeekend ? 0 : distance;
      const from = new Date(base.from);
      from.setDate(from.getDate() + days);
      if (dice.percent(70) || !days) from.setHours(dice.pick([8, 11, 15, 17]));
      const length = dice.percent(30) ? 2 * HOUR : open.to - open.from;
      edit.days = days;
      const isSame = from.getTime() === open.from && length === open.to - open.from;
      edit.times = isSame ? undefined : { from: from.getTime(), to: from.getTime() + length };
    }
    let edited = { ...base, title: edit.title ?? base.title };
    if (edit.times) {
      const [from, to] = [new Date(edit.times.from), new Date(edit.times.to)];
      const followed = followStart(base.recurrence, getLocalStart(base), from);
      edited = { ...edited, from, to, recurrence: followed };
    }
    if (range !== ONE && !rule.count && !rule.until && !edit.days && !isDisturbed && dice.percent(15)) {
      edit.every = dice.pick([1, 7, 14]);
      const days = edit.every === 1 ? {} : { weekdays: null };
      const freq = edit.every === 1 ? 'DAILY' : 'WEEKLY';
      const other = withRecurrenceDefaults({ ...days, freq, interval: edit.every === 14 ? 2 : 1 });
      if (isRecurrenceEqual(edited.recurrence, other, edited.from)) edit.every = undefined;
      else edited.recurrence = other;
    }
    return { edit, edited };
  };

  const save = async (device: Device, request: EventSave): Promise<unknown> => {
    const isLost = dice.percent(25);
    device.loseNextAnswer(isLost);
    try {
      await sendUpdate(device.client, request);
      device.loseNextAnswer(false);
    } catch (error) {
      if (!isLost) return error;
      story.push('  the answer is lost, and the save repeated');
      return sendUpdate(device.client, request).then(
        () => undefined,
        (reason: unknown) => reason,
      );
    }
    return undefined;
  };

  /** Somebody else with the same series, who was quicker. Tells whether they have taken out a single time. */
  const disturb = async (uid: string): Promise<boolean> => {
    const [, device] = devices;
    const others = (await list()).filter(
      (one) => one.uid === uid && one.from > start - DAY && one.from < start + 60 * DAY,
    );
    if (others.length === 0) return false;
    const open = dice.pick(others);
    const name = new Date(toWall(open.from, timeZone)).toISOString().slice(0, 16);
    const recurrenceRange = open.recurrenceID ? dice.pick([ONE, FOLLOWING, ALL]) : null;
    if (open.recurrenceID && dice.percent(30)) {
      story.push(`  meanwhile another device deletes ${recurrenceRange} of ${name}`);
      const { calendar, recurrenceID } = open;
      const event = { uid, calendar, recurrenceID, recurrenceRange };
      await device.client.mutate({ mutation: DeleteEvent, variables: { event } });
      return recurrenceRange === ONE;
    }
    const base = await device.open(open);
    const [from, to] = [new Date(base.from), new Date(base.to)];
    if (dice.percent(60)) from.setHours(12);
    to.setTime(from.getTime() + HOUR);
    story.push(`  meanwhile another device moves ${recurrenceRange} of ${name} to ${from.toISOString()}`);
    const edited = { ...base, from, to, title: 'Z' };
    await sendUpdate(device.client, { seen: base, shown: edited, recurrenceRange, saveId: createUuid() });
    return false;
  };

  for (let step = 0; step < 4; step += 1) {
    const isDisturbed = step === 3 && deviceTimeZone === timeZone && dice.percent(60);
    let before = await list();
    const inner = before.filter(({ from }) => from > start - 15 * DAY && from < start + 45 * DAY);
    if (inner.length === 0) break;
    let open = dice.pick(inner);
    const name = `${open.title} ${new Date(toWall(open.from, timeZone)).toISOString().slice(0, 16)}`;

    if (open.recurrenceID && dice.percent(20)) {
      story.push(`${step}: deletes ${name}`);
      const { uid, calendar, recurrenceID } = open;
      const event = { uid, calendar, recurrenceID, recurrenceRange: ONE };
      await devices[0].client.mutate({ mutation: DeleteEvent, variables: { event } });
      gone.push({ ...open, from: Date.parse(recurrenceID), isVirtual: false, isGone: true });
      const fault = compare(
        before.filter((shown) => shown !== open),
        await list(),
      );
      if (fault) return { story, fault };
      continue;
    }

    const range = open.recurrenceID ? dice.pick([ONE, FOLLOWING, ALL]) : ONE;
    const base = await devices[0].open(open);
    const { edit, edited } = invent(base, open, range, isDisturbed);
    story.push(
      `${step}: ${range} of ${name}: ${JSON.stringify({ ...edit, times: edit.times && new Date(toWall(edit.times.from, timeZone)).toISOString().slice(0, 16) })}`,
    );
    let isThere = true;
    if (isDisturbed) {
      const isOneDeleted = await disturb(open.uid);
      before = await list();
      const toSlotDay = ({ recurrenceID, from }: Shown) =>
        toDay(toWall(recurrenceID ? Date.parse(recurrenceID) : from, timeZone));
      const { uid } = open;
      const day = toSlotDay(open);
      const found = before.find((shown) => shown.uid === uid && toSlotDay(shown) === day);
      // Whoever means all of them still means the others.
      const isMeant = range === ALL && isOneDeleted;
      isThere = Boolean(found) || isMeant || !(edit.title || edit.times);
      open = found ?? open;
    }
    const ofSeries = before.filter(({ uid }) => uid === open.uid);
    const rest = before.filter(({ uid }) => uid !== open.uid);
    const saveId = createUuid();
    const recurrenceRange = open.recurrenceID ? range : null;
    const error = await save(devices[0], { seen: base, shown: edited, recurrenceRange, saveId });
    if (error) story.push(`  refused: ${error}`);
    const slots = ofSeries.map((shown) => toDay(toWall(Date.parse(shown.recurrenceID ?? ''), timeZone)));
    const weekdays = rule.weekdays && !chosen.has(open.uid) ? [...new Set(slots.map(toWeekday))] : [];
    const isLater = ({ uid, from }: Shown) => uid === open.uid && from >= Date.parse(open.recurrenceID ?? '');
    if (range === FOLLOWING && !error)
      gone = gone.map((one) => (isLater(one) ? { ...one, uid: saveId } : one));
    const known = [...ofSeries, ...gone.filter(({ uid }) => uid === open.uid || uid === saveId)];
    const { interval = 1 } = rule;
    const situation = { before: known, open, range, timeZone, weekdays, interval, lastDay: toDay(windowEnd) };
    const after = expectAfter(edit, situation);
    const expected = error ? before : [...rest, ...after];
    const fault = compare(expected, await list());
    if (!error) {
      const moved = after.filter(({ isGone }) => isGone);
      gone = [...gone.filter(({ uid }) => uid !== open.uid && uid !== saveId), ...moved];
      if (edit.every || chosen.has(open.uid)) chosen.add(range === FOLLOWING ? saveId : open.uid);
    }
    if (fault) return { story, fault };
    if (Boolean(error) === isThere) {
      return { story, fault: { expected: [isThere ? 'no refusal' : 'a refusal'], seen: [String(error)] } };
    }
  }
  return { story };
}
