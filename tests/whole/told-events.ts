import type { ServerEvent } from '../event-pages/server-events';
import type { TestHost } from '../support/native-host';

/** One time of an event in texts, as people compare them. */
export type Look = Record<string, string>;

type Shared =
  | 'uid'
  | 'recurrenceID'
  | 'title'
  | 'from'
  | 'to'
  | 'fullDay'
  | 'access'
  | 'description'
  | 'location'
  | 'calendar'
  | 'reminders';

interface Answered extends Pick<ServerEvent, Shared> {
  isOrganizer: boolean;
  source: string;
  attendeesConnection: { edges: { node: { email: string } }[] };
}

const QUERY = `query ($from: Time!, $to: Time!) {
  events(from: $from, to: $to, buildVirtual: true, showDeclined: true) {
    uid recurrenceID title from to fullDay access isOrganizer source description
    location { description } calendar { uid title type } reminders { type interval }
    attendeesConnection(first: 100) { edges { node { email } } }
  }
}`;

const MOSCOW_MS = 3 * 3_600_000;
const MINUTE_MS = 60_000;

/** As the form writes it, in Moscow. The last day of a full-day event is the one before its end. */
function toWhen({ from, to, fullDay }: Answered): string {
  const write = (time: number) => new Date(time).toISOString().slice(0, 16).replace('T', ' ');
  if (fullDay) return `${from.slice(0, 10)} – ${write(Date.parse(to) - MINUTE_MS).slice(0, 10)}`;
  return `${write(Date.parse(from) + MOSCOW_MS)} – ${write(Date.parse(to) + MOSCOW_MS)}`;
}

function toLook(event: Answered): Look {
  const look: Look = {
    title: event.title,
    when: toWhen(event),
    place: event.location?.description ?? '',
    description: event.description,
    calendar: event.calendar.title,
  };
  // Two of a kind are one too many.
  const count = (thing: string) => {
    look[thing] = String(Number(look[thing] ?? 0) + 1);
  };
  for (const { type, interval } of event.reminders ?? []) count(`reminder ${type} ${interval / 60}`);
  for (const { node } of event.attendeesConnection.edges) count(`guest ${node.email}`);
  return look;
}

/** The server's events of three weeks. */
export async function readSights(host: TestHost): Promise<{ look: Look; event: Answered }[]> {
  const interval = { from: '2027-03-17T00:00:00+03:00', to: '2027-04-07T00:00:00+03:00' };
  const { events } = await host.runElsewhere<{ events: Answered[] }>(QUERY, interval);
  return events.map((event) => ({ look: toLook(event), event }));
}

/** One time of an event, with every value that would be right: more than one where nobody could tell. */
export interface Told {
  fields: Map<string, { values: string[]; order: number }>;
  /** "unsure": what was to make it or to take it away has failed, and may have arrived. */
  isThere: boolean | 'unsure';
  /** The day on which its series has it. */
  day: string;
  series: object | undefined;
  /** Others than the person made it, and nobody may change it here. */
  isForeign?: boolean;
}

export type Range = 'Только это событие' | 'Это и последующие события' | 'Все события';

/** Something that a person asked the calendar to do. */
export interface Deed {
  opened: Told;
  range: Range;
  kind: 'make' | 'change' | 'delete';
  look: Look;
  order: number;
}

const getDay = (when: string) => when.slice(0, 10);

/** The same time of day on another day. */
const moveTo = (day: string, when: string) => when.replace(/\d{4}-\d\d-\d\d/g, day);

/** The plain list of what a person has been told that their calendar holds. */
export class ToldEvents {
  readonly list: Told[] = [];
  private lastOrder = 0;

  constructor(sights: readonly { look: Look; event: Answered }[]) {
    const series = new Map(sights.map(({ event }) => [event.uid, {}]));
    for (const { look, event } of sights) {
      const isForeign =
        event.access !== 'FULL' ||
        event.source === 'INTRANET' ||
        !event.isOrganizer ||
        event.calendar.type !== 'PERSONAL' ||
        event.fullDay;
      this.list.push({
        fields: new Map(Object.entries(look).map(([field, value]) => [field, { values: [value], order: 0 }])),
        isThere: true,
        day: getDay(toWhen({ ...event, from: event.recurrenceID ?? event.from })),
        series: event.recurrenceID ? series.get(event.uid) : undefined,
        isForeign,
      });
    }
  }

  /** The times of an event that is about to be made. They are there once that has been told. */
  add(days: readonly string[]): Told {
    const series = days.length > 1 ? {} : undefined;
    const times = days.map((day) => ({ fields: new Map(), isThere: false, day, series }));
    this.list.push(...times);
    const [first] = times;
    if (!first) throw new Error('An event needs a day');
    return first;
  }

  begin(kind: Deed['kind'], opened: Told, range: Range, look: Look = {}): Deed {
    this.lastOrder += 1;
    return { kind, opened, range, look, order: this.lastOrder };
  }

  /** Whoever hears that it failed cannot know whether it has arrived all the same. */
  end(deed: Deed, isDone: boolean): void {
    const { kind, opened, order } = deed;
    const meant = this.getMeant(deed);
    for (const told of meant) {
      if (kind !== 'change' && told.isThere !== (kind === 'make'))
        told.isThere = isDone ? kind === 'make' : 'unsure';
      for (const [field, typed] of Object.entries(deed.look)) {
        const value = field === 'when' && told !== opened ? moveTo(told.day, typed) : typed;
        const known = told.fields.get(field) ?? { values: [''], order: 0 };
        // What has been saved since stays.
        if (known.order > order) continue;
        const values = isDone ? [value] : [...known.values, value];
        told.fields.set(field, { values, order: isDone ? order : known.order });
      }
      // Each calendar has reminders of its own.
      if (deed.look.calendar)
        for (const field of told.fields.keys())
          if (field.startsWith('reminder') && !(field in deed.look)) told.fields.delete(field);
    }
    if (deed.range !== 'Это и последующие события' || kind !== 'change') return;
    // They are a series of their own from now on. While nobody knows, the person lets all of them be.
    const later = isDone ? {} : opened.series;
    const touched = isDone ? meant : this.list.filter(({ series }) => series === later);
    for (const told of touched) Object.assign(told, { series: later, isForeign: !isDone });
  }

  private getMeant({ opened, range }: Deed): Told[] {
    if (range === 'Только это событие' || !opened.series) return [opened];
    return this.list.filter(
      (told) => told.series === opened.series && (range === 'Все события' || told.day >= opened.day),
    );
  }

  /** What is there and should not be, and what should be and is not. */
  compare(looks: readonly Look[]): string[] {
    const odd = [...looks];
    const missing: string[] = [];
    const expected = this.list.filter(({ isThere }) => isThere);
    for (const told of expected.sort(
      (a, b) => Number(a.isThere === 'unsure') - Number(b.isThere === 'unsure'),
    )) {
      const index = odd.findIndex((look) =>
        [...told.fields].every(([field, { values }]) => values.includes(look[field] ?? '')),
      );
      if (index >= 0) odd.splice(index, 1);
      else if (told.isThere === true)
        missing.push(
          `missing: ${[...told.fields].map(([field, { values }]) => `${field}=${values.join('|')}`).join(', ')}`,
        );
    }
    return [
      ...missing,
      ...odd.map(
        (look) =>
          `odd: ${Object.entries(look)
            .map((pair) => pair.join('='))
            .join(', ')}`,
      ),
    ];
  }
}
