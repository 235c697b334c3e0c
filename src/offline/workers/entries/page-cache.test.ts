/*
 * Drives PageCache through its calls, with a stubbed network and caches held in memory, to settle
 * which page, settings and bundles outlive bad answers, releases and full disks. A test typically
 * fills the cache from a good network, swaps in a failing one and reads again, so that what comes
 * back must have been kept. Time is faked, so waits pass only when the clock is moved. A second
 * PageCache within a test works on the same caches, as the worker of the next build does.
 */
import { runInNewContext } from 'node:vm';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { sleep } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { addCalendarUser } from '../calendar-users';
import { PageCache } from './page-cache';

const origin = 'https://calendar.example';
const bundle = '/bundles/app.aB3-dE6_.js';
const settings = '/app-config.js';
const calendar = '<div id="__ROOT__"></div>';

function answer(body: string, type: string, status = 200) {
  return async () => new Response(body, { status, headers: { 'content-type': type } });
}

/**
 * Status 200 for whatever path is asked, scripts included, so the status alone does not give it
 * away as the gateway's 502 does.
 */
const hotel = answer('<h1>Wi-Fi</h1>', 'text/html; charset=utf-8');
const gateway = answer('<h1>Bad gateway</h1>', 'text/html', 502);
/**
 * Never settles, so only a time limit in the cache can end the wait for it.
 */
const silence = () => new Promise<Response>(() => undefined);

const ownServer: Record<string, () => Promise<Response>> = {
  '/': answer(calendar, 'text/html'),
  [bundle]: answer('run()', 'text/javascript'),
  [settings]: answer('settings = {}', 'text/javascript'),
};

/**
 * Replaces the network from here on. The callback sees only the path, without origin or query.
 */
function useNetwork(getAnswer: (path: string) => (() => Promise<Response>) | undefined): void {
  vi.stubGlobal('fetch', (request: string | Request) => {
    const { pathname } = new URL(typeof request === 'string' ? request : request.url, origin);
    return getAnswer(pathname)?.();
  });
}

/** As much of the browser's caches as the worker uses. */
function createCaches() {
  const kept = new Map<string, Map<string, Response>>();
  // Keys are made absolute, as in the browser, so '/app-config.js' and the same path with its
  // origin are one entry.
  const toKey = (key: string) => new URL(key, origin).href;
  const open = async (name: string) => {
    const texts = kept.get(name) ?? new Map<string, Response>();
    kept.set(name, texts);
    return {
      // A body can be read only once, so each match gives a copy and the kept response stays
      // readable.
      match: async (key: string) => texts.get(toKey(key))?.clone(),
      put: async (key: string, response: Response) => void texts.set(toKey(key), response),
      delete: async (key: string | { url: string }) =>
        texts.delete(toKey(typeof key === 'string' ? key : key.url)),
      keys: async () => [...texts.keys()].map((url) => ({ url })),
    };
  };
  // Searches the caches in the order in which they were first opened and gives the first hit.
  const match = async (key: string) =>
    [...kept.values()].flatMap((texts) => texts.get(toKey(key)) ?? [])[0]?.clone();
  return { open, match };
}

async function read(cache: PageCache, path: string): Promise<string | undefined> {
  const mode = path === '/' ? 'navigate' : 'no-cors';
  // A plain object stands in, because the Request constructor refuses the mode 'navigate'.
  const response = cache.respond({ method: 'GET', mode, url: origin + path } as Request);
  return (await response)?.text();
}

/** In the order of the page, which stops at a failure. */
async function save(cache: PageCache): Promise<void> {
  // If the page cannot be saved, the files are not tried. The failure is swallowed because the
  // tests judge by what can be read afterwards.
  await cache
    .savePage([`${origin}/`])
    .then(() => cache.saveFiles([origin + settings], false))
    .catch(noop);
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('location', new URL(origin));
  vi.stubGlobal('caches', createCaches());
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it.each([
  ['a gateway answers for the server', gateway],
  ['nothing ever answers', silence],
  ['there is no network', () => Promise.reject(new TypeError('Failed to fetch'))],
])('starts the page that it keeps when %s', async (_name, network) => {
  const cache = new PageCache([bundle]);
  useNetwork((path) => ownServer[path]);
  await save(cache);

  useNetwork(() => network);
  // Asked before the clock moves and awaited after it: awaited at once, the silent network would
  // hang the test, as no fake timer would ever fire.
  const page = read(cache, '/');
  await vi.advanceTimersByTimeAsync(10_000);

  expect(await page).toBe(calendar);
  expect(await read(cache, settings)).toContain('settings = {}');
  expect(await read(cache, bundle)).toBe('run()');
});

it('uses the settings that it keeps when the network dies after the page has come', async () => {
  const cache = new PageCache([bundle]);
  useNetwork((path) => ownServer[path]);
  await save(cache);
  // The page itself still comes from the good network, so the settings request is the first to
  // meet the silence.
  await read(cache, '/');

  useNetwork(() => silence);
  const kept = read(cache, settings);
  await vi.advanceTimersByTimeAsync(10_000);

  expect(await kept).toContain('settings = {}');
});

it('tells for whom it keeps the settings while nobody else can be meant, or right after the page has asked', async () => {
  const cache = new PageCache([bundle]);
  const script = "globalThis.__INJECTED_APP_CONFIG__ = { config: { userEmail: 'anna', theme: 'dark' } };";
  useNetwork((path) => (path === settings ? answer(script, 'text/javascript') : ownServer[path]));
  await save(cache);
  const readKept = async () => {
    useNetwork(() => gateway);
    // The kept script is run rather than compared as text, in a context of its own so that its
    // globalThis is not that of the test.
    return runInNewContext(`${await read(cache, settings)}; __INJECTED_APP_CONFIG__.config`);
  };
  await addCalendarUser('anna');
  expect(await readKept()).toEqual({ userEmail: 'anna', theme: 'dark' });
  // With two users known the kept settings could be the other one's, so userEmail is left out
  // while the theme stays.
  await addCalendarUser('boris');
  expect(await readKept()).toEqual({ theme: 'dark' });

  useNetwork(() => answer(script, 'text/javascript'));
  // The page's own request, marked by 'no-store', has just been answered for anna, so the kept
  // settings may name her again despite the two users.
  await cache.respond({ method: 'GET', cache: 'no-store', url: origin + settings } as Request);
  expect(await readKept()).toEqual({ userEmail: 'anna', theme: 'dark' });
});

it('keeps the last build until it has all of the next one', async () => {
  useNetwork((path) => ownServer[path]);
  await save(new PageCache([bundle]));
  const next = { page: `${calendar}next`, bundle: '/bundles/next.aB3-dE6_.js' };
  const cache = new PageCache([next.bundle]);

  // The new page arrives but its bundle gets a 502. Page and bundle must then both stay those of
  // the last build, since a new page without its bundle could not start.
  useNetwork((path) => (path === '/' ? answer(next.page, 'text/html') : gateway));
  await save(cache);
  useNetwork(() => gateway);
  expect(await read(cache, '/')).toBe(calendar);
  expect(await read(cache, bundle)).toBe('run()');

  // Now every path but '/' gets the script, so the next build is complete and may replace the
  // last.
  useNetwork((path) => (path === '/' ? answer(next.page, 'text/html') : ownServer[bundle]));
  await save(cache);
  useNetwork(() => gateway);
  expect(await read(cache, '/')).toBe(next.page);
  expect(await read(cache, next.bundle)).toBe('run()');
});

it('keeps the parts of the last build for a page that was opened before the release', async () => {
  const [part, next] = ['/bundles/part.aB3-dE6_.js', '/bundles/next.aB3-dE6_.js'];
  useNetwork((path) => ownServer[path] ?? answer('run()', 'text/javascript'));
  await save(new PageCache([bundle, part]));
  const cache = new PageCache([next]);
  const isPartKept = async () => Boolean(await caches.match(origin + part));

  // The second argument says whether other pages are open; one of them may still need the old
  // part.
  await cache.saveFiles([origin + next], true);
  expect(await isPartKept()).toBe(true);
  // No other page is open, but the one that asks has loaded the old bundle itself.
  await cache.saveFiles([origin + bundle], false);
  expect(await isPartKept()).toBe(true);
  // Nobody else is open and the asking page runs the next build, so all files of the last one go.
  await cache.saveFiles([origin + next], false);
  expect([await isPartKept(), await caches.match(origin + bundle)]).toEqual([false, undefined]);
});

it('keeps the last build until a page of the next one has met its own worker', async () => {
  const next = '/bundles/next.aB3-dE6_.js';
  const getPage = (file: string) => `${calendar}<script src="${file}"></script>`;
  const [worker, nextWorker] = [new PageCache([bundle]), new PageCache([next])];
  /** Gives what starts without a network afterwards. */
  const visit = async (cache: PageCache, loaded: string, published: string) => {
    useNetwork((path) => (path === '/' ? answer(getPage(published), 'text/html') : ownServer[bundle]));
    await cache.savePage([`${origin}/`]);
    await cache.saveFiles([origin + loaded], false);
    useNetwork(() => gateway);
    return [await read(cache, '/'), await read(cache, bundle)];
  };
  const last = [getPage(bundle), 'run()'];
  expect(await visit(worker, bundle, bundle)).toEqual(last);
  // A page of the next build still talks to the old worker, whose list lacks the new bundle.
  expect(await visit(worker, next, next)).toEqual(last);
  // The new worker is there, but the page that asks still runs the old bundle.
  expect(await visit(nextWorker, bundle, next)).toEqual(last);
  // Page and worker now belong to the same build, so the page is replaced and the old bundle is
  // gone: its request falls through to the gateway.
  expect(await visit(nextWorker, next, next)).toEqual([
    getPage(next),
    expect.stringContaining('Bad gateway'),
  ]);
});

it('keeps the newest page of a server whose builds it does not know', async () => {
  const cache = new PageCache([bundle]);
  // These script paths are not in the list that the cache was given, so it cannot tell by them
  // which build a page belongs to.
  const getPage = (name: string) =>
    `${calendar}<script src="/bundles/served/js/${name}.aB3-dE6_.js"></script>`;
  let page = getPage('old');
  useNetwork((path) => (path === '/' ? answer(page, 'text/html') : ownServer[path]));
  await save(cache);
  page = getPage('new');
  await save(cache);

  useNetwork(() => gateway);
  expect(await read(cache, '/')).toBe(page);
});

it('asks again for a part that was lost on the way', async () => {
  const cache = new PageCache([bundle]);
  // Holds a single failure: the first request for the bundle pops it, and later ones find the list
  // empty and reach the server.
  const answers = [() => Promise.reject(new TypeError('Failed to fetch'))];
  useNetwork((path) => (path === bundle && answers.pop()) || ownServer[path]);
  const saving = save(cache);
  await vi.advanceTimersByTimeAsync(10_000);
  await saving;

  useNetwork(() => gateway);
  expect(await read(cache, '/')).toBe(calendar);
});

it('takes the build along although another file never comes', async () => {
  const cache = new PageCache([bundle]);
  useNetwork((path) => (path === settings ? silence : ownServer[path]));
  const saving = save(cache);
  // Long enough for the cache to give up on the settings, which never come; the page and its
  // bundle must be kept all the same.
  await vi.advanceTimersByTimeAsync(150_000);
  await saving;

  useNetwork(() => gateway);
  expect(await read(cache, '/')).toBe(calendar);
});

it('tells on a full disk, too, who is signed in now, and forgets who was', async () => {
  const cache = new PageCache([bundle]);
  useNetwork((path) => ownServer[path]);
  await save(cache);
  const { open } = caches;
  // Only writing fails, as on a full disk; reading and deleting still work on the real entries.
  caches.open = async (name) =>
    Object.assign(await open(name), {
      put: () => Promise.reject(new DOMException('', 'QuotaExceededError')),
    });

  const next = 'settings = { user: 2 }';
  useNetwork((path) => (path === settings ? answer(next, 'text/javascript') : ownServer[path]));
  const asked = cache.respond({ method: 'GET', cache: 'no-store', url: origin + settings } as Request);
  expect(await (await asked)?.text()).toBe(next);
  // The new settings could not be stored, so the old ones must be gone too, or they would later
  // speak for the former user.
  await expect(caches.match(origin + settings)).resolves.toBeUndefined();
});

it('fetches its many files a few at a time: the page has questions of its own', async () => {
  const files = Array.from({ length: 30 }, (_, index) => `/bundles/part-${index}.js`);
  const cache = new PageCache(files);
  // `running` counts the requests under way, `most` the highest count seen.
  let [running, most] = [0, 0];
  useNetwork((path) => async () => {
    running += 1;
    most = Math.max(most, running);
    await sleep(100);
    running -= 1;
    return (ownServer[path] ?? answer('run()', 'text/javascript'))();
  });
  const saving = save(cache);
  // Enough even for one file at a time, as 30 files of 100 ms take 3 s, so the test does not
  // depend on how many run at once.
  await vi.advanceTimersByTimeAsync(10_000);
  await saving;

  // As many connections as browsers open to a server.
  expect(most).toBeLessThan(6);
  useNetwork(() => gateway);
  expect(await Promise.all(files.map((path) => read(cache, path)))).toEqual(files.map(() => 'run()'));
});

it('never keeps the page of a hotel in the place of its own files', async () => {
  const cache = new PageCache([bundle]);
  // The hotel comes first, while the cache is still empty: nothing of its answers may be stored
  // under the bundle's path.
  useNetwork(() => hotel);
  await save(cache);

  useNetwork((path) => ownServer[path]);
  expect(await read(cache, bundle)).toBe('run()');

  await save(cache);
  // The hotel comes again over a good copy, which must be neither overwritten nor passed over in
  // favour of the hotel's answer.
  useNetwork(() => hotel);
  await save(cache);
  expect(await read(cache, settings)).toContain('settings = {}');

  useNetwork(() => gateway);
  expect(await read(cache, '/')).toBe(calendar);
});
