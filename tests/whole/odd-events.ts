/*
 * Builds odd event fields and slips them into the GraphQL answers on their way to the page. Small
 * builders wrap texts and rules in the shapes of the answers, and `oddEvents` gathers the results
 * by name. The position of a name there gives its uid, which `getOddEventRoute` puts into the
 * address and `addOddEvents` recognises in the page's request. `addOddEvents` changes parsed JSON,
 * `giveOddNames` the raw text; either has to be installed before the page asks.
 */
import type { Page, Route } from '@playwright/test';
import { hasKey, isArray, isObject, isString } from '@/foundation/guards';

type Fields = Record<string, unknown>;

/** Many times what a view draws in all. */
const LONG = 60_000;
/**
 * Leaves a trace on `window` that a test can look for afterwards, whichever way the script came to
 * run.
 */
const RUN = 'window.wasAttacked=true';
/**
 * Closes an attribute and its tag first, so it would take effect inside an attribute as well as
 * between elements. The image shows up as a foreign request, the scripts as the flag; the
 * backslash keeps the last placeholder literal.
 */
const MARKUP = `"><img src="//foreign.example/a" onerror="${RUN}"><script>${RUN}</script>{{x}}\${x}%00`;
/**
 * `repeat` drops the fraction: a word of 7 characters is repeated 8,571 times, which makes 59,997.
 */
const longText = (word: string) => word.repeat(LONG / word.length);

const toPlace = (description: string) => ({ __typename: 'Location', description, geo: null, confrooms: [] });
/**
 * The index keeps cursor and email distinct even where names are alike.
 */
const toGuest = (name: string, index: number) => ({
  __typename: 'EventAttendeeEdge',
  cursor: String(index),
  node: {
    __typename: 'EventAttendee',
    status: 'ACCEPTED',
    role: 'REQUIRED',
    isOrganizer: false,
    user: { __typename: 'User', email: `guest-${index}@foreign.example`, name },
  },
});
/**
 * The count may exceed the names given: 300 names with a count of 100,000 announce a next page,
 * while names alone never do.
 */
const toGuests = (names: string[], attendeesCount = names.length) => ({
  attendeesCount,
  attendeesConnection: {
    __typename: 'EventAttendeesConnection',
    edges: names.map(toGuest),
    pageInfo: { __typename: 'PageInfo', hasNextPage: attendeesCount > names.length },
  },
});
/**
 * The given fields come last and so replace the defaults.
 */
const toRule = (rule: Fields) => ({
  recurrence: {
    __typename: 'Recurrence',
    freq: 'DAILY',
    interval: 1,
    weekdays: null,
    monthdays: null,
    months: null,
    count: null,
    until: null,
    exdates: [],
    ...rule,
  },
});
/**
 * The address is markup whatever the file is called.
 */
const toFile = (filename: string) => ({
  attaches: [{ __typename: 'Attach', filename, size: 5, url: MARKUP, previews: null, extension: 'txt' }],
});
const html = (description: string) => ({ descType: 'HTML', description });

/** What somebody else's program may send as an event. Every place that draws events is to stay calm at each. */
export const oddEvents: Readonly<Record<string, Fields>> = {
  'markup in every text': {
    title: MARKUP,
    location: toPlace(MARKUP),
    call: `javascript:${RUN}`,
    color: `red;background:url(//foreign.example/b)`,
    ...html(MARKUP),
    ...toGuests([MARKUP]),
    ...toFile(MARKUP),
  },
  'styles that load': html(
    ['color', 'background', 'background-color', 'font-size', 'text-align']
      .map((name) => `<span style="${name}: var(--x,url(//foreign.example/${name}))">стиль</span>`)
      .join(' '),
  ),
  'countless links': html('<a href="https://foreign.example/">ссылка</a> '.repeat(1500)),
  'a deep table': html(`верх${'<table><tr><td>'.repeat(2000)}дно`),
  'the markup of a mail program': html(
    '<p class="Plain"><span style="font-family:&quot;Calibri&quot;,sans-serif">строка<o:p></o:p></span></p>'.repeat(
      3000,
    ),
  ),
  'marks that multiply': html(
    `<p>${Array.from({ length: 600 }, (_, index) => `<b a${index}>`).join('')}${'<p>абзац'.repeat(1000)}`,
  ),
  'a long title': { title: longText('слово ') },
  'a long word': { title: longText('м'), location: toPlace(longText('м')) },
  'a long place': { location: toPlace(longText('место ')) },
  'a long description': { descType: 'TEXT', description: longText('строка\n') },
  'a long call link': { call: `https://foreign.example/${longText('a')}` },
  'a long file name': toFile(`${longText('имя_')}.txt`),
  'long names': toGuests([longText('Имя ')]),
  'countless guests': toGuests(
    Array.from({ length: 300 }, (_, index) => `Гость ${index}`),
    100_000,
  ),
  'a rule by seconds': toRule({ freq: 'SECONDLY' }),
  'a rule of countless days': toRule({
    freq: 'WEEKLY',
    weekdays: Array(1000).fill({ __typename: 'Weekday', day: 'MO', offset: 1 }),
  }),
  'dates that are none': { from: 'вчера', to: 'завтра' },
  'a date after all calendars': { from: '+275760-09-13T00:00:00Z', to: '+275760-09-13T00:00:00Z' },
  'an end before its start': { from: '2027-03-17T13:00:00+03:00', to: '1027-03-17T10:00:00+03:00' },
  'two thousand years': { from: '0027-03-17T13:00:00Z', to: '2127-03-17T10:00:00Z' },
};

/**
 * The first entry is `ODD-0`, the second `ODD-1`. Uids shift when entries move, which does no harm
 * as long as both directions go through this function.
 */
const toUid = (name: string) => `ODD-${Object.keys(oddEvents).indexOf(name)}`;
/**
 * Gives `undefined` for every other uid, such as `COPY-3`; that is how odd events are told from
 * the rest.
 */
const getOddFields = (uid: unknown) => Object.entries(oddEvents).find(([name]) => toUid(name) === uid)?.[1];

/** Only what was asked for, as the server would answer. */
function overwrite(event: Fields, uid: string): Fields {
  // A query that did not select `location` gets none. A copy has no odd fields, so only its uid
  // changes.
  const odd = Object.entries({ ...getOddFields(uid), uid }).filter(([name]) => name in event);
  return { ...event, ...Object.fromEntries(odd) };
}

/** Puts all of them beside a sound event, wherever that is listed; each can also be opened by its own uid. */
export async function addOddEvents(page: Page, soundUid: string): Promise<void> {
  await page.route('**/calendar/graphql', async (route: Route) => {
    const body = route.request().postDataJSON();
    const asked: unknown = body.variables?.eventUID;
    const isOdd = getOddFields(asked) !== undefined;
    // The server does not know the odd uids, so it is asked for the sound event, and its answer is
    // dressed up below.
    const postData = isOdd ? { ...body, variables: { ...body.variables, eventUID: soundUid } } : body;
    const response = await route.fetch({ postData }).catch(() => undefined);
    // The page has gone.
    if (!response) return;
    const json: unknown = await response.json().catch(() => undefined);
    // A reference into `json`, so assignments to it reach the page. The empty object makes the
    // checks below fail, and the answer passes through as it came.
    const data = hasKey(json, 'data') && isObject(json.data) ? json.data : {};
    if (isOdd && isString(asked) && isObject(data.event)) data.event = overwrite(data.event, asked);
    const sound =
      isArray(data.events) && data.events.find((event) => hasKey(event, 'uid') && event.uid === soundUid);
    // Lists without the sound event stay as they are, since there is nothing to build on.
    if (isArray(data.events) && isObject(sound)) {
      // They differ only in their uid and so all fall on the same time, which crowds a single spot
      // of the view.
      const copies = Array.from({ length: 1000 }, (_, index) => overwrite(sound, `COPY-${index}`));
      const odd = Object.keys(oddEvents).map((name) => overwrite(sound, toUid(name)));
      data.events = [...data.events, ...odd, ...copies];
    }
    await route.fulfill({ response, json }).catch(() => undefined);
  });
}

/**
 * U+202E reverses the direction of the text after it, and 5,000 letters without a space give no
 * place to break the line.
 */
const ODD_NAME = `${MARKUP}\u202E${'м'.repeat(5000)}`;

/** Gives everything such a name: calendars, people, events, files, and the zone of the account. */
export async function giveOddNames(page: Page): Promise<void> {
  await page.route('**/calendar/graphql', async (route) => {
    // A failed request becomes its error as text, so the handler still gets to its answer.
    const answer = await route
      .fetch()
      .then((response) => response.text())
      .catch(String);
    // The quote before the key keeps `__typename` out, which the page may need intact. Values that
    // are `null` stay too, and `JSON.stringify` escapes the quotes in the new name.
    const body = answer.replace(
      /"(title|name|filename)":"[^"]*"/g,
      (_pair, key) => `"${key}":${JSON.stringify(ODD_NAME)}`,
    );
    // The page may have gone.
    await route.fulfill({ contentType: 'application/json', body }).catch(() => undefined);
  });
}

/**
 * An unknown name would give `ODD--1`, which matches no entry, so names have to be keys of
 * `oddEvents`.
 */
export function getOddEventRoute(name: string, calendar: string): string {
  return `/#/edit?${new URLSearchParams({ uid: toUid(name), calendar })}`;
}
