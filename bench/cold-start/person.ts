import { endOfWeek, startOfWeek } from 'date-fns';
import { MS_IN_HOUR } from '@/foundation/dates';
import { askServer, fetchEvents } from './fetch-events';

export interface Person {
  session: string;
  token: string;
  /** Of the events of this week. */
  titles: string[];
}

export async function control(url: string, session: string, path: string, body: object) {
  const request = { method: 'POST', headers: { 'x-host-session': session }, body: JSON.stringify(body) };
  return (await fetch(`${url}/host/control/${path}`, request)).json();
}

/** Has the sample data, ready on the server, and nothing stored by the native app. */
export async function createPerson(url: string, session: string): Promise<Person> {
  const { token } = await control(url, session, 'token', {});
  const now = new Date();
  // The agenda folds away what is past, which on a Sunday night may be everything.
  const event = { uid: 'NOW', title: 'Встреча', description: '', from: now, to: new Date(+now + MS_IN_HOUR) };
  const query = 'mutation Add($event: EventInput!) { createEvent(event: $event) { uid } }';
  await askServer(url, token, { query, variables: { event } });
  const week = { weekStartsOn: 1 } as const;
  const events = await fetchEvents(url, token, startOfWeek(now, week), endOfWeek(now, week));
  return { session, token, titles: events.map(({ title }) => title) };
}
