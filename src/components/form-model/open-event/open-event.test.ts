import { ApolloError } from '@apollo/client/core';
import { addHours, differenceInCalendarDays, subHours } from 'date-fns';
import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { expect, it, vi } from 'vitest';
import { UnsaidRuleError, withRecurrenceDefaults } from '@/components/recurrence';
import { type Access, RecurrenceRange, type WeekDayName } from '@/config';
import { turnRule } from '@/foundation/dates';
import type { EventFormState } from '../event-form-state';
import { getDefaultEventFormState } from '../event-form-state';
import { isRuleFollowing } from '../follow-start';
import { virtualAttendeeFromEmail } from '../form-attendee';
import type { EventSave } from './event-save';
import { giveWay } from './give-way';
import { joinHours } from './join-hours';
import { compareLost } from './lost-save';
import { listChangedFields } from './merge-changes';
import { type KeptEdit, OpenEvent } from './open-event';
import { saveChanges } from './save-changes';

vi.mock('@/config/constants', async (load) => ({
  ...(await load<typeof import('@/config/constants')>()),
  CONFROOMS_USING_CALENDAR_FORM: true,
}));

const RUNS = Number(process.env.FORM_RUNS ?? 40);
const STEPS = Number(process.env.FORM_STEPS ?? 250);
const SEED = Number(process.env.FORM_SEED ?? 1);

/**
 * An event as plain as its judge sees it. The hours, and the place with its position, are one value each. Its items are
 * files, guests, lines of text, reminders and rooms; the first letter says which.
 */
interface Plain {
  title: string;
  place: string;
  hours: string;
  items: string[];
}

const blank = getDefaultEventFormState();
const toDate = (seconds: number) => new Date(seconds * 1000);
const toLines = ({ description }: EventFormState) => (description ? description.split('\n') : []);

const toPlain = (state: EventFormState): Plain => ({
  title: state.title,
  place: state.location.description,
  hours: `${state.from.getTime() / 1000}-${state.to.getTime() / 1000}`,
  items: [
    ...state.attaches.map(({ filename }) => filename),
    ...state.attendees.map(({ email }) => email),
    ...toLines(state),
    ...(state.reminders ?? []).map(({ interval }) => `r${interval}`),
    ...(state.confrooms ?? []),
  ].sort(),
});

/** Everything that somebody has done to an event: the judge's plain record. */
type Deeds = Partial<Omit<Plain, 'items'>> & Record<'added' | 'removed', Set<string>>;
const noDeeds = (): Deeds => ({ added: new Set(), removed: new Set() });

function perform({ items, ...event }: Plain, { added, removed, ...values }: Deeds): Plain {
  const all = [...new Set([...items, ...added])].filter((item) => !removed.has(item));
  return { ...event, ...values, items: all.sort() };
}

/** The same, done to the event itself as the fields do it: each writes its own values. */
function act(state: EventFormState, { added, removed, title, place, hours }: Deeds): EventFormState {
  const [from = 0, to = 0] = hours?.split('-').map(Number) ?? [];
  const change = <Item>(
    old: readonly Item[],
    letter: string,
    getName: (item: Item) => string,
    make: (name: string) => Item,
  ) => [
    ...old.filter((item) => !removed.has(getName(item))),
    ...[...added].filter((name) => name.startsWith(letter)).map(make),
  ];
  const attendees = change(
    state.attendees,
    'g',
    ({ email }) => email,
    (email) => virtualAttendeeFromEmail({ email }),
  );
  return {
    ...state,
    ...(title && { title }),
    ...(place && { location: { description: place, geo: { latitude: place.length, longitude: 0 } } }),
    ...(hours && { from: toDate(from), to: toDate(to) }),
    attaches: change(
      state.attaches,
      'f',
      ({ filename }) => filename,
      (name) => ({ filename: name, shareID: name, size: 1, url: null }),
    ),
    attendees,
    attendeesCount: attendees.length + 1,
    description: change(toLines(state), 't', String, String).join('\n'),
    reminders: change(
      state.reminders ?? [],
      'r',
      ({ interval }) => `r${interval}`,
      (name) => ({ type: 'email', interval: Number(name.slice(1)) }),
    ),
    confrooms: change(state.confrooms ?? [], 'c', String, String),
  };
}

function createRandom(seed: number) {
  let state = seed;
  return (below: number) => {
    state = (state * 48271) % 2147483647;
    return state % below;
  };
}

/** Always there. */
const ORGANIZER = 'g0';

let lastText = 100_000;

/** Leaves alone what `others` are about. */
function randomDeed(event: Plain, random: (below: number) => number, others = noDeeds()): Deeds {
  const deeds = noDeeds();
  // Never the same twice: whoever writes what stands there already has changed nothing.
  const text = `${++lastText}`;
  const items = event.items.filter((item) => item !== ORGANIZER && !others.added.has(item));
  const picked = items[random(items.length || 1)];
  const kind = random(6);
  if (kind === 0 && !others.title) deeds.title = text;
  else if (kind === 1 && !others.place) deeds.place = text;
  else if (kind === 2 && !others.hours) deeds.hours = `${text}-${Number(text) + 3600}`;
  else if (kind < 5 || !picked) deeds.added.add(`${'fgtrc'[random(5)]}${text}`);
  else deeds.removed.add(picked);
  return deeds;
}

/** Later deeds over earlier ones. */
function join(earlier: Deeds, later: Deeds): Deeds {
  const { added, removed, ...values } = later;
  const keep = (items: Set<string>, gone: Set<string>) => [...items].filter((item) => !gone.has(item));
  return {
    ...earlier,
    ...values,
    added: new Set([...keep(earlier.added, removed), ...added]),
    removed: new Set([...keep(earlier.removed, added), ...removed]),
  };
}

const WHOLE = ['attaches', 'description', 'reminders', 'confrooms'] as const;

/** The calendar's server, with one event. It makes a request once, and takes lists and texts as they are sent. */
class Server {
  private stored = act(
    { ...blank, calendar: { ...blank.calendar, uid: 'A' }, title: 'a' },
    {
      ...noDeeds(),
      hours: '9-10',
      added: new Set([ORGANIZER, 'f1', 'g1', 't1', 'r1', 'c1']),
    },
  );
  private writes = 0;

  get event(): EventFormState {
    return this.stored;
  }

  set event(event: EventFormState) {
    this.writes += 1;
    this.stored = { ...event, updatedAt: toDate(this.writes).toISOString() };
  }

  /** Saves that it cannot make, however often they come. */
  readonly stumblesOver = new Set<string>();
  private readonly known = new Set<string>();

  take({ seen, shown, saveId }: EventSave): void {
    if (this.known.has(saveId) || this.stumblesOver.has(saveId)) return;
    this.known.add(saveId);
    const fields = [...listChangedFields(seen, shown), ...WHOLE].filter(
      (field) => !isEqual(seen[field], shown[field]),
    );
    const [before, after] = [seen, shown].map(({ attendees }) => attendees.map(({ email }) => email)) as [
      string[],
      string[],
    ];
    const guests = {
      added: new Set(after.filter((email) => !before.includes(email))),
      removed: new Set(before.filter((email) => !after.includes(email))),
    };
    this.event = { ...act(this.event, guests), ...pick(shown, fields) };
  }
}

const stumble = new ApolloError({
  graphQLErrors: [{ message: 'panic', extensions: { type: 'panic' } }],
});

const settle = () => new Promise((resolve) => setImmediate(resolve));

it.each(Array.from({ length: RUNS }, (_, run) => SEED + run))(
  'loses nothing that was done here, and undoes nothing that was done elsewhere (seed %i)',
  async (seed) => {
    const random = createRandom(seed);
    const server = new Server();
    const form = new OpenEvent(server.event);
    /** What is being saved, what has been saved since and waits for that, and what the person has done after both. */
    let kept = noDeeds();
    let waiting = noDeeds();
    let typed = noDeeds();
    const saves: KeptEdit[] = [];
    let isSaving = false;
    let isUnsure = false;
    /** Others have changed lists and texts that the form has not heard of. */
    let isBehind = false;
    /** What others have done to the lists, and this person. */
    let all = noDeeds();
    let isServerWell = false;
    /** The last copy that has come: another page opens the event with it. */
    let copy = server.event;
    const story: string[] = [];
    const tell = (text: string, detail?: object) =>
      story.push(
        `${text} ${JSON.stringify(detail, (_key, value) => (value instanceof Set ? [...value] : value)) ?? ''}`,
      );

    /** With the question or the save that is on its way. */
    const line: { answer?: (isHeard: boolean, isAnswered: boolean) => void } = {};
    const ask = (name: string, work: () => void) =>
      new Promise<void>((resolve, reject) => {
        line.answer = (isHeard, isAnswered) => {
          line.answer = undefined;
          tell(`  ${name} ${isHeard ? 'arrives' : 'is lost'}${isAnswered ? '' : ', without an answer'}`);
          if (isHeard) work();
          if (isHeard && isAnswered) resolve();
          else reject(new ApolloError({ networkError: new Error('Network Error') }));
        };
      });
    const roads: Parameters<typeof saveChanges>[2] = {
      takeNewest: () =>
        ask('the question', () => undefined).then(
          () => {
            copy = server.event;
            compareLost(form, copy);
            form.receive((state) => ({ ...state, ...pick(copy, [...WHOLE, 'updatedAt']) }));
            isBehind = false;
          },
          () => undefined,
        ),
      send(save) {
        const isNew = save !== form.unanswered;
        if (isNew && !isServerWell && random(8) === 0) server.stumblesOver.add(save.saveId);
        return ask(`the save ${save.saveId.slice(0, 4)}`, () => server.take(save)).then(() => {
          if (server.stumblesOver.has(save.saveId)) throw stumble;
          copy = server.event;
          return save.shown;
        });
      },
      sendOthers: async () => undefined,
    };
    const send = () => {
      isSaving = true;
      form.setBeingSaved(true);
      const end = (isLost: boolean) => {
        form.setBeingSaved(false);
        if (!isLost) kept = noDeeds();
        isSaving = false;
        isUnsure = isLost;
        const [first, next] = saves;
        if (first && (next || !isLost)) {
          form.release(first, isLost);
          saves.shift();
        }
        if (next) goOn();
      };
      saveChanges(form, {}, roads).then(
        () => end(false),
        () => end(true),
      );
    };
    const goOn = () => {
      [kept, waiting] = [join(kept, waiting), noDeeds()];
      send();
    };
    const save = () => {
      tell('save');
      const [failed] = saves;
      saves.push(form.keep());
      [waiting, typed, all] = [join(waiting, typed), noDeeds(), join(all, typed)];
      if (isSaving) return;
      if (failed) {
        form.release(failed, true);
        saves.shift();
      }
      goOn();
    };
    const check = () => {
      const pending = join(join(kept, waiting), typed);
      const { seen, shown } = form.getEdit();
      const told = `${story.join('\n')}\n`;
      // What was done here shows, whatever has come since.
      expect(perform(toPlain(shown), pending), told).toEqual(toPlain(shown));
      // Nothing else would be saved than what was done here.
      expect(perform(toPlain(seen), pending), told).toEqual(toPlain(shown));
      // Half a word is no part of a save that began before it.
      const sent = toPlain(server.event).items;
      expect(
        [...waiting.added, ...typed.added].filter((item) => sent.includes(item)),
        told,
      ).toEqual([]);
    };

    for (let step = 0; step < STEPS; step++) {
      const kind = random(11);
      if (kind < 4) {
        const deed = randomDeed(toPlain(form.getShown()), random);
        tell('here', deed);
        typed = join(typed, deed);
        form.change((state) => act(state, deed));
      } else if (kind === 4 && !isSaving) {
        // While it is not known what has arrived, nobody could say whose value is the later one.
        const deed = randomDeed(toPlain(server.event), random, isUnsure ? join(typed, kept) : undefined);
        tell('elsewhere', deed);
        server.event = act(server.event, deed);
        all = join(all, deed);
        isBehind = true;
      } else if (kind === 5) {
        tell('refresh');
        // An answer never brings back what stood there before a save: the cache sees to the order.
        if (isSaving) continue;
        copy = server.event;
        form.receive(copy);
        isBehind = false;
      } else if (kind === 6) {
        form.rest();
      } else if (kind === 7 && form.isKept()) {
        tell('leave, and open it again');
        typed = noDeeds();
        form.reopen(copy);
        if (!isSaving && copy === server.event) isBehind = false;
      } else if (kind === 8 && saves.length === 1 && isSaving) {
        save();
      } else if (line.answer) {
        // Nobody can save around what they could not hear of.
        line.answer(isBehind || random(4) > 0, isBehind || random(3) > 0);
        await settle();
      } else if (!isSaving) {
        if (form.isKept() && random(2) > 0) send();
        else save();
        await settle();
      }
      check();
    }

    // In the end all is well with the network and the server.
    isServerWell = true;
    for (let tries = 0; tries < 2; tries++) {
      if (!isSaving) save();
      await settle();
      while (line.answer) {
        line.answer(true, true);
        await settle();
      }
    }
    const told = `${story.join('\n')}\n`;
    form.receive(server.event);
    expect(form.hasChanges(), told).toBe(false);
    expect(toPlain(server.event), told).toEqual(toPlain(form.getShown()));
    const items = [...all.added, ORGANIZER, 'f1', 'g1', 't1', 'r1', 'c1'].filter(
      (item) => !all.removed.has(item),
    );
    expect(toPlain(server.event).items, told).toEqual(items.sort());
  },
);

it('saves another rule in place of one that could not be sent', async () => {
  const form = new OpenEvent(blank);
  const send = async ({ shown }: EventSave) => {
    if (shown.recurrence.freq === 'MONTHLY') throw new UnsaidRuleError();
    return shown;
  };
  const save = (freq: 'MONTHLY' | 'DAILY') => {
    form.change((state) => ({ ...state, recurrence: withRecurrenceDefaults({ freq }) }));
    const nothing = async () => undefined;
    return saveChanges(form, {}, { takeNewest: nothing, send, sendOthers: nothing });
  };
  await expect(save('MONTHLY')).rejects.toThrow(UnsaidRuleError);
  await save('DAILY');
  expect(form.hasChanges()).toBe(false);
});

it('takes the rule to the day on which the person puts the start, whatever came between', () => {
  const on = (day: number) => ({ from: new Date(2027, 2, day, 10), to: new Date(2027, 2, day, 11) });
  const rule = (...days: WeekDayName[]) =>
    withRecurrenceDefaults({ freq: 'WEEKLY', weekdays: days.map((day) => ({ day, offset: 0 })) });
  const monday = { ...blank, ...on(15) };
  const form = new OpenEvent({ ...monday, recurrence: rule('MO', 'WE', 'FR') });
  const move = (day: number) => form.change((state) => ({ ...state, ...on(day) }));
  for (const day of [16, 17, 18]) move(day);
  expect(form.getShown().recurrence).toEqual(rule('WE', 'TH', 'FR'));
  move(15);
  expect(form.hasChanges()).toBe(false);

  // Moved alone elsewhere, it leaves the series where it was.
  form.receive((state) => ({ ...state, ...on(18) }));
  expect(form.getShown()).toMatchObject({ ...on(18), recurrence: rule('MO', 'WE', 'FR') });
  expect(form.hasChanges()).toBe(false);
});

it.each([
  ['an hour of its old day', new Date(2027, 2, 24, 20), new Date(2027, 2, 25, 20), ['TH']],
  ['a day of its own', new Date(2027, 2, 26, 18), new Date(2027, 2, 26, 18), ['FR']],
])('follows others who move its series to Thursdays, and keeps %s', (_name, chosen, expected, days) => {
  const toTimes = (from: Date) => ({ from, to: new Date(from.getTime() + 3_600_000) });
  const toState = (from: Date, day: WeekDayName): EventFormState => ({
    ...blank,
    ...toTimes(from),
    recurrenceID: from.toISOString(),
    recurrence: withRecurrenceDefaults({ freq: 'WEEKLY', weekdays: [{ day, offset: 0 }] }),
  });
  const form = new OpenEvent(toState(new Date(2027, 2, 24, 18), 'WE'), joinHours);
  form.change((state) => ({ ...state, ...toTimes(chosen) }));
  form.receive(toState(new Date(2027, 2, 25, 18), 'TH'));
  const { seen, shown } = form.getEdit();
  expect([seen.from, shown.from]).toEqual([new Date(2027, 2, 25, 18), expected]);
  expect(shown.recurrence.weekdays?.map(({ day }) => day)).toEqual(days);
});

it.each([
  ['a whole day', new Date('2027-03-20'), true],
  ['an hour of the night', new Date(2027, 2, 20, 1), false],
])(
  'does not take for a chosen rule that of %s, when others move the series to another hour',
  (_name, from, fullDay) => {
    const toState = (hour: number): EventFormState => ({
      ...blank,
      from: new Date(2027, 2, 19, hour),
      to: new Date(2027, 2, 19, hour + 1),
      recurrenceID: new Date(2027, 2, 19, hour).toISOString(),
      recurrence: withRecurrenceDefaults({
        freq: 'WEEKLY',
        weekdays: (['MO', 'TU', 'WE', 'TH', 'FR'] as const).map((day) => ({ day, offset: 0 })),
      }),
    });
    const form = new OpenEvent(toState(10), joinHours);
    form.change((state) => ({ ...state, from, to: addHours(from, 24), fullDay }));
    form.receive(toState(15));
    const { seen, shown } = form.getEdit();
    expect([isRuleFollowing(seen, shown), shown.from]).toEqual([true, from]);
  },
);

it('does not take for a chosen rule what another clock makes of a moved time', () => {
  const toState = (from: Date, ...days: WeekDayName[]) => ({
    ...blank,
    from,
    to: addHours(from, 1),
    recurrence: withRecurrenceDefaults({ freq: 'WEEKLY', weekdays: days.map((day) => ({ day, offset: 0 })) }),
  });
  const isRuleOwn = (form: OpenEvent) => isRuleFollowing(form.getEdit().seen, form.getShown());
  // Seven hours to the west it is still Tuesday, but not where the person has put it.
  const fly = (state: EventFormState) => {
    const from = subHours(state.from, 7);
    const days = differenceInCalendarDays(from, state.from);
    return { ...state, from, to: subHours(state.to, 7), recurrence: turnRule(state.recurrence, days)! };
  };
  for (const days of [['WE'], ['TU', 'WE', 'TH', 'FR', 'SA']] as const) {
    const form = new OpenEvent(toState(new Date(2027, 3, 7, 3, 30), ...days));
    form.change((state) => ({ ...state, from: new Date(2027, 3, 7, 21), to: new Date(2027, 3, 7, 22) }));
    form.restate(fly);
    expect(isRuleOwn(form)).toBe(true);
    expect(form.getShown().from).toEqual(new Date(2027, 3, 7, 14));
  }
});

it('keeps the rule of a series that comes while a new time is being saved', () => {
  const on = (day: number) => ({ from: new Date(2027, 2, day, 10), to: new Date(2027, 2, day, 11) });
  const event = { ...blank, ...on(15) };
  const form = new OpenEvent({ ...event, recurrenceID: on(15).from.toISOString() });
  form.change((state) => ({ ...state, ...on(16) }));
  const sent = form.getEdit();
  const recurrence = withRecurrenceDefaults({ freq: 'WEEKLY', weekdays: [{ day: 'MO', offset: 0 }] });
  form.receive((state) => ({ ...state, recurrence }));
  form.markSaved(sent);
  expect(form.hasChanges()).toBe(false);
  expect(form.getShown().recurrence.weekdays).toMatchObject([{ day: 'TU' }]);
});

it('lets the person do with unsaved work what they could when they began it, and no more', () => {
  const event = new OpenEvent({ ...blank, uid: 'A', access: 'WRITE' });
  const getRights = () => [event.getAccess(), event.isClosed()];
  const receive = (access: Access) => event.receive((state) => ({ ...state, access }));
  receive('READ');
  expect(getRights()).toEqual(['READ', false]);
  receive('WRITE');
  event.change((state) => ({ ...state, color: 'red' }));
  receive('READ');
  expect(getRights()).toEqual(['WRITE', true]);
  receive('FULL');
  expect(getRights()).toEqual(['FULL', false]);
  receive('READ');
  expect(getRights()).toEqual(['FULL', true]);

  event.keep();
  event.reopen({ ...blank, uid: 'A', access: 'READ' });
  expect([...getRights(), event.getShown().color]).toEqual(['FULL', true, 'red']);
  event.change((state) => ({ ...state, color: '' }));
  expect(getRights()).toEqual(['READ', false]);
});

it('gives way to what was saved elsewhere after a save had failed, but not to its own', async () => {
  const form = new OpenEvent(blank);
  const nothing = async () => undefined;
  const send = () => Promise.reject(new ApolloError({ networkError: new Error('Network Error') }));
  for (const title of ['first', 'second']) {
    form.change((state) => ({ ...state, title, color: 'red' }));
    await expect(saveChanges(form, {}, { takeNewest: nothing, send, sendOthers: nothing })).rejects.toThrow();
  }
  giveWay(form, { ...blank, title: 'first' });
  expect([form.getShown().title, form.notice]).toEqual(['second', undefined]);
  form.keep();
  giveWay(form, { ...blank, title: 'older', updatedAt: new Date(Date.now() - 1).toISOString() });
  expect([form.getShown().title, form.notice]).toEqual(['second', undefined]);
  giveWay(form, { ...blank, title: 'another', updatedAt: new Date(Date.now() + 1).toISOString() });
  expect(form.notice).toBe('given way');
  expect(form.getShown()).toMatchObject({ title: 'another', color: 'red' });
  expect(form.unanswered?.shown.title).toBe(form.unanswered?.seen.title);
});

it('keeps what a lost save has brought when the page puts its answer into an older copy', async () => {
  const event = { ...blank, reminders: [], updatedAt: '2027-03-17T09:00:00Z' };
  const form = new OpenEvent(event);
  const reminders = [{ type: 'email' as const, interval: 900 }];
  form.change((state) => ({ ...state, reminders }));
  const lose = () => Promise.reject(new ApolloError({ networkError: new Error('Network Error') }));
  const nothing = async () => undefined;
  const roads = { takeNewest: nothing, send: lose, sendOthers: nothing };
  await expect(saveChanges(form, {}, roads)).rejects.toThrow();
  form.receive((state) => ({ ...state, reminders }));
  form.follow({ ...event, title: 'of the answer' });
  expect(form.getShown()).toMatchObject({ reminders, title: 'of the answer' });
  form.follow({ ...event, updatedAt: '2027-03-17T09:02:00Z' });
  expect(form.getShown().reminders).toEqual([]);
});

it('shows what others have written while a save was on its way as soon as that has failed', () => {
  const form = new OpenEvent(blank);
  form.change((state) => ({ ...state, title: 'mine' }));
  form.keep();
  form.setBeingSaved(true);
  form.reopen({ ...blank, color: 'red', updatedAt: '2027-03-17T09:02:00Z' });
  expect(form.getShown()).toMatchObject({ title: 'mine', color: blank.color });
  form.setBeingSaved(false);
  expect(form.getShown()).toMatchObject({ title: 'mine', color: 'red' });
});

it('saves the same for all times, too, when the save for one of them had to be repeated', async () => {
  const recurrenceID = '2027-03-31T15:30:00Z';
  const form = new OpenEvent({ ...blank, uid: 'A', recurrenceID, title: 'Old' });
  const nothing = async () => undefined;
  const sent: string[] = [];
  const send = async ({ seen, shown, recurrenceRange }: EventSave) => {
    sent.push(`${recurrenceRange}: ${seen.title} → ${shown.title}`);
    if (sent.length === 1) throw new Error('Network Error');
    return shown;
  };
  const save = (recurrenceRange: RecurrenceRange) =>
    saveChanges(form, { recurrenceRange }, { takeNewest: nothing, send, sendOthers: nothing });
  form.change((state) => ({ ...state, title: 'New' }));
  const first = form.keep();
  await expect(save(RecurrenceRange.ONE)).rejects.toThrow();
  form.tappedAt = Date.now() - 1;
  form.keep();
  await save(RecurrenceRange.ONE);
  form.release(first);
  await save(RecurrenceRange.ALL);
  expect(sent.at(-1)).toBe('ALL: Old → New');
});
