import { sortBy, sumBy } from 'es-toolkit';
import type { Look, Sight } from './server-sights';

interface Known {
  values: string[];
  order: number;
  /** What others have written over since its form was opened. The form may still show it. */
  replaced?: string[];
  /** What others have written there last. */
  theirs?: string;
  /** It may stand there in place of what is still to be saved. */
  mayStay?: boolean;
}

/** One time of an event, with every value that would be right: more than one where nobody could tell. */
export interface Told {
  fields: Map<string, Known>;
  /** "unsure": what was to make it or to take it away has failed, and may have arrived. */
  isThere: boolean | 'unsure';
  /** The day on which its series has it. */
  day: string;
  series: object | undefined;
  /** What the person may do with it: everything, answer, or nothing. */
  role: 'own' | 'guest' | 'reader';
}

export type Range = 'Только это событие' | 'Это и последующие события' | 'Все события';

/** Something that a person asked the calendar to do. */
export interface Wish {
  kind: 'make' | 'change' | 'delete';
  opened: Told;
  /** "unasked": a first "Иду" is for all times without a question, but leaves what was said of single ones. */
  range: Range | 'unasked';
  look: Look;
  order: number;
  /** A form that is opened again still shows what has failed, and saves it for all times that are meant now. */
  shown: readonly Wish[];
  /** The person has closed what offered it once more. It may be saved all the same. */
  isGivenUp?: boolean;
  /** The phone has asked about a draft instead. */
  hasNoToast?: boolean;
}

export const DAY_MS = 86_400_000;
const getDay = (when: string) => when.slice(0, 10);
export const toDate = (time: number) => new Date(time).toISOString().slice(0, 10);

/** The same time of day on another day; a night still ends on the next one. */
function moveTo(day: string, when: string): string {
  const stepMs = Date.parse(day) - Date.parse(getDay(when));
  return when.replace(/\d{4}-\d\d-\d\d/g, (date) => toDate(Date.parse(date) + stepMs));
}

/** The others of its series would go along, each to a day of its own. */
export function movesDay({ fields, day }: Told, { when }: Look): boolean {
  const [ownDay = ''] = fields.get('when')?.values[0]?.split(' ') ?? [];
  // Abroad, a whole day may be another one than that of its series at home.
  return when !== undefined && ![ownDay, day].every((known) => when.startsWith(known));
}

/** One event, or times of one series. */
export const areTogether = (one: Told, other: Told) =>
  one === other || (one.series !== undefined && one.series === other.series);

/** A guest or a file that it has never had has no field yet. */
const getKnown = ({ fields }: Told, field: string): Known => fields.get(field) ?? { values: [''], order: 0 };

/** What the wish means for one of its times. */
function getValue({ look, opened }: Wish, told: Told, field: string): string {
  const typed = look[field] ?? '';
  return field === 'when' && told !== opened ? moveTo(told.day, typed) : typed;
}

/** What may have been said of that time alone, and stays whatever the wish says of its series. */
const getKept = ({ range, opened, look }: Wish, told: Told, { values }: Known): string[] =>
  range === 'unasked' && told !== opened
    ? values.filter((answer) => answer !== 'NEEDS_ACTION' && answer !== look.answer)
    : [];

/** The plain list of what a person has been told that their calendar holds. */
export class ToldEvents {
  readonly list: Told[] = [];
  /** What is on its way, or is said to have failed. */
  open: Wish[] = [];
  /** What the phone has made, and sends when there is a network again. */
  unsent: Wish[] = [];
  private lastOrder = 0;

  constructor(sights: readonly Sight[]) {
    const series = new Map(sights.map(({ event }) => [event.uid, {}]));
    for (const { look, event, day, role } of sights) {
      this.list.push({
        fields: new Map(Object.entries(look).map(([field, value]) => [field, { values: [value], order: 0 }])),
        isThere: true,
        day,
        series: event.recurrenceID ? series.get(event.uid) : undefined,
        role,
      });
    }
  }

  /** The times of an event that is about to be made. They are there once that has been told. */
  add(days: readonly string[]): Told {
    const series = days.length > 1 ? {} : undefined;
    const times = days.map((day): Told => ({ fields: new Map(), isThere: false, day, series, role: 'own' }));
    this.list.push(...times);
    const [first] = times;
    if (!first) throw new Error('An event needs a day');
    return first;
  }

  /** Its form is opened, and shows what is there now. */
  see(told: Told): void {
    for (const known of told.fields.values()) {
      delete known.replaced;
      delete known.mayStay;
    }
  }

  begin(kind: Wish['kind'], opened: Told, range: Wish['range'], look: Look = {}): Wish {
    this.lastOrder += 1;
    const shown = this.open.filter((wish) => wish.kind === 'change' && wish.opened === opened);
    return { kind, opened, range, look: { ...look }, order: this.lastOrder, shown };
  }

  /** Whoever waits, or hears that it failed, cannot know whether it has arrived. */
  doubt(wish: Wish): void {
    this.write(wish, false);
    if (!this.open.includes(wish)) this.open.push(wish);
  }

  confirm(wish: Wish): void {
    this.write(wish, true);
    // A new event that has failed before has come with this one.
    const hasCome = ({ kind, opened, order }: Wish) =>
      kind === 'make' && wish.kind === 'make' && opened === wish.opened && order < wish.order;
    this.open = this.open.filter((other) => other !== wish && !hasCome(other));
    // What was asked for since may have arrived all the same.
    for (const later of this.open) if (later.order > wish.order) this.write(later, false);
  }

  /** Somebody else has changed it. Where the person wants something else there, the last one to be saved counts. */
  hear(opened: Told, look: Look, range: Range = 'Только это событие'): void {
    const wish = this.begin('change', opened, range, look);
    const heard = this.getMeant(wish);
    const before = heard.map(({ fields }) => new Map(fields));
    this.write(wish, true);
    for (const [index, told] of heard.entries())
      for (const field of Object.keys(look)) {
        const { values = [], replaced = [] } = before[index]?.get(field) ?? {};
        const known = told.fields.get(field);
        const theirs = known?.values.at(-1);
        Object.assign(known ?? {}, { replaced: [...replaced, ...values], theirs });
      }
    for (const wanted of [...this.open, ...this.unsent])
      for (const told of this.getMeant(wanted))
        for (const field of Object.keys(look))
          if (heard.includes(told) && field in wanted.look)
            told.fields.get(field)?.values.push(getValue(wanted, told, field));
  }

  /** It is said that others have changed something since the person did. Of an event, nobody is told what that was. */
  allowOthers(): void {
    for (const { fields } of this.list)
      for (const known of fields.values())
        if (known.theirs !== undefined) {
          known.values.push(known.theirs);
          known.mayStay = true;
        }
  }

  /**
   * It is said that some were not deleted, since others have changed them. The device knows them by their former titles, and a
   * series by its own, whatever its times are called.
   */
  allowKept(text: string): void {
    const named = this.list.filter(({ fields }) => {
      const { values = [], replaced = [] } = fields.get('title') ?? {};
      return [...values, ...replaced].some((title) => text.includes(title));
    });
    for (const told of this.list.filter((each) => named.some((one) => areTogether(one, each)))) {
      if (told.isThere === false) told.isThere = 'unsure';
      for (const wish of this.open) if (wish.kind === 'delete' && wish.opened === told) wish.isGivenUp = true;
    }
  }

  /** Its events have gone with it. */
  forgetCalendar(title: string): void {
    for (const told of this.list) {
      const calendars = told.fields.get('calendar')?.values;
      if (calendars?.includes(title)) told.isThere = calendars.length > 1 && 'unsure';
    }
  }

  /** Nothing speaks of these any more: they have been saved, unless the person did not want them to be. */
  conclude(wishes: readonly Wish[]): void {
    for (const wish of wishes) {
      if (!wish.isGivenUp) this.confirm(wish);
      this.open = this.open.filter((other) => other !== wish);
    }
  }

  /** Which of the wishes the server may have fulfilled. */
  findFulfilled(wishes: readonly Wish[], looks: readonly Look[]): Wish[] {
    const fits = (wish: Wish) => {
      const kept = this.list.map((told) => ({ ...told, fields: new Map(told.fields) }));
      this.write(wish, true);
      const faults = this.compare(looks);
      for (const [index, told] of this.list.entries()) Object.assign(told, kept[index]);
      return faults.length === 0;
    };
    return wishes.filter(fits);
  }

  /** Once the screens agree with the server, the person knows what there is. */
  learn(looks: readonly Look[]): void {
    const { pairs, missing } = this.match(looks);
    const found = new Map(pairs);
    const isSent = ({ kind, opened, look }: Wish) =>
      kind !== 'delete' &&
      Object.entries(look).every(([field, value]) => found.get(opened)?.[field] === value);
    // The phone sends what it has kept of an event in its order.
    this.unsent = this.unsent.filter(
      ({ opened }, index, all) => !all.slice(index).some((wish) => wish.opened === opened && isSent(wish)),
    );
    for (const [told, look] of pairs) {
      // What is still to come of one time of a series may be meant for others, too.
      const later = this.unsent.filter((wish) => this.getMeant(wish).includes(told));
      told.isThere = later.some(({ kind }) => kind === 'delete') ? 'unsure' : true;
      for (const [field, known] of told.fields)
        if (known.values.length > 1 && !later.some((wish) => field in wish.look))
          told.fields.set(field, { ...known, values: [look[field] ?? ''] });
    }
    // The phone may have kept what was to make them, and send that only now. A series comes as a whole.
    const toCome = this.unsent.filter(
      (wish) => wish.kind === 'make' && !this.getMeant(wish).some((told) => found.has(told)),
    );
    const mayCome = new Set(toCome.flatMap((wish) => this.getMeant(wish)));
    for (const told of missing) if (told.isThere === 'unsure' && !mayCome.has(told)) told.isThere = false;
    // One that the person has left on its way may come at any time.
    this.unsent = this.unsent.filter((wish) => !toCome.includes(wish) || wish.isGivenUp);
  }

  /** The same event among those of the server. */
  find(told: Told, looks: readonly Look[]): Look | undefined {
    return this.match(looks).pairs.find(([known]) => known === told)?.[1];
  }

  /** What is there and should not be, and what should be and is not. */
  compare(looks: readonly Look[]): string[] {
    const { missing, odd } = this.match(looks);
    return missing
      .filter(({ isThere }) => isThere === true)
      .map((told) => {
        const title = told.fields.get('title')?.values ?? [];
        const index = odd.findIndex((look) => title.includes(look.title ?? ''));
        const [found] = index < 0 ? [] : odd.splice(index, 1);
        return found ? tellDifference(told, found) : `missing: ${[...told.fields].map(tellField).join(', ')}`;
      })
      .concat(odd.map((look) => `odd: ${describe(look)}`));
  }

  private write(wish: Wish, isDone: boolean): void {
    const { kind, opened, order } = wish;
    const meant = this.getMeant(wish);
    for (const told of meant) {
      // A draft that is saved anew first takes away what has come of it before.
      if (kind === 'make' || (kind === 'delete' && told.isThere))
        told.isThere = isDone ? kind === 'make' : 'unsure';
      for (const field of Object.keys(wish.look)) {
        const value = getValue(wish, told, field);
        const known = getKnown(told, field);
        // What has been saved since stays.
        if (known.order > order) continue;
        const kept = getKept(wish, told, known);
        if (kept.length === known.values.length) continue;
        // Whoever puts a value back as it was has changed nothing.
        const isSame = known.replaced?.includes(value);
        // Whoever answers to hours that are no longer the meeting's is asked anew.
        const isOutdated = field === 'answer' && told.fields.get('when')?.replaced;
        const { theirs, mayStay } = known;
        const isSure = isDone && !isSame && !isOutdated && !mayStay;
        const values = isSure ? [...kept, value] : [...known.values, value];
        told.fields.set(field, isDone ? { values, order, theirs, mayStay } : { ...known, values });
      }
      for (const earlier of wish.shown)
        for (const field of Object.keys(earlier.look)) {
          if (field in wish.look) continue;
          const known = getKnown(told, field);
          told.fields.set(field, { ...known, values: [...known.values, getValue(earlier, told, field)] });
        }
    }
    if (wish.range !== 'Это и последующие события' || kind !== 'change') return;
    // They are a series of their own from now on. While nobody knows, the person lets all of them be.
    const later = isDone ? {} : opened.series;
    const touched = isDone ? meant : this.list.filter(({ series }) => series === later);
    for (const told of touched) Object.assign(told, { series: later, role: isDone ? 'own' : 'reader' });
  }

  private getMeant({ opened, range }: Wish): Told[] {
    if (range === 'Только это событие' || !opened.series) return [opened];
    return this.list.filter(
      (told) =>
        told.series === opened.series && (range !== 'Это и последующие события' || told.day >= opened.day),
    );
  }

  private match(looks: readonly Look[]) {
    const places = new Map<Look, Told>();
    const findPlace = (told: Told, tried: Set<Look>): boolean => {
      const fits = (look: Look) => findDifferences(told, look).length === 0;
      // One that could be in two places leaves the only one of another.
      const canBeHad = (look: Look) => {
        const other = places.get(look);
        return other && !tried.has(look) && fits(look) && findPlace(other, tried.add(look));
      };
      const place = looks.find((look) => !places.has(look) && fits(look)) ?? looks.find(canBeHad);
      if (place) places.set(place, told);
      return place !== undefined;
    };
    const expected = this.list.filter(({ isThere }) => isThere);
    // What must be there comes first, then what could be one event only.
    const missing = sortBy(expected, [({ isThere }) => isThere === 'unsure', countChoices]).filter(
      (told) => !findPlace(told, new Set()),
    );
    const pairs = [...places].map(([look, told]) => [told, look] as const);
    return { pairs, missing, odd: looks.filter((look) => !places.has(look)) };
  }
}

const countChoices = ({ fields }: Told) => sumBy([...fields.values()], ({ values }) => values.length);

/**
 * Of two who have moved an event, one may have meant its day and the other its hour. In the same night, or abroad, that may be
 * another day at home.
 */
function isJoined(when: string, values: string[]): boolean {
  // What has not been made yet has no time.
  const known = values.filter(Boolean);
  const isFrom = (dated: string, timed: string) =>
    [-DAY_MS, 0, DAY_MS].some((stepMs) => moveTo(toDate(Date.parse(getDay(dated)) + stepMs), timed) === when);
  return known.some((dated) => known.some((timed) => timed !== dated && isFrom(dated, timed)));
}

/** Only a reminder comes by itself. */
const isChosen = (field: string) => /^(guest|room|file|note)\b/.test(field);

/** The fields that are not as they were told. */
function findDifferences(told: Told, look: Look): string[] {
  const unknown = Object.keys(look).filter((field) => isChosen(field) && !told.fields.has(field));
  const isAsTold = ([field, { values, theirs }]: [string, Known]) =>
    values.includes(look[field] ?? '') ||
    (field === 'when' && theirs !== undefined && isJoined(look.when ?? '', values));
  return [...unknown, ...[...told.fields].filter((entry) => !isAsTold(entry)).map(([field]) => field)];
}

const tellField = ([field, { values }]: [string, { values: string[] }]) => `${field}=${values.join('|')}`;

const tellDifference = (told: Told, look: Look) =>
  `"${look.title}" of ${look.when}: ${findDifferences(told, look)
    .map(
      (field) =>
        `${field} is "${look[field] ?? ''}", told "${told.fields.get(field)?.values.join('|') ?? ''}"`,
    )
    .join('; ')}`;

const describe = (look: Look) =>
  Object.entries(look)
    .map((pair) => pair.join(' '))
    .join(', ');

export const getDays = (told: Told) => [
  ...new Set((told.fields.get('when')?.values ?? []).map((when) => getDay(when))),
];
