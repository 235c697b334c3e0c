/*
 * Runs repeating events through a backend opened in the test process and compares the days that a
 * device lists with days worked out by a plain walk over the calendar. Most tests create a series
 * with `createEvent`, find one of its times with `device.list`, load it with `device.open`, send
 * an edit of it with `sendUpdate`, and list again. The clock of the phone is the stubbed `TZ` of
 * New York, while the account has the zone given to `setUserTimezone` and `openBackend`. The last
 * test needs no backend and asks `checkRule` alone.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DeleteEvent } from '@/client/graphql/documents';
import { followStart } from '@/components/form-model';
import {
  getRecurrencePresetOptions,
  recurrenceToText,
  UnsaidRuleError,
  withRecurrenceDefaults,
} from '@/components/recurrence';
import { RecurrenceRange } from '@/config';
import { setUserTimezone } from '@/config/user-time';
import { createUuid } from '@/foundation/ids';
import { openBackend } from '@/offline/backend/testing/open-backend';
import { checkRule, toRecurrenceInput } from '../../to-recurrence-input';
import { sendUpdate } from './send-update';
import { openDevice } from './testing/open-device';

/**
 * One of the 731 days is 29 February 2028, so the window that opens on 1 March 2027 closes as 1
 * March 2029 begins.
 */
const TWO_YEARS = 731 * 86_400_000;

beforeEach(() => vi.stubEnv('TZ', 'America/New_York'));
afterEach(() => {
  vi.unstubAllEnvs();
  // The zone of the account is not part of the environment, so `unstubAllEnvs` would leave it set
  // for the next test.
  setUserTimezone(null);
});

/**
 * Days 8 to 14 give 2: for the 10th, 10 / 7 is rounded up to 2.
 */
const isSecond = (date: Date) => Math.ceil(date.getDate() / 7) === 2;
/**
 * A week after the last such weekday is in another month: 31 March gives 7 April.
 */
const isLast = (date: Date) => new Date(date.getTime() + 7 * 86_400_000).getMonth() !== date.getMonth();

/** Chosen on the phone, for an account in another country, whose clock may show the next day, or the one before. */
it.each<[string, string, string, (date: Date) => boolean]>([
  ['Europe/Moscow', '2027-03-10', 'Вторая среда месяца', (date) => date.getDay() === 3 && isSecond(date)],
  ['Europe/Moscow', '2027-03-31', 'Последняя среда месяца', (date) => date.getDay() === 3 && isLast(date)],
  ['Europe/Moscow', '2027-03-31', 'Каждое 31 число', (date) => date.getDate() === 31],
  [
    'Pacific/Honolulu',
    '2027-04-07',
    'Первая среда месяца',
    (date) => date.getDay() === 3 && date.getDate() < 8,
  ],
  ['Pacific/Honolulu', '2027-04-01', 'Каждое 1 число', (date) => date.getDate() === 1],
  [
    'Pacific/Honolulu',
    '2027-03-01',
    'Каждое 1 марта',
    (date) => date.getMonth() === 2 && date.getDate() === 1,
  ],
])('%s: %s, "%s"', async (timeZone, day, label, isMeant) => {
  // With the phone in New York, 19:00 on 10 March is already 03:00 on the 11th in Moscow, and
  // 03:00 on 7 April is still 21:00 on the 6th in Honolulu. A rule that is read on the wrong clock
  // is therefore a day off.
  setUserTimezone(timeZone);
  const { backend } = await openBackend({ timeZone });
  // Turned into text and back, the answer holds plain JSON as it would after a network: dates are
  // strings, and keys without a value are gone.
  const device = openDevice(async (query, variables) =>
    JSON.parse(JSON.stringify(await backend.operations.executeOperation({ query, variables }))),
  );
  // Near midnight, by the clock of the phone.
  const from = new Date(`${day}T${timeZone === 'Europe/Moscow' ? '19' : '03'}:00`);
  // The label picks the rule here, and below it is also the text that the saved event has to give
  // back.
  const { value } = getRecurrencePresetOptions(from).find((option) => option.label === label) ?? {};
  if (!value) throw new Error('No such choice');
  const recurrence = toRecurrenceInput({ recurrence: value, from, fullDay: false });
  const to = new Date(from.getTime() + 3_600_000).toISOString();
  const eventInput = { uid: 'SERIES', title: 'A', description: '', from: from.toISOString(), to, recurrence };
  await backend.eventService.createEvent({ eventInput });

  // `setHours` returns milliseconds, here midnight on the phone before the first time, so that the
  // list has that one too.
  const start = new Date(from).setHours(0);
  const list = () => device.list(start, start + TWO_YEARS);
  const readDays = async () => {
    const shown = await list();
    // `toDateString` goes by the clock of the phone, so a time that slips over its midnight shows
    // up as another day.
    return shown.map((event) => new Date(event.from).toDateString());
  };
  const expected: string[] = [];
  // `setDate` keeps the hour when the clocks change, which adding 24 hours would not. The walk
  // begins at `from`, since a series has no times before its start.
  for (const date = new Date(from); date.getTime() < start + TWO_YEARS; date.setDate(date.getDate() + 1)) {
    if (isMeant(date)) expected.push(date.toDateString());
  }
  expect(await readDays()).toEqual(expected);

  // The second time, not the first, so the edit of all has to reach back to a start that is not
  // the open event.
  const [, second] = await list();
  if (!second) throw new Error('No second time');
  const base = await device.open(second);
  // The zone of the account may hold the rule on a neighbouring day, yet the person has to read
  // the words that they chose.
  expect(recurrenceToText(base.recurrence, base.from)).toBe(label);
  // At noon both clocks show the same day.
  const [noon, end] = [new Date(base.from), new Date(base.from)];
  noon.setHours(12);
  end.setHours(13);
  const edited = { ...base, from: noon, to: end };
  // Only the hours differ, and the rule goes along as it was opened. In the zone of the account
  // the series may still change its day: from 03:00 on the 11th in Moscow to 19:00 or 20:00 on the
  // 10th.
  await sendUpdate(device.client, {
    seen: base,
    shown: edited,
    recurrenceRange: RecurrenceRange.ALL,
    saveId: createUuid(),
  });
  expect(await readDays()).toEqual(expected);
});

/**
 * Spread after `freq: 'MONTHLY'` in the test below, its own `freq` wins.
 */
const MONDAYS_AND_WEDNESDAYS = {
  freq: 'WEEKLY',
  weekdays: ['MO', 'WE'].map((day) => ({ day, offset: 0 })),
};
/** Until 7 April. */
const TWELVE_TIMES = { ...MONDAYS_AND_WEDNESDAYS, count: 12 };

// The start, its new date, what the rule has besides `MONTHLY`, and the days meant from April to
// December. An end moves along: seven times from 20 March to 20 September become seven from 3
// April to 3 October. For the fourth Thursdays, an end merely moved by a week, from 25 August to 1
// September, would let in a fifth time on 26 August. With a count of twelve, a first time moved to
// 14 April leaves the other eleven where they were.
it.each<[string, string, object, (date: Date) => boolean]>([
  ['2027-03-20', '2027-04-03', {}, (date) => date.getDate() === 3],
  [
    '2027-03-20',
    '2027-04-03',
    { until: '2027-09-20T16:00Z' },
    (date) => date.getDate() === 3 && date < new Date(2027, 9, 4),
  ],
  ['2027-03-01', '2027-02-28', {}, (date) => date.getDate() === 28],
  ['2027-03-31', '2027-03-30', {}, (date) => date.getDate() === 30],
  ['2027-03-20', '2027-04-03', { monthdays: [5, 20] }, (date) => [3, 5].includes(date.getDate())],
  [
    '2027-04-22',
    '2027-04-29',
    { weekdays: [{ day: 'TH', offset: 4 }], until: '2027-08-25T20:00Z' },
    (date) => date.getDay() === 4 && isLast(date) && date < new Date(2027, 7, 1),
  ],
  ['2027-03-01', '2027-03-05', MONDAYS_AND_WEDNESDAYS, (date) => [3, 5].includes(date.getDay())],
  [
    '2027-03-01',
    '2027-02-24',
    TWELVE_TIMES,
    (date) => date.getMonth() === 3 && [5, 7].includes(date.getDate()),
  ],
  [
    '2027-03-01',
    '2027-04-14',
    TWELVE_TIMES,
    (date) => date.getMonth() === 3 && [5, 7, 14].includes(date.getDate()),
  ],
  [
    '2027-03-01',
    '2027-03-03',
    TWELVE_TIMES,
    (date) => date.getMonth() === 3 && [5, 7].includes(date.getDate()),
  ],
])('from %s to %s all times of a series move, and none is lost', async (day, newDay, rule, isMeant) => {
  setUserTimezone('America/New_York');
  const { backend } = await openBackend({ timeZone: 'America/New_York' });
  const device = openDevice(async (query, variables) =>
    JSON.parse(JSON.stringify(await backend.operations.executeOperation({ query, variables }))),
  );
  // Without a zone in the text, the hours are those of the phone, which here is in the same zone
  // as the account. Noon keeps clear of midnight, so only the dates matter.
  const getTimes = (date: string) => ({ from: new Date(`${date}T12:00`), to: new Date(`${date}T13:00`) });
  const eventInput = { uid: 'SERIES', title: 'A', description: '', recurrence: { freq: 'MONTHLY', ...rule } };
  const { from, to } = getTimes(day);
  await backend.eventService.createEvent({
    eventInput: { ...eventInput, from: from.toISOString(), to: to.toISOString() },
  });
  // The window is the first hour of the series alone, so the time that is opened is its start.
  const [open] = await device.list(from.getTime(), to.getTime());
  if (!open) throw new Error('It is not there');
  const base = await device.open(open);
  const times = getTimes(newDay);
  // The rule is made to fit the new start before the save, and both are sent together.
  const recurrence = followStart(base.recurrence, base.from, times.from);
  await sendUpdate(device.client, {
    seen: base,
    shown: { ...base, ...times, recurrence },
    recurrenceRange: RecurrenceRange.ALL,
    saveId: createUuid(),
  });

  // Months count from 0, so this is 1 April to the end of December. Starts in February and March,
  // old or new, stay out of the comparison.
  const [start, end] = [new Date(2027, 3, 1), new Date(2028, 1, 1)];
  const expected: string[] = [];
  for (const date = new Date(start); date < end; date.setDate(date.getDate() + 1)) {
    if (isMeant(date)) expected.push(date.toDateString());
  }
  const shown = await device.list(start.getTime(), end.getTime());
  expect(shown.map((event) => new Date(event.from).toDateString())).toEqual(expected);
});

/** On Mondays and Wednesdays from 1 March; the second Wednesday may have been taken out. */
it.each<[string, { interval?: number; isOneGone?: boolean }, [number, number], string]>([
  ['onto the day before it', {}, [17, 15], '1, 3, 8, 10, 15, 17'],
  ['onto the next of its days', {}, [1, 3], '1, 3, 8, 10, 15, 17'],
  ['after its end', {}, [1, 24], '3, 8, 10, 15, 17, 24'],
  ['onto the day of one that was taken out', { isOneGone: true }, [8, 10], '1, 3, 10, 15, 17'],
  ['into the week that it leaves out', { interval: 2 }, [17, 8], '22, 24, 8, 10, 22, 24'],
])('a course keeps its lessons when one moves %s, and back', async (_name, fields, move, expected) => {
  setUserTimezone('America/New_York');
  const { backend } = await openBackend({ timeZone: 'America/New_York' });
  const device = openDevice(async (query, variables) =>
    JSON.parse(JSON.stringify(await backend.operations.executeOperation({ query, variables }))),
  );
  // Noon in March on the phone. For 1 March that is 17:00Z, the start below; from 14 March, in
  // summer time, it is 16:00Z.
  const getTimes = (date: number) => ({ from: new Date(2027, 2, date, 12), to: new Date(2027, 2, date, 13) });
  const [from, to] = ['2027-03-01T17:00Z', '2027-03-01T18:00Z'];
  const recurrence = { ...MONDAYS_AND_WEDNESDAYS, interval: fields.interval, count: 6 };
  await backend.eventService.createEvent({
    eventInput: { uid: 'SERIES', title: 'A', description: '', from, to, recurrence },
  });
  // Reaches back to February, because the move from 17 to 8 March takes the fortnightly course a
  // week back, to begin on 22 February.
  const list = () => device.list(Date.parse('2027-02-01'), Date.parse('2027-06-01'));
  // Days without their months, in the order of the list: 22, 24, 8, 10 are two in February and two
  // in March.
  const print = async () => (await list()).map((event) => new Date(event.from).getDate()).join(', ');
  const find = async (date: number) => {
    const found = (await list()).find((event) => event.from === getTimes(date).from.getTime());
    if (!found) throw new Error('It is not there');
    return found;
  };
  // The event is opened anew for each move, so the way back starts from what the first move has
  // saved. Unlike above, the rule is sent as it was opened, without `followStart`.
  const moveAll = async (date: number, newDate: number) => {
    const seen = await device.open(await find(date));
    const shown = { ...seen, ...getTimes(newDate) };
    const recurrenceRange = RecurrenceRange.ALL;
    await sendUpdate(device.client, { seen, shown, recurrenceRange, saveId: createUuid() });
  };
  // Taken out before the list is first printed, so the 10th has to be missing again after the way
  // back.
  if (fields.isOneGone) {
    const { uid, calendar, recurrenceID } = await find(10);
    const event = { uid, calendar, recurrenceID, recurrenceRange: RecurrenceRange.ONE };
    await device.client.mutate({ mutation: DeleteEvent, variables: { event } });
  }
  const before = await print();
  const [day, newDay] = move;
  await moveAll(day, newDay);
  expect(await print()).toBe(expected);
  await moveAll(newDay, day);
  expect(await print()).toBe(before);
});

it('a series of whole days stays on them when one of its times, which has got hours, gives them to all', async () => {
  setUserTimezone('America/New_York');
  const { backend } = await openBackend({ timeZone: 'America/New_York' });
  const device = openDevice(async (query, variables) =>
    JSON.parse(JSON.stringify(await backend.operations.executeOperation({ query, variables }))),
  );
  // Whole days are given as midnights in UTC, with the end on the next day. In New York the first
  // of these is 19:00 on 28 February, so reading it by the local clock would lose a day.
  const [from, to] = ['2027-03-01T00:00Z', '2027-03-02T00:00Z'];
  const recurrence = { freq: 'WEEKLY', count: 3 };
  const eventInput = { uid: 'SERIES', title: 'A', description: '', from, to, fullDay: true, recurrence };
  await backend.eventService.createEvent({ eventInput });
  const list = () => device.list(Date.parse('2027-02-20'), Date.parse('2027-04-01'));
  const giveHours = async (hour: number, recurrenceRange: RecurrenceRange) => {
    const second = (await list())[1];
    if (!second) throw new Error('No second time');
    const base = await device.open(second);
    const times = { from: new Date(2027, 2, 8, hour), to: new Date(2027, 2, 8, hour + 1), fullDay: false };
    const edited = { ...base, ...times };
    await sendUpdate(device.client, { seen: base, shown: edited, recurrenceRange, saveId: createUuid() });
  };
  // The order matters: the second time first gets 11:00 for itself, and is then opened with those
  // hours to give 15:00 to all three.
  await giveHours(11, RecurrenceRange.ONE);
  await giveHours(15, RecurrenceRange.ALL);
  expect((await list()).map((event) => new Date(event.from))).toEqual(
    [1, 8, 15].map((day) => new Date(2027, 2, day, 15)),
  );
});

// 18:00 on 30 March in New York is 01:00 on the 31st in Moscow, and a rule for the 31st would skip
// the months of 30 days. Noon is 19:00 on the 30th there, so the rule can stay as it is.
it('refuses a rule that would leave out days', () => {
  setUserTimezone('Europe/Moscow');
  const recurrence = withRecurrenceDefaults({ freq: 'MONTHLY', monthdays: [30] });
  // Returns a function, because `toThrow` has to make the call itself.
  const check = (hour: number) => () =>
    checkRule({ recurrence, from: new Date(2027, 2, 30, hour), fullDay: false });
  expect(check(18)).toThrow(UnsaidRuleError);
  expect(check(12)).not.toThrow();
});
