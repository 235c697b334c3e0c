import { expect, it } from 'vitest';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { CalendarType, type WeekDayName } from '@/config';
import type { EventFormState } from '../event-form-state';
import { getDefaultEventFormState } from '../event-form-state';
import { virtualAttendeeFromEmail } from '../form-attendee';
import { type EventEdit, OpenEvent } from './open-event';

const RUNS = Number(process.env.FORM_RUNS ?? 40);
const STEPS = 250;
const SEED = Number(process.env.FORM_SEED ?? 1);

/** An event as plain as its judge sees it. The hours, and the place with its position, are one value each. */
interface Plain {
  title: string;
  place: string;
  hours: string;
  files: string[];
  guests: string[];
}

const blank = getDefaultEventFormState();
const toDate = (seconds: number) => new Date(seconds * 1000);

function toForm({ title, place, hours, files, guests }: Plain): EventFormState {
  const [from = 0, to = 0] = hours.split('-').map(Number);
  return {
    ...blank,
    calendar: { ...blank.calendar, uid: 'A', type: CalendarType.PERSONAL },
    title,
    location: { description: place, geo: place ? { latitude: place.length, longitude: 0 } : null },
    from: toDate(from),
    to: toDate(to),
    attaches: files.map((name) => ({ filename: name, shareID: name, size: 1, url: null })),
    attendees: guests.map((email) => virtualAttendeeFromEmail({ email })),
    attendeesCount: guests.length + 1,
  };
}

const toPlain = ({ title, location, from, to, attaches, attendees }: EventFormState): Plain => ({
  title,
  place: location.description,
  hours: `${from.getTime() / 1000}-${to.getTime() / 1000}`,
  files: attaches.map(({ filename }) => filename).sort(),
  guests: attendees.map(({ email }) => email).sort(),
});

/** Everything that somebody has done to an event: the judge's plain record. */
type Deeds = Partial<Pick<Plain, 'title' | 'place' | 'hours'>> & Record<'added' | 'removed', Set<string>>;
const noDeeds = (): Deeds => ({ added: new Set(), removed: new Set() });

function perform(event: Plain, { added, removed, ...values }: Deeds): Plain {
  const list = (name: 'files' | 'guests', prefix: string) =>
    [...new Set([...event[name], ...[...added].filter((item) => item.startsWith(prefix))])]
      .filter((item) => !removed.has(item))
      .sort();
  return { ...event, ...values, files: list('files', 'f'), guests: list('guests', 'g') };
}

function createRandom(seed: number) {
  let state = seed;
  return (below: number) => {
    state = (state * 48271) % 2147483647;
    return state % below;
  };
}

let lastText = 0;

function randomDeed(event: Plain, random: (below: number) => number): Deeds {
  const deeds = noDeeds();
  // Never the same twice: whoever writes what stands there already has changed nothing.
  const text = `${++lastText}`;
  const items = [...event.files, ...event.guests];
  const picked = items[random(items.length || 1)];
  const kind = random(6);
  if (kind === 0) deeds.title = text;
  else if (kind === 1) deeds.place = text;
  else if (kind === 2) deeds.hours = `${text}-${Number(text) + 3600}`;
  else if (kind < 5 || !picked) deeds.added.add(`${random(2) ? 'f' : 'g'}${text}`);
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

interface Save {
  edit: EventEdit;
  deeds: Deeds;
}

it.each(Array.from({ length: RUNS }, (_, run) => SEED + run))(
  'loses nothing that was done here, and undoes nothing that was done elsewhere (seed %i)',
  (seed) => {
    const random = createRandom(seed);
    let server: Plain = { title: 'a', place: '', hours: '9-10', files: ['f1'], guests: ['g1'] };
    const form = new OpenEvent(toForm(server));
    /** What the person has done and the server has not yet. */
    let unsaved = noDeeds();
    let running: Save | null = null;
    const story: string[] = [];

    for (let step = 0; step < STEPS; step++) {
      const kind = random(10);
      if (kind < 5) {
        const deed = randomDeed(toPlain(form.getShown()), random);
        story.push(
          `here ${JSON.stringify(deed, (_key, value) => (value instanceof Set ? [...value] : value))}`,
        );
        unsaved = join(unsaved, deed);
        form.change((state) => ({ ...state, ...pickChanged(state, perform(toPlain(state), deed)) }));
      } else if (kind === 5) {
        const before = server;
        server = perform(server, randomDeed(server, random));
        const isOtherForm = random(2) > 0;
        story.push(`${isOtherForm ? 'in another form' : 'elsewhere'} ${JSON.stringify(server)}`);
        if (isOtherForm) form.follow(toForm(before), toForm(server));
      } else if (kind === 6) {
        story.push('refresh');
        // An answer never brings back what stood there before a save: the cache sees to the order.
        if (!running) form.receive(toForm(server));
      } else if (kind === 7) {
        form.rest();
      } else if (running) {
        const { edit, deeds } = running;
        running = null;
        story.push(kind === 8 ? 'saved' : 'not saved');
        if (kind === 9) unsaved = join(deeds, unsaved);
        else {
          server = perform(server, deeds);
          form.markSaved(edit);
          form.receive(toForm(server));
        }
      } else {
        story.push('save');
        running = { edit: form.getEdit(), deeds: unsaved };
        unsaved = noDeeds();
      }
      const all = join(running?.deeds ?? noDeeds(), unsaved);
      const { seen, shown } = form.getEdit();
      const told = `${story.join('\n')}\n`;
      // What was done here shows, whatever has come since.
      expect(perform(toPlain(shown), all), told).toEqual(toPlain(shown));
      // Nothing else would be saved than what was done here.
      expect(perform(toPlain(seen), all), told).toEqual(toPlain(shown));
    }
  },
);

it('takes the rule to the day on which the person puts the start, whatever came between', () => {
  const on = (day: number) => ({ from: new Date(2027, 2, day, 10), to: new Date(2027, 2, day, 11) });
  const rule = (...days: WeekDayName[]) =>
    withRecurrenceDefaults({ freq: 'WEEKLY', weekdays: days.map((day) => ({ day, offset: 0 })) });
  const monday = { ...toForm({ title: 'a', place: '', hours: '', files: [], guests: [] }), ...on(15) };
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

it('keeps the rule of a series that comes while a new time is being saved', () => {
  const on = (day: number) => ({ from: new Date(2027, 2, day, 10), to: new Date(2027, 2, day, 11) });
  const event = { ...toForm({ title: 'a', place: '', hours: '', files: [], guests: [] }), ...on(15) };
  const form = new OpenEvent({ ...event, recurrenceID: on(15).from.toISOString() });
  form.change((state) => ({ ...state, ...on(16) }));
  const sent = form.getEdit();
  const recurrence = withRecurrenceDefaults({ freq: 'WEEKLY', weekdays: [{ day: 'MO', offset: 0 }] });
  form.receive((state) => ({ ...state, recurrence }));
  form.markSaved(sent);
  expect(form.hasChanges()).toBe(false);
  expect(form.getShown().recurrence.weekdays).toMatchObject([{ day: 'TU' }]);
});

/** As the fields do it: each writes its own values. */
function pickChanged(state: EventFormState, next: Plain): Partial<EventFormState> {
  const [before, after] = [toPlain(state), toForm(next)];
  return {
    ...(before.title !== next.title && { title: after.title }),
    ...(before.place !== next.place && { location: after.location }),
    ...(before.hours !== next.hours && { from: after.from, to: after.to }),
    attaches: after.attaches,
    attendees: after.attendees,
    attendeesCount: after.attendeesCount,
  };
}
