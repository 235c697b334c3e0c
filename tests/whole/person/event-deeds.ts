import { expect, type Locator } from '@playwright/test';
import { AttachmentsScreen } from '../../screens/attachments-screen';
import type { Deeds } from './deed';
import type { Lots } from './lots';
import type { OpenForm, Person } from './person';
import { hasRoom } from './room-deeds';
import type { Look } from './server-sights';
import { DAY_MS, getDays, type Told, toDate } from './told-events';

const FIRST_DAY = Date.parse('2027-03-18');
const LAST_DAY = Date.parse('2027-04-06');

/** A late one ends after midnight. */
const chooseHour = (lots: Lots) => `${9 + lots.below(15)}:30`.padStart(5, '0');
const toHeading = (day: string) => `${Number(day.slice(8))} ${day.slice(5, 7) === '03' ? 'марта' : 'апреля'}`;

/** While a form saves, its fields are locked. */
const canType = ({ form }: Person) => Boolean(form && !form.onItsWay && form.told.role === 'own');

/** Those that the person would find again, and tell from the others of that day. */
function findKnown({ told, hidden }: Person, role: Told['role']): Told[] {
  const there = told.list.filter(({ isThere }) => isThere);
  // One that may not have been made yet has an empty value beside its own.
  const toRow = (event: Told) =>
    `${event.fields.get('title')?.values.filter(Boolean)} ${getDays(event).filter(Boolean)}`;
  const rows = there.map(toRow);
  // Rows of what is over may be folded. Abroad, the last evening may be a day that nobody watches.
  const isWatched = (when = '') => when >= '2027-03-17 13:00' && when < toDate(LAST_DAY);
  return there.filter(
    (event) =>
      event.isThere === true &&
      event.role === role &&
      !event.fields.get('calendar')?.values.some((calendar) => hidden.has(calendar)) &&
      // The agenda has no place for what was declined.
      !event.fields.get('answer')?.values.includes('DECLINED') &&
      getDays(event).length === 1 &&
      isWatched(event.fields.get('when')?.values[0]) &&
      rows.filter((row) => row === toRow(event)).length === 1,
  );
}

/** Rather one that has been on the person's mind, and each series as seldom as any other event. */
function chooseEvent(person: Person, role: Told['role']): Told | undefined {
  const minds = new Set(person.told.open.map(({ opened }) => opened));
  const known = findKnown(person, role);
  const getWeight = (event: Told) => {
    if (minds.has(event)) return 40;
    const isTouched = [...event.fields.values()].some(({ order }) => order > 0);
    const times = event.series ? known.filter(({ series }) => series === event.series).length : 1;
    // What others take part in is changed most.
    const isShared = [...event.fields.keys()].some((field) => field.startsWith('guest'));
    return ((isTouched ? 5 : 1) * (isShared ? 4 : 1)) / times;
  };
  return person.lots.draw(
    known.map((choice) => ({
      name: `${choice.fields.get('title')?.values[0]} ${choice.day}`,
      weight: getWeight(choice),
      choice,
    })),
  );
}

/** Taps one of the events in the agenda of its day. */
export async function open(person: Person, role: Told['role']): Promise<void> {
  const { agenda } = person;
  const event = chooseEvent(person, role);
  if (!event) return;
  const titles = event.fields.get('title')?.values ?? [];
  const day = person.toPhoneTime(event.fields.get('when')?.values[0] ?? '').slice(0, 10);
  person.note(`opens "${titles.at(-1)}" of ${toHeading(day)}`);
  await person.openAgenda(day);
  const row = agenda
    .day(toHeading(day))
    .getByRole('listitem')
    .filter({ hasText: toPattern(titles) });
  const title = row.getByText(toPattern(titles)).first();
  // Without a network only some days are there, and what others have done shows after a change that is on its way. After a save
  // without an answer it may be on another day.
  const isUnsure = event.fields.get('when')?.values[1] !== undefined;
  if ((person.trouble || person.held.length > 0 || isUnsure) && !(await appears(title))) {
    person.findsNothing = true;
    return person.note('does not find it');
  }
  await title.click();
  if (!(await person.awaitForm())) return;
  const opened = await findOpened(person, event);
  // A phone in trouble may still show what others have replaced.
  if (!person.trouble) person.told.see(opened);
  person.form = { told: opened, kind: 'change', look: {}, failed: [] };
}

/**
 * Abroad, new hours may put a time of a series on the next day. There, a phone that has not heard of them still shows the one
 * that comes after it.
 */
async function findOpened(person: Person, sought: Told): Promise<Told> {
  const day = (await person.readRange()).slice(0, 10);
  const titles = sought.fields.get('title')?.values ?? [];
  const isOpened = (told: Told) => {
    const { values = [], replaced = [] } = told.fields.get('title') ?? {};
    return getDays(told).includes(day) && [...values, ...replaced].some((title) => titles.includes(title));
  };
  return [sought, ...person.told.list].find(isOpened) ?? sought;
}

const appears = (target: Locator) =>
  target.waitFor({ timeout: 5000 }).then(
    () => true,
    () => false,
  );

const toPattern = (texts: string[]) =>
  new RegExp(texts.map((text) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')).join('|'));

/** A deed that types something into the open form, and gives what should read so once it is saved. */
const type = (weight: number, write: (person: Person, form: OpenForm) => Promise<Look>) => ({
  // Few people change everything at once.
  weigh: (person: Person) =>
    canType(person) ? weight / (1 + Object.keys(person.form?.look ?? {}).length) : 0,
  async act(person: Person) {
    if (!person.form) return;
    const look = await write(person, person.form);
    Object.assign(person.form.look, look);
    if (look !== NOTHING) person.note(`types ${Object.entries(look).flat().join(' ')}`);
  },
});

const save = (weight: number, note: string, tap: (button: Locator) => Promise<void>) => ({
  weigh(person: Person) {
    if (!canType(person) || Object.keys(person.form?.look ?? {}).length === 0) return 0;
    // After a failure, many wait for a while.
    return person.form?.failed.length ? (weight * 3) / 8 : weight;
  },
  async act(person: Person) {
    if (!person.form) return;
    person.note(note);
    await person.submit(person.form, () => tap(person.screen.save));
  },
});

export const eventDeeds: Deeds = {
  'opens an event': {
    weigh: ({ form, findsNothing }) => (form ? 0 : findsNothing ? 1 : 30),
    act: (person) => open(person, 'own'),
  },

  'begins a new event': {
    // The days of a series go by the clock at home.
    weigh: ({ form, zone }) => (form || zone !== 'Europe/Moscow' ? 0 : 8),
    async act(person) {
      const { phone, screen, lots, top, life } = person;
      if (life.hasPopups) await phone.openPopup('/create');
      else await phone.goTo('/create');
      if (!(await person.awaitForm())) return;
      const look: Look = { title: person.word('Дело'), place: '', description: '' };
      await screen.title.fill(look.title ?? '');
      await screen.startDate.fill(toDate(FIRST_DAY + lots.below(12) * DAY_MS));
      if (lots.percent(25)) await screen.toggleFullDay();
      else await screen.startTime.fill(chooseHour(lots));
      look.when = await screen.readRange();
      const days = [look.when.slice(0, 10)];
      const [index, step] = lots.pick([[], [], [1, DAY_MS], [3, 7 * DAY_MS]] as const);
      if (index) {
        await screen.recurrence.click();
        await top.getByRole('option').nth(index).click();
        for (let day = Date.parse(days[0] ?? '') + step; day <= LAST_DAY; day += step) days.push(toDate(day));
      }
      person.note(`begins "${look.title}" of ${look.when}${index ? `, ${days.length} times` : ''}`);
      person.form = { told: person.told.add(days), kind: 'make', look, failed: [] };
    },
  },

  'types a title': type(8, async (person) => {
    const title = person.word('Дело');
    await person.screen.title.fill(title);
    return { title };
  }),

  'types a place': type(8, async (person) => {
    const place = person.word('Дом');
    await person.typePlace(place);
    return { place };
  }),

  'types a description': type(6, async (person) => {
    const description = person.word('Слово');
    await person.screen.description.fill(description);
    return { description };
  }),

  'chooses another hour': type(14, async (person) => {
    const { screen, lots } = person;
    if (!(await screen.startTime.isVisible())) return NOTHING;
    await screen.startTime.fill(chooseHour(lots));
    return { when: await person.readRange() };
  }),

  'chooses another day': type(4, async (person) => {
    const { screen, lots, form } = person;
    // The days of a series are told when it begins.
    if (form?.kind === 'make' && form.told.series) return NOTHING;
    await screen.startDate.fill(toDate(FIRST_DAY + lots.below(12) * DAY_MS));
    return { when: await person.readRange() };
  }),

  'makes it whole days, or hours': type(4, async (person) => {
    await person.screen.toggleFullDay();
    return { when: await person.readRange() };
  }),

  'makes a note': type(4, async ({ screen, form, trouble }) => {
    if (trouble || form?.told.fields.has('note') || form?.look.note) return NOTHING;
    await screen.description.click();
    // On a busy machine the button may still be moving to its place, and slip away from under the finger.
    await expect(async () => {
      const button = screen.getButton('Создать заметку');
      // While the note is being made, a second tap would wait for it, and open it.
      if ((await button.isVisible()) && (await button.isEnabled())) await button.click({ timeout: 3000 });
      await screen.getButton('Заметка ко встрече').waitFor({ timeout: 3000 });
    }).toPass({ timeout: 30_000 });
    // An event that is there has it at once, unless others are just moving it.
    if (form?.kind === 'change') form.told.fields.set('note', { values: ['', '1'], order: 0 });
    return { note: '1' };
  }),

  'attaches a file': type(4, async (person) => {
    if (person.trouble) return NOTHING;
    const name = `${person.word('file')}.txt`;
    await new AttachmentsScreen(person.top).attach([name, name]);
    // On its way it says how much has arrived.
    await person.top.getByRole('button', { name: new RegExp(`^${name}\\s\\d+\\sБ$`) }).waitFor();
    return { [`file ${name}`]: '1' };
  }),

  'chooses another calendar': type(4, async ({ screen, lots, form, trouble }) => {
    // A start without a network may know of no calendar.
    if (form?.told.series || (trouble && !(await screen.calendar.isVisible()))) return NOTHING;
    const calendar = lots.pick(['Работа', 'Мой календарь']);
    const choose = () => screen.choose(screen.calendar, calendar);
    // A list closes when the page moves under a slow tap.
    await choose().catch(choose);
    return { calendar };
  }),

  'adds a reminder': type(4, async ({ screen, form, trouble }) => {
    if (trouble || form?.told.fields.has(REMINDER) || form?.look[REMINDER]) return NOTHING;
    await screen.addReminder.click();
    await screen.choose(screen.reminderChannels.last(), 'Почта');
    await screen.choose(screen.reminderTimes.last(), 'за 1 неделю');
    return { [REMINDER]: '1' };
  }),

  'types again what was lost': {
    weigh: (person) => (canType(person) && findLost(person) ? 60 : 0),
    async act(person) {
      const lost = findLost(person);
      if (!lost || !person.form) return;
      const { screen } = person;
      const { title, place, description } = lost;
      const when = lost.when && person.toPhoneTime(lost.when);
      if (title) await screen.title.fill(title);
      if (place) await person.typePlace(place);
      if (description) await screen.description.fill(description);
      if (when) {
        const isTimed = when.includes(':');
        if ((await screen.startTime.isVisible()) !== isTimed) await screen.toggleFullDay();
        await screen.startDate.fill(when.slice(0, 10));
        if (isTimed) await screen.startTime.fill(when.slice(11, 16));
        if (!isTimed) await screen.endDate.fill(when.slice(-10));
      }
      const again = Object.entries({ title, place, description, when: lost.when }).filter(
        ([, value]) => value,
      );
      Object.assign(person.form.look, Object.fromEntries(again));
      person.note(`types again ${again.flat().join(' ')}`);
    },
  },

  'copies it': {
    // At the same hour there is no second room. Within one web view, "back" would lead to the original.
    weigh: (person) =>
      canType(person) &&
      person.life.hasPopups &&
      !person.trouble &&
      person.form?.kind === 'change' &&
      isUntouched(person.form) &&
      !hasRoom(person) &&
      hasSureParts(person.form)
        ? 4
        : 0,
    async act(person) {
      const { screen, form } = person;
      const copied = [...(form?.told.fields ?? [])].filter(
        ([field, { values }]) => isCopied(field) && values.at(-1),
      );
      await screen.chooseFromMenu('Копировать событие');
      // A change that is still to be sent has its copy in the same web view.
      await person.page.getByRole('heading', { name: 'Новое событие' }).waitFor();
      await person.awaitForm();
      const when = await person.readRange();
      const look: Look = {
        title: await screen.title.inputValue(),
        when,
        place: await person.readPlace(),
        description: await screen.description.inputValue(),
        ...Object.fromEntries(copied.map(([field]) => [field, '1'])),
      };
      person.note(`copies it: ${Object.entries(look).flat().join(' ')}`);
      person.form = { told: person.told.add([when.slice(0, 10)]), kind: 'make', look, failed: [] };
    },
  },

  saves: save(40, 'saves', (button) => button.click()),
  'taps "Save" twice': save(4, 'taps "Save" twice', (button) => button.dblclick()),

  deletes: {
    weigh: (person) =>
      canType(person) && person.form?.kind === 'change' && person.form.failed.length === 0 ? 3 : 0,
    async act(person) {
      const { form, told, screen, top } = person;
      if (!form) return;
      await person.hear();
      await screen.getButton('Другие действия').click();
      // Where others have deleted it, that is not offered any more. What they have changed is read first, if need be slowly.
      const isTapped = await screen
        .getButton('Удалить')
        .click({ timeout: 15_000 })
        .then(
          () => true,
          () => false,
        );
      if (!isTapped) {
        await top.getByText('Возможно, событие удалили').waitFor();
        person.note('sees that others have deleted it');
        return person.phone.pressBack();
      }
      person.note('deletes it');
      const wish = told.begin('delete', form.told, 'Только это событие');
      form.onItsWay = wish;
      await person.awaitEnd(wish, 'Удалить');
    },
  },
};

const isCopied = (field: string) => /^(guest|file)\b/.test(field);

/** After a failure nobody may know whom and what a copy takes along. */
const hasSureParts = ({ told }: OpenForm) =>
  [...told.fields].every(([field, { values }]) => !isCopied(field) || new Set(values).size === 1);

const isUntouched = ({ look, failed }: OpenForm) => Object.keys(look).length + failed.length === 0;

const NOTHING: Look = {};
const REMINDER = 'reminder email 10080';

/** What a failed save was to write, and the form that was opened again does not show. */
function findLost({ form, told }: Person): Look | undefined {
  const lost = told.open.findLast(({ opened, kind }) => opened === form?.told && kind === 'change');
  const isTyped = Object.keys(lost?.look ?? {}).some((field) => field in (form?.look ?? {}));
  const fields = ['title', 'place', 'description', 'when'].filter((field) => lost?.look[field]);
  return !isTyped && fields.length > 0 ? lost?.look : undefined;
}
