import { limitAsync } from 'es-toolkit';
import { withRetry, withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { KEPT_SETTINGS } from '@/foundation/page';
import { hasSeveralUsers } from '../calendar-users';

/** The document, and the settings that it loads: as fresh as the network allows. */
const PAGE_CACHE = 'page-cache';
/** Files that are named after their content. */
const STATIC_CACHE = 'runtime-cache';
/** Every address is answered with the same document. */
const DOCUMENT_KEY = '/';
/** The next one waits here for its files: without them it would not start. */
const NEXT_DOCUMENT_KEY = '/next';
/** The element that the calendar is drawn in: no page of a hotel or a gateway has it. */
const PAGE_MARK = '__ROOT__';
/** Named after its content, of whichever build it is. */
const BUNDLE_PATH = /\/bundles\/[\w./~-]+\.[\w-]{8}\.(?:js|css)/g;

/** The page needs no server to start. */
const PATIENCE_MS = 5000;
/** The page is in use meanwhile: its own questions would wait behind hundreds of files. */
const FILES_AT_ONCE = 4;
/** One that never comes must not keep the others from being fetched. */
const LONGEST_FETCH_MS = 120_000;
/** The page that has just asked who is signed in may start anew with the answer. */
const RECENTLY_MS = 60_000;

const FILE_PATH = /\.(?:js|css|woff2?|svg|png|webp|jpe?g|ico)$/;

interface FileRequest {
  url: string;
  options: RequestInit;
}

/** Keeps the page's own files, so that it starts without a server. */
export class PageCache {
  /** Addresses that begin so are left alone. */
  blacklist: readonly string[] = [];
  /** What the content of each has to be; an empty text where the build does not say. */
  private readonly buildFiles: ReadonlyMap<string, string>;
  private readonly buildFolders: ReadonlySet<string>;
  /** As the last document found it: what belongs to that document need not wait for the server again. */
  private isServerGone = false;
  private renewedAt = Number.NEGATIVE_INFINITY;

  /** Of each file its path and, behind "#", the digest of its content. */
  constructor(buildFiles: readonly string[]) {
    const files = buildFiles.map((file) => new URL(file, location.origin));
    this.buildFiles = new Map(files.map(({ href, hash }) => [toKey(href), hash.slice(1)]));
    this.buildFolders = new Set(files.map(({ pathname }) => getFolder(pathname)));
  }

  /** Nothing for what is none of the page's files: calls of an API are never kept. */
  respond(request: Request): Promise<Response> | undefined {
    if (request.method !== 'GET') return undefined;
    if (request.mode === 'navigate') return this.respondWithDocument(request);
    if (!this.isFile(request.url)) return undefined;
    const key = toKey(request.url);
    if (this.buildFiles.has(key) || findBundles(key).length > 0) return respondWithKept(request, find);
    if (request.cache === 'no-store') return this.renew(request);
    const findOutdated = (url: string) => this.findOutdated(url);
    return this.isServerGone ? respondWithKept(request, findOutdated) : respondFreshly(request, findOutdated);
  }

  async savePage(urls: readonly string[]): Promise<void> {
    const [url = DOCUMENT_KEY] = urls;
    const response = await fetch(url);
    const isOurs = response.ok && (await response.clone().text()).includes(PAGE_MARK);
    if (!isOurs) throw new Error(`Not the calendar's page, with ${response.status}`);
    await store(PAGE_CACHE, NEXT_DOCUMENT_KEY, response);
  }

  /** Screens that nobody has opened yet must work too, so all of the build is taken along. */
  async saveFiles(urls: readonly string[], areOthersOpen: boolean): Promise<void> {
    const others = urls.filter((url) => this.isFile(url) && !this.buildFiles.has(toKey(url)));
    const saveOther = (url: string) =>
      withTimeout(async () => store(PAGE_CACHE, toKey(url), await fetchFile(url)), LONGEST_FETCH_MS);
    // The page got along without those that are not to be had.
    await Promise.allSettled(others.map(limitAsync(saveOther, FILES_AT_ONCE)));
    await Promise.all([...this.buildFiles].map(([key, integrity]) => saveBuildFile(key, integrity)));
    const pageCache = await caches.open(PAGE_CACHE);
    const nextPage = await pageCache.match(NEXT_DOCUMENT_KEY);
    if (nextPage) {
      const isAfterRelease = this.isOfOtherBuild([await nextPage.clone().text(), ...urls].join('\n'));
      // A build that has never been online may find the calendar on the device in an old form, and start it empty: what is
      // kept stays until a page of the new one asks the worker that knows its files.
      if (isAfterRelease && (await pageCache.match(DOCUMENT_KEY))) return;
      await pageCache.put(DOCUMENT_KEY, nextPage);
    }
    // A page that was open before the release may still need parts of the last build, and the server have them no more.
    if (areOthersOpen || this.isOfOtherBuild(urls.join('\n'))) return;
    await tidy(STATIC_CACHE, (url) => !this.buildFiles.has(url));
    // Of pages that had the worker of another build, to which these were no files of the build.
    await tidy(PAGE_CACHE, (url) => this.buildFiles.has(url) || this.isOfOtherBuild(url));
  }

  async clear(names: readonly string[] = [PAGE_CACHE, STATIC_CACHE]): Promise<void> {
    await Promise.all(names.map((name) => caches.delete(name)));
  }

  /** Whether the text names files of an earlier or later build. */
  private isOfOtherBuild(text: string): boolean {
    // No worker ever knows the files of a page server, which lie elsewhere.
    return findBundles(text).some(
      (path) => this.buildFolders.has(getFolder(path)) && !this.buildFiles.has(toKey(path)),
    );
  }

  private isFile(url: string): boolean {
    const { origin, pathname } = new URL(url);
    const isBlacklisted = this.blacklist.some((start) => url.startsWith(start));
    return origin === location.origin && FILE_PATH.test(pathname) && !isBlacklisted;
  }

  /** What is kept changes only together with the files that it names. */
  private async respondWithDocument(request: Request): Promise<Response> {
    const asked = fetch(request);
    this.isServerGone = !(await getSoon(asked));
    return (this.isServerGone && (await find(DOCUMENT_KEY))) || asked;
  }

  /** For a page that wants to know what holds now. */
  private async renew({ url }: Request): Promise<Response> {
    const response = await fetchFile(url);
    // On a full disk the page learns it all the same, and is not told of the last user when it starts anew.
    await store(PAGE_CACHE, toKey(url), response.clone()).catch(async () =>
      (await caches.open(PAGE_CACHE)).delete(toKey(url)),
    );
    this.renewedAt = Date.now();
    return response;
  }

  /** Of an earlier start. A script holds settings, which the page must not take for the present ones. */
  private async findOutdated(url: string): Promise<Response | undefined> {
    const kept = await find(url);
    if (!kept || !toKey(url).endsWith('.js')) return kept;
    const lines = [await kept.text(), `;globalThis.${KEPT_SETTINGS} = true;`];
    // Where several people have their calendars, the last one's must not show to the next.
    if (Date.now() - this.renewedAt >= RECENTLY_MS && (await hasSeveralUsers()))
      lines.push('delete globalThis.__INJECTED_APP_CONFIG__?.config?.userEmail;');
    return new Response(lines.join('\n'), kept);
  }
}

/** Without its query, which only keeps other caches away or carries a worker's settings. */
function toKey(url: string): string {
  const { origin, pathname } = new URL(url, location.origin);
  return origin + pathname;
}

function getFolder(path: string): string {
  return path.slice(0, path.lastIndexOf('/'));
}

function findBundles(text: string): readonly string[] {
  return text.match(BUNDLE_PATH) ?? [];
}

/** A connection can die without a word, and a gateway speaks for a server that it does not reach. */
async function getSoon(asked: Promise<Response>): Promise<Response | undefined> {
  const answer = await withTimeout(asked, PATIENCE_MS).catch(noop);
  return answer && answer.status < 500 ? answer : undefined;
}

/** In the place of a file, it is that of a hotel, or of a server that shows one for whatever it does not have. */
function isPage({ headers }: Response): boolean {
  return /^text\/html/i.test(headers.get('content-type') ?? '');
}

async function fetchFile(url: string, options?: RequestInit): Promise<Response> {
  const response = await fetch(url, options);
  if (!response.ok || isPage(response)) throw new Error(`${response.status} for ${url}`);
  return response;
}

/** Without the address that it came from: a worker reads its settings from that of its script. */
async function find(url: string): Promise<Response | undefined> {
  const kept = await caches.match(toKey(url));
  return kept && new Response(kept.body, kept);
}

/** Of so many files one is easily lost or spoilt on the way, and the page would not start for the lack of it. */
const fetchPatiently = withRetry(({ url, options }: FileRequest) => fetchFile(url, options), {
  baseWait: 1000,
  maxWait: 10_000,
  isRetryable: (cause) => cause instanceof TypeError,
});

/** For all pages together: the second one finds what the first one has fetched. */
const saveBuildFile = limitAsync(
  (url: string, integrity: string) =>
    withTimeout(async () => {
      const cache = await caches.open(STATIC_CACHE);
      if (await cache.match(url)) return;
      const options: RequestInit = { integrity };
      const beforeRetry = () => {
        // The browser, too, may have kept what was spoilt.
        options.cache = 'reload';
      };
      await cache.put(url, await fetchPatiently({ url, options }, { beforeRetry }));
    }, LONGEST_FETCH_MS),
  FILES_AT_ONCE,
);

async function tidy(cacheName: string, isOutdated: (url: string) => boolean): Promise<void> {
  const cache = await caches.open(cacheName);
  const outdated = (await cache.keys()).filter(({ url }) => isOutdated(url));
  await Promise.all(outdated.map((request) => cache.delete(request)));
}

async function store(cacheName: string, key: string, response: Response): Promise<void> {
  await (await caches.open(cacheName)).put(key, new Response(response.body, response));
}

async function respondWithKept(request: Request, findKept: typeof find): Promise<Response> {
  return (await findKept(request.url)) ?? fetch(request);
}

async function respondFreshly(request: Request, findOutdated: typeof find): Promise<Response> {
  const asked = fetch(request);
  const answer = await getSoon(asked);
  return answer && !isPage(answer) ? answer : ((await findOutdated(request.url)) ?? asked);
}
