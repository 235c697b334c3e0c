/*
 * Saves changes of a weekly series against a real calendar host while answers get lost or others
 * rewrite the same series. In each test a form is opened from the device's list and changed, and
 * then saved through saveChanges with its roads or through saveEvent as a whole. Writes of others
 * go to the host directly, so the device learns of them only when it asks. The outcome is read
 * from a fresh list, whose order by start makes an index mean the same time before and after a
 * split.
 */
import { format } from 'date-fns';
import { print } from 'graphql';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { FetchEvent } from '@/client/graphql/documents';
import { FIRST_ATTENDEES_DEFAULT, getNewestEventVariables } from '@/client/models';
import {
  type EventFormState,
  followSeries,
  moveByDays,
  OpenEvent,
  saveChanges,
  startWithSeries,
} from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { startHost } from '../../../../../host/calendar/testing/start-host';
import { openEventOnce } from './changed-events';
import { findRenamed } from './own-saves';
import { saveEvent } from './save-event';
import { createSaveRoads } from './save-roads';
import { openDevice } from './testing/open-device';

const { ALL, FOLLOWING, ONE } = RecurrenceRange;
const HOUR = 3_600_000;

const everyOtherWeek = ({ recurrence }: EventFormState) => ({ recurrence: { ...recurrence, interval: 2 } });

afterEach(() => vi.unstubAllEnvs());

/** A device with four Wednesdays, from 8 January. The page remembers what its saves have made of a series. */
async function openSeries(uid: string) {
  // The expectations read days and hours by the local clock, through getDate and format, so the
  // zone has to be fixed: 10:00+03:00 must read as 10 on any machine.
  vi.stubEnv('TZ', 'Europe/Moscow');
  const host = await startHost();
  onTestFinished(host.end);
  const device = openDevice((query, variables, requestId) =>
    host.askFully(print(query), variables, { requestId }),
  );
  const event = {
    uid,
    title: 'Series',
    description: '',
    from: '2025-01-08T10:00:00+03:00',
    to: '2025-01-08T11:00:00+03:00',
    recurrence: { freq: 'WEEKLY', count: 4 },
  };
  await host.ask('mutation ($event: EventInput!) { createEvent(event: $event) { uid } }', { event });
  const list = async () => {
    // Reaches to the end of February because four times at every other week run from 8 January to
    // 19 February.
    const shown = await device.list(Date.UTC(2025, 0, 1), Date.UTC(2025, 1, 28));
    const titles = ['Series', 'New', 'Newer', 'Theirs'];
    return shown.filter(({ title }) => titles.includes(title)).sort((a, b) => a.from - b.from);
  };
  return { host, device, list };
}

// The form is open on 22 January. The first attempt splits the series there, and the later ones
// mean the whole of it, so they have to find both parts and to know which of them has been moved
// already.
it('moves all of a series once, whichever answers are lost after it has been split', async () => {
  const { device, list } = await openSeries('SERIES');
  const [, , third] = await list();
  if (!third) throw new Error('No event');
  const form = new OpenEvent(await device.open(third));
  form.change((state) => ({ ...state, ...moveByDays(state, 1) }));
  // One set of roads serves all four attempts, because it keeps the parts of others that it has
  // once found.
  const roads = createSaveRoads(device.client, form);
  const save = (recurrenceRange: RecurrenceRange, lost?: 'later' | 'earlier') => {
    form.keptAt = Date.now();
    // sendOthers asks this for the parts that the person's own saves have split off. It is made
    // once and kept, so that a repetition still knows of the series before the first split.
    form.asked ??= followSeries(form.getEdit().seen);
    return saveChanges(
      form,
      { recurrenceRange },
      {
        ...roads,
        // The loss is set right before the road it is meant for, and cleared before the other one,
        // so that it cannot hit a different step of the save.
        send: (change) => {
          device.loseNextAnswer(lost === 'later');
          return roads.send(change);
        },
        sendOthers: (range) => {
          device.loseNextAnswer(lost === 'earlier');
          return roads.sendOthers(range);
        },
      },
    );
  };
  await expect(save(FOLLOWING, 'later')).rejects.toThrow();
  await expect(save(ALL, 'later')).rejects.toThrow();
  await expect(save(ALL, 'earlier')).rejects.toThrow();
  await save(ALL);
  // Each of 8, 15, 22 and 29 is one day later. A part moved twice would show as 10 or 24, and one
  // left out as 8 or 22.
  expect((await list()).map(({ from }) => new Date(from).getDate())).toEqual([9, 16, 23, 30]);
});

const SPLIT_ALONE =
  'mutation ($uri: EventURI!, $newUID: UID!) { splitFromFollowing(uri: $uri, newUID: $newUID) { uid } }';
/**
 * The second field relies on the first: LATER exists only once the split is done, and root fields
 * of a mutation run in order.
 */
const SPLIT = `mutation ($uri: EventURI!, $later: EventURI!, $event: UpdateEventInput!) {
  splitFromFollowing(uri: $uri, newUID: "LATER") { uid }
  updateEvent(uri: $later, event: $event, recurrenceRange: ALL) { uid }
}`;

it.each([0, 1, 2, 3])(
  'an open form changes all times of a series that others have split twice, from time %i',
  async (openIndex) => {
    const { host, device, list } = await openSeries('TWICE');
    const opened = (await list())[openIndex];
    if (!opened) throw new Error('No event');
    const form = new OpenEvent(await device.open(opened));
    form.change((state) => ({ ...state, title: 'New' }));
    // Kept before the splits, so the change is older than the parts it has to reach.
    form.keep();
    // The list is read anew in each round, since after the first split the time at index 3 belongs
    // to LATER-1. In the end 8 January is left in TWICE, 15 and 22 are in LATER-1 and 29 is in
    // LATER-3, so each open index meets a different set of other parts.
    for (const index of [1, 3]) {
      const { uid, calendar, recurrenceID } = (await list())[index] ?? opened;
      const [uri, newUID] = [{ uid, calendar, recurrenceID }, `LATER-${index}`];
      await host.ask(SPLIT_ALONE, { uri, newUID });
    }
    const attempt = { isShown: () => true, isRepeated: false };
    await saveEvent(device.client, form, { recurrenceRange: ALL }, attempt);
    expect((await list()).map(({ title }) => title)).toEqual(['New', 'New', 'New', 'New']);
  },
);

it.each([
  ['reaches the later times', 1, 2, {}, ['New', 'New', 'New', 'New']],
  ['reaches the earlier ones', 3, 2, {}, ['New', 'New', 'New', 'New']],
  ['leaves a newer title', 1, 2, { title: 'Theirs' }, ['New', 'New', 'Theirs', 'Theirs']],
])(
  'a repeated change of all times %s when others have split the series meanwhile',
  async (_name, openIndex, splitIndex, theirs, expected) => {
    const { host, device, list } = await openSeries('OTHER');
    const times = await list();
    const [opened, split] = [times[openIndex], times[splitIndex]];
    if (!opened || !split) throw new Error('No event');
    const form = new OpenEvent(await device.open(opened));
    // The longer end is a second change beside the title. It shows that a part which keeps its own
    // title still takes the rest.
    form.change((state) => ({ ...state, title: 'New', to: new Date(+state.to + HOUR) }));
    form.keep();

    const { uid, calendar, recurrenceID } = split;
    const later = { uid: 'LATER', calendar };
    // The description makes the later part differ from the opened one in all cases; only the last
    // case also touches the title, which the form changes too.
    const event = { description: 'Book', ...theirs };
    await host.ask(SPLIT, { uri: { uid, calendar, recurrenceID }, later, event });
    // Repeated and not on the screen: together these make saveEvent pass isUnseen to its roads.
    const attempt = { isShown: () => false, isRepeated: true };
    await saveEvent(device.client, form, { recurrenceRange: ALL }, attempt);
    const saved = await list();
    expect(saved.map(({ title }) => title)).toEqual(expected);
    expect(saved.map(({ from, to }) => (to - from) / HOUR)).toEqual([2, 2, 2, 2]);
    // The title gives way in the form of the other part, and savePart hands that notice on to the
    // open form.
    expect(form.notice).toBe('title' in theirs ? 'given way' : undefined);
  },
);

const GUEST = 'guest@korvalo.example';
const INVITE = `mutation ($uri: EventURI!, $input: AppendAttendeeInput!) {
  appendAttendee(uri: $uri, input: $input) { email }
}`;

// The opened time is the first, so "this and the following" covers the whole series, just as ALL
// does. In the second case the lost save touched one time only, and the next one for all must
// still repair it.
it.each([
  [ALL, FOLLOWING],
  [ONE, ALL],
])('puts back what a save without an answer has changed (%s, then %s)', async (lostRange, range) => {
  const { host, device, list } = await openSeries('BACK');
  const [opened] = await list();
  if (!opened) throw new Error('No event');
  const uri = { uid: opened.uid, calendar: opened.calendar };
  await host.ask(INVITE, { uri, input: { attendee: { email: GUEST, role: 'REQUIRED' } } });
  const before = await device.open(opened);
  const form = new OpenEvent(before);
  const save = (recurrenceRange: RecurrenceRange) => {
    form.keptAt = Date.now();
    return saveChanges(form, { recurrenceRange }, createSaveRoads(device.client, form));
  };
  const attendees = before.attendees.filter(({ email }) => email !== GUEST);
  // A guest taken out is both missing from the list and named in deletedAttendees.
  form.change((state) => ({ ...state, title: 'New', attendees, deletedAttendees: [GUEST] }));
  device.loseNextAnswer(true);
  await expect(save(lostRange)).rejects.toThrow();

  // Back to the state before the lost save, plus a call. Compared with what was opened, title and
  // guest are unchanged, so they are put back only if the form remembers that the lost save may
  // have arrived.
  form.change({ ...before, call: 'https://call.example' });
  await save(range);
  const saved = await Promise.all((await list()).map(device.open));
  const hasGuest = ({ attendees: guests }: typeof before) => guests.some(({ email }) => email === GUEST);
  expect(saved.map((event) => [event.title, hasGuest(event)])).toEqual(Array(4).fill(['Series', true]));
});

// The title belongs to the first change and the place to the second, so the two columns show
// separately how far each one got. With ONE before ALL, "New" stands on one time and "Hall" on all
// four.
it.each([
  [ONE, ALL, 'has come at last', ['New', 'Series', 'Series', 'Series'], ['Hall', 'Hall', 'Hall', 'Hall']],
  [ALL, ONE, 'has come at last', ['New', 'New', 'New', 'New'], ['Hall', '', '', '']],
  [ONE, ALL, 'is given up', ['Series', 'Series', 'Series', 'Series'], ['Hall', 'Hall', 'Hall', 'Hall']],
])(
  'makes of a save for %s and of the one for %s behind it each what it was for, when the first %s',
  async (lostRange, range, end, titles, places) => {
    const { device, list } = await openSeries('WAITING');
    const [opened] = await list();
    if (!opened) throw new Error('No event');
    const form = new OpenEvent(await device.open(opened));
    const save = (recurrenceRange: RecurrenceRange) =>
      saveChanges(form, { recurrenceRange }, createSaveRoads(device.client, form));
    form.change((state) => ({ ...state, title: 'New' }));
    // Keeping gives a handle to this change; the one with the place is then kept behind it.
    const lost = form.keep();
    form.change((state) => ({ ...state, location: { description: 'Hall', geo: null } }));
    form.keep();
    // When it is given up, the first change is released without ever having been sent, so its
    // title must not slip in with the second.
    if (end !== 'is given up') {
      device.loseNextAnswer(true);
      await expect(save(lostRange)).rejects.toThrow();
      await save(lostRange);
    }
    form.release(lost);
    await save(range);
    const saved = await Promise.all((await list()).map(device.open));
    expect(saved.map(({ title }) => title)).toEqual(titles);
    expect(saved.map(({ location }) => location.description)).toEqual(places);
  },
);

it('moves a series once more from the day on which the screens still show it', async () => {
  const { device, list } = await openSeries('AGAIN');
  const [opened] = await list();
  if (!opened) throw new Error('No event');
  const copy = await device.open(opened);
  const move = async (form: OpenEvent, days: number) => {
    form.change((state) => ({ ...state, ...moveByDays(state, days) }));
    // Not in the very moment of the save before.
    form.tappedAt = Date.now() + 1000 * days;
    form.keep();
    await saveChanges(form, { recurrenceRange: ALL }, createSaveRoads(device.client, form));
    return form.notice;
  };
  await move(openEventOnce(copy), 1);
  // By then the page has got the series anew.
  const uri = { uid: opened.uid, calendar: opened.calendar };
  const variables = { ...getNewestEventVariables(uri), firstAttendees: FIRST_ATTENDEES_DEFAULT };
  await device.client.query({ query: FetchEvent, variables });
  expect(await move(openEventOnce(copy), 2)).toBeUndefined();
  // Both moves count from 8 January, which the copy still shows: 8 + 2 = 10. Counting from the
  // 9th, where the first move has put it, would give 11.
  expect((await list()).map(({ from }) => new Date(from).getDate())).toEqual([10, 17, 24, 31]);
  const former = { ...uri, recurrenceID: opened.recurrenceID };
  // The name from before both moves leads straight to the latest one; 07:00 UTC is 10:00 in
  // Moscow.
  expect(findRenamed(former)).toEqual({ ...uri, recurrenceID: '2025-01-10T07:00:00.000Z' });
});

it('leaves a series its new rhythm when a form that is open since before gives all another hour', async () => {
  const { device, list } = await openSeries('RHYTHM');
  const [opened, , third] = await list();
  if (!opened || !third) throw new Error('No event');
  // Both are opened before either is saved, so the second still holds the weekly rule when the
  // first has changed it.
  const [first, other] = [openEventOnce(await device.open(opened)), openEventOnce(await device.open(third))];
  const save = async (form: OpenEvent, edit: (state: EventFormState) => Partial<EventFormState>) => {
    form.change((state) => ({ ...state, ...edit(state) }));
    await saveChanges(form, { recurrenceRange: ALL }, createSaveRoads(device.client, form));
  };
  await save(first, everyOtherWeek);
  await save(other, (state) => startWithSeries(state, new Date(2025, 0, 22, 15)));
  // Four times at every other week, all at the new hour. Had the second form written its old rule
  // back, 15 and 29 January would be here again. The 22nd belongs to both rhythms, so the open
  // time itself lives on.
  expect((await list()).map(({ from }) => format(from, 'd H'))).toEqual(['8 15', '22 15', '5 15', '19 15']);
});

const CHANGE_ALL = `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
  updateEvent(uri: $uri, recurrenceRange: ALL, event: $event) { uid }
}`;

it.each([
  ['that the person has', false, undefined],
  ['that others have', true, 'joined'],
])(
  'tells of new hours %s given to a series, when an older copy was opened, only as it is',
  async (_name, isOfOthers, notice) => {
    // Each case has a uid of its own: what the page remembers of its own save in the first could
    // otherwise pass for the others' change in the second.
    const { host, device, list } = await openSeries(`HOURS ${isOfOthers}`);
    const [opened, second] = await list();
    if (!opened || !second) throw new Error('No event');
    const [first, copy] = [openEventOnce(await device.open(opened)), await device.open(second)];
    const save = (form: OpenEvent) =>
      saveChanges(form, { recurrenceRange: ALL }, createSaveRoads(device.client, form));
    if (isOfOthers) {
      const { uid, calendar } = opened;
      const times = { from: '2025-01-08T15:00:00+03:00', to: '2025-01-08T16:00:00+03:00' };
      await host.ask(CHANGE_ALL, { uri: { uid, calendar }, event: times });
    } else {
      first.change((state) => startWithSeries(state, new Date(2025, 0, 8, 15)));
      await save(first);
    }
    const form = openEventOnce(copy);
    form.change((state) => ({ ...state, title: 'New' }));
    const [, newest] = await list();
    // The form starts from the copy with the old hour and only then learns of the new one, before
    // it is saved.
    if (newest) form.follow(await device.open(newest));
    await save(form);
    const saved = await list();
    expect(saved.map(({ from, title }) => format(from, 'd H ') + title)).toEqual(
      [8, 15, 22, 29].map((day) => `${day} 15 New`),
    );
    // The times come out alike in both cases. Only the notice differs: new hours from the person's
    // own save are no news, those from others are.
    expect(form.notice).toBe(notice);
  },
);

const CHANGE_ONE = `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
  updateEvent(uri: $uri, recurrenceRange: ONE, event: $event) { uid }
}`;
const atThree = { from: '2025-01-22T15:00:00+03:00', to: '2025-01-22T16:00:00+03:00' };
const noMore = ({ recurrence }: EventFormState) => ({
  recurrence: { ...recurrence, freq: 'never' as const },
});

// The form is open on 15 January and means all times from there on, while others change the 22nd
// alone. Every other week from the 15th goes on to the 29th and would leave the 22nd out, and
// ending the series would remove it, so neither is done.
it.each([
  [
    'brings the rest',
    (state: EventFormState) => ({ title: 'New', to: new Date(+state.to + HOUR) }),
    { title: 'Theirs', ...atThree },
    ['8 10-11 Series', '15 10-12 New', '22 15-16 Theirs', '29 10-12 New'],
    { notice: 'given way', isSplit: true },
  ],
  [
    'changes no rule that would leave it out, and splits nothing',
    everyOtherWeek,
    atThree,
    ['8 10-11 Series', '15 10-11 Series', '22 15-16 Series', '29 10-11 Series'],
    { notice: 'given way', isSplit: false },
  ],
  [
    'does not end the series',
    noMore,
    { title: 'Theirs' },
    ['8 10-11 Series', '15 10-11 Series', '22 10-11 Theirs', '29 10-11 Series'],
    { error: 'ReplannedError', isSplit: false },
  ],
])(
  'a change of the later times that is held up leaves what others have made of one since, and %s',
  async (_name, edit, theirs, expected, { isSplit, ...outcome }) => {
    const { host, device, list } = await openSeries('HELD-UP');
    const [, opened, later] = await list();
    if (!opened || !later) throw new Error('No event');
    const form = new OpenEvent(await device.open(opened));
    form.change((state) => ({ ...state, ...edit(state) }));
    // Places the person's tap five seconds before the others' write, which makes theirs the newer
    // one.
    form.tappedAt = Date.now() - 5000;
    form.keep();

    const { uid, calendar, recurrenceID } = later;
    await host.ask(CHANGE_ONE, { uri: { uid, calendar, recurrenceID }, event: theirs });
    const attempt = { isShown: () => true, isRepeated: false };
    const saving = saveEvent(device.client, form, { recurrenceRange: FOLLOWING }, attempt);
    const error = await saving.then(
      () => undefined,
      ({ name }: Error) => name,
    );
    const saved = await list();
    const toText = ({ title, from, to }: (typeof saved)[number]) =>
      `${format(from, 'd H')}-${format(to, 'H')} ${title}`;
    expect(saved.map(toText)).toEqual(expected);
    // The later times get a uid of their own when the series is split, so two uids mean a split
    // and one means none.
    expect(new Set(saved.map((event) => event.uid)).size).toBe(isSplit ? 2 : 1);
    // What a case does not name has to be undefined, so an error together with a notice would fail
    // here.
    expect({ error, notice: form.notice }).toEqual({ error: undefined, notice: undefined, ...outcome });
  },
);
