/*
 * Opens the page at an address, runs the start normalisation and compares the resulting location,
 * or the address handed to the host's popup. The helpers set the address first and then load the
 * module under chosen flags, so whatever reads the location during the import sees it too. The
 * mocks and the browser's history are shared between cases and are put back after each one. The
 * clock stands still, because new events and unreadable timestamps take their dates from it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { loadWithFlags, type PageSetup } from '@/config/testing/load-with-flags';

const logger = { info: vi.fn(), error: vi.fn() };
const openPopup = vi.fn();

// Vitest lifts these mocks above the constants. That works because logger and openPopup are read
// inside get, not while the factory runs.
vi.mock('@/telemetry/logger', () => ({ AppLogger: { get: () => logger } }));
vi.mock('@/storage/bridge', () => ({ MailCoreBridge: { get: () => ({ openPopup }) } }));

/**
 * Months count from 0, so this is 5 March, 14:20 local time. A new event without times is expected
 * at the next full hour, 15:00 to 16:00.
 */
const now = new Date(2024, 2, 5, 14, 20);
const rootUrl = 'https://calendar.example/';
const encode = encodeURIComponent;

beforeEach(() => {
  // Timers stay real, so that whatever waits on one during the dynamic import still goes on.
  vi.useFakeTimers({ now, toFake: ['Date'] });
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.clearAllMocks();
  window.history.replaceState(null, '', '/');
});

async function load(setup?: PageSetup) {
  const flags = {
    'all-hosts': { 'root-url': rootUrl },
    'vacation-calc': true,
    'enabled-view-modes': 'agenda,year',
  };
  return loadWithFlags(flags, () => import('.'), setup);
}

/** Opens the page at that address; gives the router's path and query afterwards. */
async function start(address: string, setup?: PageSetup): Promise<string> {
  window.history.replaceState(null, '', address);
  const { normalizeStartLocation } = await load(setup);
  normalizeStartLocation();
  return window.location.hash;
}

const created = (from: Date, to: Date, more = '') =>
  `from=${encode(from.toISOString())}&to=${encode(to.toISOString())}${more}`;
const at = (hour: number, day = 5) => new Date(2024, 2, day, hour);

// Two traces: a path encoded twice still begins with %2F once the parameters are read, so
// readAsRouterPath decodes it again. For 100% that second decoding throws, convertHashToRouterPath
// logs the error and gives null, and the last step of normalizeHashLocation merely puts a slash
// before the fragment: #/path=100%25.
it.each([
  ['nothing', '/', '#/'],
  ['a view at a time', '/?view=agenda&timestamp=1709600000000', '#/agenda/2024-03-05'],
  ['a time that is no number', '/?view=agenda&timestamp=soon', '#/agenda/2024-03-05'],
  ['a day at a time that is no number', '/?view=day&timestamp=soon', '#/day/2024/3/5'],
  ['a router path', '#/day/2024/3/5?theme=dark', '#/day/2024/3/5?theme=dark'],
  ['a router path with a parameter called url', '#/edit?uid=A&url=x', '#/edit?uid=A&url=x'],
  ['a router path without its slash', '#day/2024/3/5', '#/day/2024/3/5'],
  ['a view of the web calendar', `#path=${encode('/week')}`, '#/agenda/2024-03-05'],
  ['a path', `#path=${encode('/day/2024/3/5')}`, '#/day/2024/3/5'],
  ['a path encoded twice', `#path=${encode(encode('/inbox?source=touch'))}`, '#/inbox?source=touch'],
  ['a path without its slash', '#path=inbox', '#/inbox'],
  ['a path with two slashes', `#path=${encode('//inbox')}`, '#/inbox'],
  ['a path that cannot be decoded', `#path=${encode('100%')}`, '#/path=100%25'],
  [
    'an absolute address',
    `#url=${encode('https://stranger.example/day/2024/3/5?theme=dark')}`,
    '#/day/2024/3/5?theme=dark',
  ],
  ['an address that is none', '#url=nonsense', '#/url=nonsense'],
  ['an event', '/?uid=A&calendar=B', '#/edit?uid=A&calendar=B&skip_tutorial=false'],
  [
    'an event and no tutorial',
    '/?uid=A&calendar=B&skip_tutorial=1',
    '#/edit?uid=A&calendar=B&skip_tutorial=true',
  ],
  ['a calendar', '/?action=openCalendar&calendar=a%2Fb&source=touch', '#/calendar/edit/a%2Fb?source=touch'],
  ['no calendar to open', '/?action=openCalendar', '#/?action=openCalendar'],
  ['the import form', '/?action=openImportCalendarLinkForm&theme=dark', '#/calendar/importLink?theme=dark'],
  [
    'a vacation',
    '/?action=openVacationCalculation&salary=60000&from=2024-07-06',
    '#/calcVacation?action=openVacationCalculation&salary=60000&from=2024-07-06',
  ],
  ['a new event', '/create?title=A', `#/create?${created(at(15), at(16))}&title=A`],
  [
    'a new event by its action',
    '/?action=createEvent&title=A',
    `#/create?${created(at(15), at(16))}&title=A&forDraft=forDraft`,
  ],
  [
    'a new event with every odd character',
    `/create?title=${encode('A&B + 100% #1?')}&emails=${encode('a+b@c.example')}`,
    `#/create?${created(at(15), at(16))}&title=${encode('A&B + 100% #1?')}&emails=${encode('a+b@c.example')}&attendeesCount=1`,
  ],
  [
    'a new event on a given day',
    `#path=${encode('/day/2024/3/9?action=createEvent')}`,
    `#/create?${created(at(15, 9), at(16, 9))}&forDraft=forDraft`,
  ],
])('opens with %s', async (_name, address, expected) => {
  expect(await start(address)).toBe(expected);
  expect(openPopup).not.toHaveBeenCalled();
});

it('follows the native app out of the form that the page was opened with', async () => {
  await start('/create?title=A');
  const { convertHashToRouterPath } = await import('.');
  // Without a slash after the #, the fragment is read as parameters. Its path is the edit page
  // already, so it comes back unchanged, without the skip_tutorial that an event opened from the
  // root receives.
  window.location.hash = `path=${encode('/edit?uid=A&calendar=B')}`;
  expect(convertHashToRouterPath()).toEqual({ path: '/edit?uid=A&calendar=B' });
});

it.each([
  ['a page of the web calendar', '/?action=calendar-edit&uid=A', `${rootUrl}?action=calendar-edit&uid=A`],
  ['such a page by its path', `#path=${encode('/x/access/event?id=1')}`, `${rootUrl}x/access/event?id=1`],
  [
    'the form in a popup',
    `#path=${encode('/create?title=A&action=open_in_popup')}`,
    `http://localhost:3000/create?${created(at(15), at(16))}&title=A`,
  ],
])('hands %s to the host and stays at the root', async (_name, address, expected) => {
  // Whatever the web view showed before the calendar.
  window.history.pushState(null, '', '/');
  // An entry lies beneath now, so a step back would be possible; the page has to rewrite its own
  // entry instead.
  const back = vi.spyOn(window.history, 'back');
  expect(await start(address)).toBe('#/');
  expect(back).not.toHaveBeenCalled();
  expect(openPopup).toHaveBeenCalledExactlyOnceWith(expected);
});

// Joined to the root as they are, the first two would alter the host: what stands before the @ is
// read as a user name, and a leading dot lengthens the domain.
it.each([
  '@evil.example/access/event',
  '.evil.example/access/event',
  '//evil.example/access/event',
  '/\\evil.example/access/event',
])('the path %s leads to no other host', async (path) => {
  const { resolveStartRoute } = await load();
  expect(resolveStartRoute({}, path, '')).toBeNull();
  await start(`#path=${encode(path)}`);
  for (const [url] of openPopup.mock.calls) expect(new URL(url).origin).toBe('https://calendar.example');
});

it('takes the theme of the host before that of the address', async () => {
  const setup = { appConfig: { theme: 'dark' } };
  expect(await start('/?view=day&timestamp=1709600000000&theme=light', setup)).toMatch(/theme=dark$/);
});

it.each([
  ['/#/day/2024/3/5?theme=dark', '/day/2024/3/5?theme=dark'],
  ['/#//evil.example/day', '/#//evil.example/day'],
  ['/?view=day&timestamp=soon', '/day/2024/3/5'],
])('without the hash router %s becomes %s', async (address, expected) => {
  // A fragment moves into the path if it begins with a single slash and the address is the bare
  // root. The second case has two slashes and stays as it was.
  window.history.replaceState(null, '', address);
  const { normalizeStartLocation } = await loadWithFlags({ 'touch-hash-router': false }, () => import('.'));
  normalizeStartLocation();
  const { pathname, search, hash } = window.location;
  expect(pathname + search + hash).toBe(expected);
});
