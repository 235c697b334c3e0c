/*
 * Lets a test look at and alter the calendar on the server without going through the page under
 * test. Reads go through `readEvents`; `findEvent` picks one event from its list, and opening an
 * event or setting its reminders starts from that pick. Writes are GraphQL mutations sent by
 * `host.runElsewhere`. Nothing is cached here, so an event object in hand shows the server as it
 * was at the time of the query and has to be read again after a change.
 */
import type { Page } from '@playwright/test';
import type { TestHost } from '../support/native-host';

export interface ServerEvent {
  uid: string;
  recurrenceID: string | null;
  title: string;
  from: string;
  to: string;
  fullDay: boolean;
  status: string;
  access: string;
  description: string;
  location: { description: string | null } | null;
  reminders: { type: string; interval: number }[] | null;
  calendar: { uid: string; type: string; title: string };
  attendeesCount: number;
  attaches: { filename: string }[];
  note: { uid: string } | null;
}

const QUERY = `query ($from: Time!, $to: Time!) {
  events(from: $from, to: $to, buildVirtual: true, showDeclined: true, descType: "HTML") {
    uid recurrenceID title from to fullDay status access source description descType call color attendeesCount
    attendeesCanInvite location { description geo { latitude longitude } } reminders { type interval }
    attaches { filename } note { uid } calendar { uid type title }
    recurrence { freq interval count until weekdays { day } }
  }
}`;

/** What the server holds from the day before the tests' "today" for three weeks, in order of time. */
export async function readEvents(host: TestHost, title?: string | RegExp): Promise<ServerEvent[]> {
  // Both ends carry an offset, so they mean the same instants in whatever zone the tests run. An
  // event outside these 21 days is not asked for, and `findEvent` then reports it as absent.
  const interval = { from: '2027-03-16T00:00:00+03:00', to: '2027-04-06T00:00:00+03:00' };
  const { events } = await host.runElsewhere<{ events: ServerEvent[] }>(QUERY, interval);
  // A string has to equal the whole title, while a RegExp may match a part of it. Pass the RegExp
  // without the `g` flag: with it `test` remembers its last position, and the next title would be
  // searched from there.
  const matches = (event: ServerEvent) =>
    title instanceof RegExp ? title.test(event.title) : event.title === title;
  // `filter` makes a new array, so sorting leaves the response as it came. Starts are compared as
  // instants, because times written with different offsets do not sort correctly as text; equal
  // starts go by title.
  return events
    .filter((event) => title === undefined || matches(event))
    .sort((a, b) => Date.parse(a.from) - Date.parse(b.from) || a.title.localeCompare(b.title));
}

/**
 * Counts from 0 among the events of exactly this title in order of time, so index 2 is the third
 * occurrence of a series. Throws when there are too few, which spares callers a check for
 * undefined.
 */
export async function findEvent(host: TestHost, title: string, index = 0): Promise<ServerEvent> {
  const event = (await readEvents(host, title))[index];
  if (!event) throw new Error(`The server has no event "${title}"`);
  return event;
}

export function getEditRoute({ uid, calendar, recurrenceID }: ServerEvent): string {
  // Without the fallback `URLSearchParams` would write a null as the text "null".
  return `/edit?${new URLSearchParams({ uid, calendar: calendar.uid, recurrenceId: recurrenceID ?? '' })}`;
}

/** Opens the edit page on an event of that title, or on one occurrence of a series. */
export async function openEvent(page: Page, host: TestHost, title: string, index = 0): Promise<ServerEvent> {
  const event = await findEvent(host, title, index);
  // The route stands behind the hash, so on a page already at `/` only the fragment changes and
  // the document is not loaded again.
  await page.goto(`/#${getEditRoute(event)}`);
  return event;
}

/** To another time zone, in another web view. Resolves when the page has heard of it. */
export async function moveAccount(page: Page, host: TestHost, timezone: string): Promise<void> {
  const move = 'mutation ($timezone: Timezone) { updateUser(update: { timezone: $timezone }) { name } }';
  await host.runElsewhere(move, { timezone });
  // The wait starts before the event below is dispatched, or a quick answer could be missed. It
  // must not be awaited yet, since nothing has made the page ask.
  const answer = page.waitForResponse((response) =>
    Boolean(response.request().postData()?.includes('UserQuery')),
  );
  // A browser sends `storage` events only to documents other than the one that wrote, so the page
  // gets one made by hand.
  await page.evaluate(() => window.dispatchEvent(new StorageEvent('storage', { key: 'timezone-changed' })));
  await answer;
}

/** A new event from another device of the user. */
export async function createElsewhere(
  host: TestHost,
  title: string,
  from: string,
  to: string,
  fields: Record<string, unknown> = {},
): Promise<void> {
  // The uid comes from the title, "Чай" giving `NEW-%D0%A7%D0%B0%D0%B9`. Two events of one title
  // therefore need a `uid` in `fields`, which is spread last and overrides the rest.
  const event = { uid: `NEW-${encodeURIComponent(title)}`, title, description: '', from, to, ...fields };
  await host.runElsewhere('mutation ($event: EventInput!) { createEvent(event: $event) { uid } }', { event });
}

/** Those of a whole event. */
export async function setRemindersElsewhere(
  host: TestHost,
  title: string,
  reminders: ServerEvent['reminders'],
): Promise<void> {
  // Takes the earliest event of that title and sends no recurrenceID.
  const { uid, calendar } = await findEvent(host, title);
  const change = 'mutation ($input: UpdateRemindersInput!) { updateReminders(input: $input) { type } }';
  await host.runElsewhere(change, { input: { event: uid, calendar: calendar.uid, reminders } });
}

/** From another device of the user. Without a `recurrenceID` a whole series. */
export async function changeElsewhere(
  host: TestHost,
  { uid, calendar, recurrenceID }: Pick<ServerEvent, 'uid' | 'calendar'> & Partial<ServerEvent>,
  event: Record<string, unknown>,
): Promise<void> {
  const change =
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }';
  // An object from `findEvent` brings its own recurrenceID along, so to change the whole series
  // pass just `uid` and `calendar`.
  await host.runElsewhere(change, { uri: { uid, calendar: calendar.uid, recurrenceID }, event });
}

/**
 * Unlike `changeElsewhere` this leaves the recurrenceID out, so passing one occurrence does not
 * single it out.
 */
export async function deleteElsewhere(host: TestHost, { uid, calendar }: ServerEvent): Promise<void> {
  const deletion = 'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }';
  await host.runElsewhere(deletion, { event: { uid, calendar: calendar.uid } });
}

/**
 * Counts what is recorded at this moment and waits for nothing; a request still on its way is
 * missed unless the caller polls.
 */
export async function countRequests(host: TestHost, operation: string): Promise<number> {
  return (await host.read('request')).filter(({ name }) => name === operation).length;
}
