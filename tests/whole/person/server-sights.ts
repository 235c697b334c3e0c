/*
 * Reads the events of three weeks from the server and turns each into flat texts that can be
 * compared field by field. readSights runs the query, takes the room titles from the host's
 * records by uid, and drops whole-day events that end too early. For each one left, getRole
 * settles what the person may do with it, and toLook needs that role to decide whether an answer
 * belongs in the texts.
 */
import type { ServerEvent } from '../../event-pages/server-events';
import type { TestHost } from '../../support/native-host';

/** One time of an event in texts, as people compare them. */
export type Look = Record<string, string>;

type Shared =
  | 'uid'
  | 'recurrenceID'
  | 'title'
  | 'from'
  | 'to'
  | 'fullDay'
  | 'status'
  | 'access'
  | 'description'
  | 'location'
  | 'calendar'
  | 'reminders'
  | 'attaches'
  | 'note';

interface Answered extends Pick<ServerEvent, Shared> {
  isOrganizer: boolean;
  organizer: { email: string };
  source: string;
  attendeesConnection: { edges: { node: { email: string } }[] };
}

export interface Sight {
  look: Look;
  event: Answered;
  /** On which its series has it. */
  day: string;
  role: 'own' | 'guest' | 'reader';
}

const QUERY = `query ($from: Time!, $to: Time!) {
  events(from: $from, to: $to, buildVirtual: true, showDeclined: true) {
    uid recurrenceID title from to fullDay status access isOrganizer organizer { email } source description
    location { description } calendar { uid title type } reminders { type interval }
    attaches { filename } note { uid }
    attendeesConnection(first: 200) { edges { node { email } } }
  }
}`;

const MOSCOW_MS = 3 * 3_600_000;
const MINUTE_MS = 60_000;

/** As the form writes it, in Moscow. The last day of a full-day event is the one before its end. */
function toWhen({ from, to, fullDay }: Pick<Answered, 'from' | 'to' | 'fullDay'>): string {
  const write = (time: number) => new Date(time).toISOString().slice(0, 16).replace('T', ' ');
  // An end of 2027-03-20T00:00Z less a minute falls on the 19th, so a single day reads "2027-03-19
  // – 2027-03-19". No Moscow shift is added here, as it would push the end into the next day.
  if (fullDay) return `${from.slice(0, 10)} – ${write(Date.parse(to) - MINUTE_MS).slice(0, 10)}`;
  // toISOString writes UTC, so the shift is added to the time first: 07:00Z comes out as 10:00.
  return `${write(Date.parse(from) + MOSCOW_MS)} – ${write(Date.parse(to) + MOSCOW_MS)}`;
}

function toLook(event: Answered, role: Sight['role'], ownEmail: string, rooms: readonly string[]): Look {
  const look: Look = {
    title: event.title,
    when: toWhen(event),
    place: event.location?.description ?? '',
    description: event.description,
    calendar: event.calendar.title,
  };
  if (role === 'guest') look.answer = event.status;
  // Two of a kind are one too many.
  const count = (thing: string) => {
    // The first of a kind gives "1" and a second "2", so a duplicate no longer equals a look that
    // has it once.
    look[thing] = String(Number(look[thing] ?? 0) + 1);
  };
  if (event.note) count('note');
  for (const room of rooms) count(`room ${room}`);
  for (const { filename } of event.attaches) count(`file ${filename}`);
  for (const { type, interval } of event.reminders ?? []) count(`reminder ${type} ${interval / 60}`);
  for (const { node } of event.attendeesConnection.edges)
    if (node.email !== ownEmail) count(`guest ${node.email}`);
  return look;
}

/**
 * Source and calendar type come first, so even an organizer with full access is a reader there.
 * After that an organizer needs FULL and anybody else WRITE; whatever falls short is a reader.
 */
function getRole({ access, source, isOrganizer, calendar }: Answered): Sight['role'] {
  if (source === 'INTRANET' || calendar.type !== 'PERSONAL') return 'reader';
  if (!isOrganizer) return access === 'WRITE' ? 'guest' : 'reader';
  return access === 'FULL' ? 'own' : 'reader';
}

/** The server's events of three weeks. */
export async function readSights(host: TestHost): Promise<Sight[]> {
  const interval = { from: '2027-03-17T00:00:00+03:00', to: '2027-04-07T00:00:00+03:00' };
  const { events } = await host.runElsewhere<{ events: Answered[] }>(QUERY, interval);
  const records = (await host.readRecords(host.email))[host.email]?.events ?? [];
  const getRooms = (event: Answered) =>
    records.find(({ uid }) => uid === event.uid)?.confrooms.map(({ title }) => title) ?? [];
  // A whole day ends at midnight in London, and the one before is no part of the three weeks.
  const isIn = ({ fullDay, to }: Answered) => !fullDay || Date.parse(to) > Date.parse('2027-03-17');
  return events.filter(isIn).map((event) => {
    const role = getRole(event);
    // A moved time keeps the day its series gave it: with a recurrenceID on March 22 and a start
    // on March 24, day is 2027-03-22 while look.when begins with the 24th.
    const day = toWhen({ ...event, from: event.recurrenceID ?? event.from }).slice(0, 10);
    return { look: toLook(event, role, host.email, getRooms(event)), event, day, role };
  });
}
