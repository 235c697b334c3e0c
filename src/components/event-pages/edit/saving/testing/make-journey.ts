/*
 * Plays random changes to one repeating event against a backend and compares what a device then
 * lists with what expectAfter works out on its own. The seed feeds one Dice, from which the zones,
 * the series and each change are drawn in turn, so another draw in between shifts the later ones.
 * Up to four steps follow each other, and each starts from the list that the last one left. What a
 * list cannot tell, the times taken out and the rule of each series, is carried from step to step
 * beside it. The first difference ends the journey, and the story tells how it came about.
 */
import { vi } from 'vitest';
import { DeleteEvent } from '@/client/graphql/documents';
import {
  type EventFormState,
  type EventSave,
  followMovedTime,
  getLocalStart,
  isRecurrenceEqual,
} from '@/components/form-model';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { RecurrenceRange } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { WEEKDAYS } from '@/foundation/dates';
import { createUuid } from '@/foundation/ids';
import { openBackend } from '@/offline/backend/testing/open-backend';
import { Dice } from '../../../../../../host/offline/random/dice';
import { sendUpdate } from '../send-update';
import { fromDay, fromWall, toDay, toWall, toWeekday, type Wall } from './clocks';
import { dayOf, type Edit, expectAfter, type Rule, slotOf, toLines } from './expect-after';
import { type Device, openDevice, type Shown } from './open-device';

const DAY = 86_400_000;
const HOUR = 3_600_000;
const WORKING_DAYS = [0, 1, 2, 3, 4];
const WEEKEND = [5, 6];
const { ALL, FOLLOWING, ONE } = RecurrenceRange;

const toNamed = (weekdays: readonly number[]) =>
  weekdays.flatMap((weekday) => ({ day: WEEKDAYS[weekday] ?? 'MO', offset: 0 }));

/** This day of the week and one or two others. */
function addWeekdays(dice: Dice, weekday: number): number[] {
  // Steps of 1 to 6 days never lead back to the given day: from 5, a step of 3 gives 8 % 7 = 1.
  // Both draws may hit the same day, which the set then counts once.
  const others = [1 + dice.below(6), 1 + dice.below(6)].map((days) => (weekday + days) % 7);
  return [...new Set([weekday, ...others])].sort();
}

/** A server that does a request once, however often it comes under the same id. */
async function openServer(timeZone: string) {
  const { backend } = await openBackend({ timeZone });
  const answers = new Map<string, Promise<object>>();
  const server: Parameters<typeof openDevice>[0] = async (query, variables, requestId) => {
    // Requests without an id are carried out each time they come.
    const known = requestId ? answers.get(requestId) : undefined;
    const answer = known ?? backend.operations.executeOperation({ query, variables });
    // Kept as a promise, before it is awaited: a repetition that comes while the first is still
    // running gets the same answer.
    if (requestId) answers.set(requestId, answer);
    // As over a network: dates arrive as strings, undefined fields are dropped, and each caller
    // has a copy of its own.
    return JSON.parse(JSON.stringify(await answer));
  };
  return { backend, server };
}

/**
 * Lines as toLines writes them, or a single entry for each side when a save was refused or
 * accepted against expectation.
 */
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
  // The local getters and setters of Date in inventTimes go by this zone, while the backend and
  // the written lines go by the zone of the account.
  vi.stubEnv('TZ', deviceTimeZone);
  setUserTimezone(timeZone);
  const { backend, server } = await openServer(timeZone);
  const devices = [openDevice(server), openDevice(server)] as const;

  // Around the days on which clocks change.
  const firstDay = toDay(dice.pick([Date.UTC(2027, 1, 22), Date.UTC(2027, 9, 4)])) + dice.below(21);
  const fullDay = dice.percent(15);
  // Late and early hours put the start on different days in the two zones, and at 2 some zones
  // skip an hour in spring.
  const hour = fullDay ? 0 : dice.pick([9, 10, 14, 18, 20, 22, 0, 2]);
  // Where only one of the two clocks changes, a night has two lengths.
  const nights = deviceTimeZone === timeZone ? [12, 30] : [];
  const hours = dice.pick(fullDay ? [24, 24, 48] : [1, 1, ...nights]);
  const toText = (time: number) => new Date(toWall(time, timeZone)).toISOString().slice(0, 16);
  // Whole days are kept as midnights in UTC, whatever the zone; only other times are converted.
  const toTime = (wall: Wall) => (fullDay ? wall : fromWall(wall, timeZone));
  const weekday = toWeekday(firstDay);
  const date = new Date(fromDay(firstDay)).getUTCDate();
  // Near midnight, another zone may have one of several days in a week that the rule leaves out.
  const pickWeeks = () => (deviceTimeZone === timeZone ? dice.pick([1, 2]) : 1);
  const rules: {
    freq: string;
    interval?: number;
    weekdays?: number[];
    count?: number;
    until?: string;
    monthdays?: number[];
  }[] = [
    { freq: 'WEEKLY' },
    { freq: 'WEEKLY', interval: 2 },
    { freq: 'DAILY' },
    { freq: 'DAILY', interval: 3 },
    { freq: 'WEEKLY', count: 6 },
    { freq: 'DAILY', count: 20 },
    { freq: 'WEEKLY', until: new Date(toTime(fromDay(firstDay + 42, hour * HOUR))).toISOString() },
    { freq: 'WEEKLY', interval: pickWeeks(), weekdays: addWeekdays(dice, weekday) },
    { freq: 'WEEKLY', weekdays: weekday < 5 ? WORKING_DAYS : WEEKEND },
    // Later in the month the lengths of the months would count.
    date > 10 && date < 20 ? { freq: 'MONTHLY', monthdays: [date] } : { freq: 'WEEKLY' },
  ];
  // The numbers of the weekdays are split off here, because the backend takes them by name.
  // Building the list has drawn from the dice for the rules that are not picked, too.
  const { weekdays = [], ...firstRule } = dice.pick(rules);
  const start = toTime(fromDay(firstDay, hour * HOUR));
  // The end is counted on the clocks of the zone: a start at 22 with 12 hours gives hour 34, which
  // is 10 the next morning, even in a night when the clocks change.
  const eventInput = {
    uid: 'SERIES',
    title: 'A',
    description: '',
    from: new Date(start).toISOString(),
    to: new Date(toTime(fromDay(firstDay, (hour + hours) * HOUR))).toISOString(),
    fullDay,
    recurrence: { ...firstRule, ...(weekdays.length > 0 && { weekdays: toNamed(weekdays) }) },
  };
  await backend.eventService.createEvent({ eventInput });
  story.push(`${timeZone}, device in ${deviceTimeZone}; ${JSON.stringify(eventInput)}`);

  const [windowStart, windowEnd] = [start - 40 * DAY, start + 140 * DAY];
  const list = () => devices[0].list(windowStart, windowEnd);
  // Times that were taken out. The backend lists them no more, but expectAfter has to move them
  // along with their series, or it would expect something in their place.
  let gone: Shown[] = [];
  const firstSeries = {
    title: eventInput.title,
    fullDay,
    interval: firstRule.interval ?? 1,
    isOfSeveral: weekdays.length > 0,
  };
  // By uid. A save of the following times splits off a series whose uid is the id of that save,
  // and which gets an entry of its own.
  const allSeries = new Map([[eventInput.uid, firstSeries]]);

  /** Only the middle: at its ends, times come in and go out. */
  const compare = (expected: readonly Shown[], seen: readonly Shown[]): Fault | undefined => {
    const bounds = [start - 20 * DAY, start + 90 * DAY] as const;
    const fault = {
      expected: toLines(expected, timeZone, ...bounds),
      seen: toLines(seen, timeZone, ...bounds),
    };
    return fault.expected.join('\n') === fault.seen.join('\n') ? undefined : fault;
  };

  /** A new start and end, as the fields of the form would have them. */
  const inventTimes = (base: EventFormState, days: number, isWhole: boolean) => {
    const zone = isWhole ? 'UTC' : deviceTimeZone;
    // In hours as the clocks show them, so a night with a change of clocks keeps its apparent
    // length.
    const length = (toWall(base.to.getTime(), zone) - toWall(base.from.getTime(), zone)) / HOUR;
    const isOther = base.fullDay !== isWhole || dice.percent(30);
    const hours = isOther ? dice.pick(isWhole ? [24, 48] : [2, ...nights]) : length;
    const from = new Date(getLocalStart(base));
    // Moves the calendar day and keeps the time of day, which adding 24 hours would not do across
    // a change of clocks.
    from.setDate(from.getDate() + days);
    if (isWhole) {
      // The day that the device shows becomes the midnight in UTC of the same date.
      const first = Date.UTC(from.getFullYear(), from.getMonth(), from.getDate());
      return { from: new Date(first), to: new Date(first + hours * HOUR), fullDay: true };
    }
    // Without another day the hour is always drawn anew, or nothing would move. A former whole day
    // needs an hour as well.
    if (dice.percent(70) || !days || base.fullDay) from.setHours(dice.pick([8, 11, 15, 17, 21]));
    const to = new Date(from);
    to.setMinutes(to.getMinutes() + hours * 60);
    return { from, to, fullDay: false };
  };

  // Describes one change twice: as an edit for expectAfter, and as the form state that is saved.
  // Both have to say the same, so what is dropped from one must not stay in the other. The edit
  // may end up empty, when the times drawn are the old ones and there is no new title.
  const invent = (
    base: EventFormState,
    open: Shown,
    range: RecurrenceRange,
    isDisturbed: boolean,
  ): { edit: Edit; edited: EventFormState } => {
    const edit: Edit = {};
    if (dice.percent(50))
      edit.title = dice.pick(['B', 'C', 'D', 'E'].filter((title) => title !== open.title));
    let edited = { ...base, title: edit.title ?? base.title };
    if (dice.percent(60) || !edit.title) {
      // A move by a week is left out for a monthly rule, and any move by days when another device
      // interferes.
      const days =
        !isDisturbed && dice.percent(40)
          ? dice.pick(firstRule.monthdays ? [-2, -1, 1, 2] : [-2, -1, 1, 2, 7])
          : 0;
      const times = inventTimes(base, days, dice.percent(10) ? !base.fullDay : base.fullDay);
      const recurrence = followMovedTime(base, times);
      // The working days become the weekend.
      const isOtherRule = recurrence.weekdays?.length !== base.recurrence.weekdays?.length;
      const [from, to] = [times.from.getTime(), times.to.getTime()];
      const isSame = from === open.from && to === open.to && times.fullDay === open.fullDay;
      // In the hour that clocks show twice, nobody can say how long it is.
      const isUnclear = toText(from) >= toText(to);
      if (!isSame && !isUnclear) {
        edit.days = days;
        if (isOtherRule && range !== ONE)
          edit.rule = { interval: 1, weekdays: recurrence.weekdays?.length === 2 ? WEEKEND : WORKING_DAYS };
        edit.times = { from, to, fullDay: times.fullDay };
        edited = { ...edited, ...times, recurrence };
      }
    }
    // A Rule has no end, and expectAfter fills it up to the last day of the window. A series with
    // a count or an end date therefore gets no other rule here.
    if (
      range !== ONE &&
      !firstRule.count &&
      !firstRule.until &&
      !edit.days &&
      !isDisturbed &&
      dice.percent(20)
    ) {
      const shownDay = toWeekday(dayOf(edited.from.getTime(), edited.fullDay, deviceTimeZone));
      const choice = dice.pick<Rule>([
        { interval: 1, weekdays: [] },
        { interval: 7, weekdays: [] },
        { interval: 14, weekdays: [] },
        { interval: 1, weekdays: shownDay < 5 ? WORKING_DAYS : WEEKEND },
        { interval: pickWeeks(), weekdays: addWeekdays(dice, shownDay) },
      ]);
      const isDaily = choice.interval === 1 && choice.weekdays.length === 0;
      // Without weekdays the interval of the choice counts days, but the form counts weeks: 14
      // becomes WEEKLY with interval 2, and 1 becomes DAILY with interval 1.
      const other = withRecurrenceDefaults({
        freq: isDaily ? 'DAILY' : 'WEEKLY',
        interval: choice.weekdays.length > 0 ? choice.interval : Math.max(1, choice.interval / 7),
        weekdays: choice.weekdays.length > 0 ? toNamed(choice.weekdays) : null,
      });
      // With another end alone, the days stay as they are.
      const endless = { ...edited.recurrence, until: null, count: null };
      if (!isRecurrenceEqual(endless, other, getLocalStart(edited))) {
        edit.rule = choice;
        edited.recurrence = other;
      }
    }
    return { edit, edited };
  };

  // Hands back a refusal as a value instead of throwing it, since some steps expect one. The
  // repeated request is the same object with the same saveId.
  const save = async (device: Device, request: EventSave): Promise<unknown> => {
    const isLost = dice.percent(25);
    device.loseNextAnswer(isLost);
    try {
      await sendUpdate(device.client, request);
      // The save may have come through without losing anything. Left switched on, the loss would
      // hit the next request, such as the list that is compared.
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
    const name = toText(open.from);
    const recurrenceRange = open.recurrenceID ? dice.pick([ONE, FOLLOWING, ALL]) : null;
    if (open.recurrenceID && dice.percent(30)) {
      story.push(`  meanwhile another device deletes ${recurrenceRange} of ${name}`);
      const { calendar, recurrenceID } = open;
      const event = { uid, calendar, recurrenceID, recurrenceRange };
      await device.client.mutate({ mutation: DeleteEvent, variables: { event } });
      return recurrenceRange === ONE;
    }
    const base = await device.open(open);
    // No title that invent draws is a Z, so the lines show whose title has won.
    const edited = { ...base, title: 'Z' };
    if (dice.percent(60)) Object.assign(edited, inventTimes(base, 0, base.fullDay));
    story.push(
      `  meanwhile another device makes Z of ${recurrenceRange} of ${name}, ${edited.from.toISOString()}`,
    );
    // Nothing is predicted for this save: the caller lists the times again and builds its
    // expectation on those.
    await sendUpdate(device.client, { seen: base, shown: edited, recurrenceRange, saveId: createUuid() });
    return false;
  };

  for (let step = 0; step < 4; step += 1) {
    // Only in the last step, because what the other device deletes or splits is not entered in
    // gone or allSeries, on which a further step would rely.
    const isDisturbed = step === 3 && deviceTimeZone === timeZone && dice.percent(60);
    let before = await list();
    // Well within the bounds of compare, so that a time moved by a few days does not leave them.
    const inner = before.filter(({ from }) => from > start - 15 * DAY && from < start + 45 * DAY);
    if (inner.length === 0) break;
    let open = dice.pick(inner);
    const name = `${open.title} ${toText(open.from)}`;

    if (open.recurrenceID && dice.percent(20)) {
      story.push(`${step}: deletes ${name}`);
      const { uid, calendar, recurrenceID } = open;
      const event = { uid, calendar, recurrenceID, recurrenceRange: ONE };
      await devices[0].client.mutate({ mutation: DeleteEvent, variables: { event } });
      // Remembered at its place in the series, not where it may have been moved to: expectAfter
      // finds it again by that day.
      gone.push({ ...open, from: Date.parse(recurrenceID), isVirtual: false, isGone: true });
      const fault = compare(
        before.filter((shown) => shown !== open),
        await list(),
      );
      if (fault) return { story, fault };
      continue;
    }

    const range = open.recurrenceID ? dice.pick([ONE, FOLLOWING, ALL]) : ONE;
    // Opened before the other device interferes, so the save then starts from a state that is out
    // of date.
    const base = await devices[0].open(open);
    const { edit, edited } = invent(base, open, range, isDisturbed);
    const { times, rule } = edit;
    const shownTimes =
      times && `${times.fullDay ? 'whole days ' : ''}${toText(times.from)} – ${toText(times.to)}`;
    story.push(`${step}: ${range} of ${name}: ${JSON.stringify({ ...edit, times: shownTimes })}`);
    let isThere = true;
    if (isDisturbed) {
      const isOneDeleted = await disturb(open.uid);
      // The expectation starts from what the other device has left.
      before = await list();
      const { uid } = open;
      const toSlotDay = (shown: Shown) =>
        dayOf(slotOf(shown), allSeries.get(uid)?.fullDay ?? false, timeZone);
      const day = toSlotDay(open);
      // Looked up by its day in the series, as the other device may have given it another hour. It
      // must come from the new list, because expectAfter recognises the open time by identity.
      const found = before.find((shown) => shown.uid === uid && toSlotDay(shown) === day);
      // Whoever means all of them still means the others.
      const isMeant = range === ALL && isOneDeleted;
      // A save without any change is not expected to be refused, even when its time is gone.
      isThere = Boolean(found) || isMeant || !(edit.title || edit.times);
      open = found ?? open;
    }
    const { uid } = open;
    const ofSeries = before.filter((shown) => shown.uid === uid);
    const rest = before.filter((shown) => shown.uid !== uid);
    const saveId = createUuid();
    const recurrenceRange = open.recurrenceID ? range : null;
    const error = await save(devices[0], { seen: base, shown: edited, recurrenceRange, saveId });
    if (error) story.push(`  refused: ${error}`);
    const { isOfSeveral, ...repeats } = allSeries.get(uid) ?? firstSeries;
    // Read from the current list, since a move may have shifted the weekdays after the series was
    // created.
    const named = ofSeries.find(({ isVirtual }) => isVirtual)?.recurrence?.weekdays ?? [];
    const days = named.map(({ day }) => WEEKDAYS.indexOf(day));
    // A weekly rule on one day is passed without weekdays: only several of them need the reasoning
    // about days that change places.
    const series = { ...repeats, weekdays: isOfSeveral ? days : [] };
    const isLater = (one: Shown) => one.uid === uid && one.from >= slotOf(open);
    // Nothing is split by a save without a change.
    if (range === FOLLOWING && !error && Object.keys(edit).length > 0)
      gone = gone.map((one) => (isLater(one) ? { ...one, uid: saveId } : one));
    // Includes the times just handed over to the split series. Without them, expectAfter would
    // expect something on days that are empty.
    const known = [...ofSeries, ...gone.filter((one) => one.uid === uid || one.uid === saveId)];
    const after = expectAfter(edit, {
      before: known,
      open,
      range,
      series,
      timeZone,
      deviceTimeZone,
      lastDay: toDay(windowEnd),
    });
    // A refused save must leave everything as it was.
    const expected = error ? before : [...rest, ...after];
    const fault = compare(expected, await list());
    if (!error) {
      const moved = after.filter(({ isGone }) => isGone);
      // Those of the saved series are replaced by their moved copies, so that the next step finds
      // them at their new places. Those of other series stay.
      gone = [...gone.filter((one) => one.uid !== uid && one.uid !== saveId), ...moved];
      // A change to one time alone leaves the rule and the title of the series untouched.
      if (range !== ONE) {
        allSeries.set(range === FOLLOWING ? saveId : uid, {
          interval: rule?.interval ?? repeats.interval,
          isOfSeveral: rule ? rule.weekdays.length > 0 : isOfSeveral,
          fullDay: times || rule ? edited.fullDay : repeats.fullDay,
          title: edit.title ?? repeats.title,
        });
      }
    }
    if (fault) return { story, fault };
    // Wrong both ways: a refusal although the time is there, or a save that goes through although
    // it is gone.
    if (Boolean(error) === isThere) {
      return { story, fault: { expected: [isThere ? 'no refusal' : 'a refusal'], seen: [String(error)] } };
    }
  }
  return { story };
}
