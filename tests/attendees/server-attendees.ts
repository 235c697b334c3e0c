/*
 * Lets the attendee tests prepare and read meetings on the server directly, past the page under
 * test. The functions all go through runElsewhere, and an email decides in whose name a request is
 * made. Created meetings lie inside the fixed week that findMeeting searches, so they can be found
 * again by title.
 */
import { randomUUID } from 'node:crypto';
import type { TestHost } from '../support/native-host';

export const ATTENDEE_FEATURES = {
  'show-time-select': true,
  'attendees-pagination': true,
  'copy-all-attendees': true,
  'show-export-attendees-to-csv-button': true,
  'show-attendees-rights-settings': true,
  'change-event-owner-from-attendees-rights-menu-enabled': true,
};

export const OLEG = 'oleg.belov@korvalo.example';
export const OLGA = 'olga.krylova@korvalo.example';
export const DARYA = 'darya.zimina@korvalo.example';
/** He has no free time today. */
export const DENIS = 'denis.sokolov@korvalo.example';

interface Meeting {
  uid: string;
  title: string;
  status: string;
  calendar: { uid: string };
  organizer: { email: string };
  attendeesConnection: { edges: { node: { user: { email: string } } }[] };
}

/**
 * At most 1000 people are asked for, so a longer list comes back cut.
 */
const QUERY = `query ($from: Time!, $to: Time!) {
  events(from: $from, to: $to, buildVirtual: true) {
    uid title status calendar { uid } organizer { email }
    attendeesConnection(first: 1000) { edges { node { user { email } } } }
  }
}`;

/** A meeting of the tests' week, as the calendar of that person has it. */
export async function findMeeting(host: TestHost, title: string, email = host.email) {
  const week = { from: '2027-03-17T00:00:00+03:00', to: '2027-03-24T00:00:00+03:00' };
  const { events } = await host.runElsewhere<{ events: Meeting[] }>(QUERY, week, email);
  // Titles are the key here: of several meetings with the same one, the first is taken, and an
  // unknown title gives undefined.
  const meeting = events.find((event) => event.title === title);
  if (!meeting) return undefined;
  const people = meeting.attendeesConnection.edges.map(({ node }) => node.user.email);
  // The organizer is among the attendees and is filtered out, so "guests" has the others in the
  // server's order.
  return { ...meeting, guests: people.filter((person) => person !== meeting.organizer.email) };
}

export async function answerAs(host: TestHost, email: string, title: string, status: string): Promise<void> {
  // Looked up in the name of the person who answers, because the answer needs the uid of that
  // person's calendar and not of the organizer's.
  const meeting = await findMeeting(host, title, email);
  const input = { uid: meeting?.uid, calendar: meeting?.calendar.uid, status };
  const reaction = 'mutation ($input: ReactEventWithStatusInput!) { reactEvent(input: $input) { uid } }';
  await host.runElsewhere(reaction, { input }, email);
}

export async function createMeeting(host: TestHost, title: string, guests: readonly string[]): Promise<void> {
  const input = {
    uid: randomUUID(),
    title,
    description: '',
    from: '2027-03-18T20:00:00+03:00',
    to: '2027-03-18T21:00:00+03:00',
    attendees: guests.map((email) => ({ email, role: 'REQUIRED' })),
  };
  await host.runElsewhere('mutation ($input: EventInput!) { createEvent(event: $input) { uid } }', { input });
}
