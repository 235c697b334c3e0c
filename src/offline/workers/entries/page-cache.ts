/** The document, and the settings that it loads: as fresh as the network allows. */
const PAGE_CACHE = 'page-cache';
/** Files that are named after their content. */
const STATIC_CACHE = 'runtime-cache';
/** Every address is answered with the same document. */
const DOCUMENT_KEY = '/';

const FILE_PATH = /\.(?:js|css|woff2?|svg|png|webp|jpe?g|ico)$/;

/** Keeps the page's own files, so that it starts without a server. */
export class PageCache {
  /** Addresses that begin so are left alone. */
  blacklist: readonly string[] = [];
  private readonly buildFiles: ReadonlySet<string>;

  constructor(buildPaths: readonly string[]) {
    this.buildFiles = new Set(buildPaths.map((path) => toKey(path)));
  }

  /** Nothing for what is none of the page's files: calls of an API are never kept. */
  respond(request: Request): Promise<Response> | undefined {
    if (request.method !== 'GET') return undefined;
    if (request.mode === 'navigate') return this.respondWithDocument(request);
    if (!this.isFile(request.url)) return undefined;
    return this.buildFiles.has(toKey(request.url)) ? respondWithBuildFile(request) : respondFreshly(request);
  }

  async savePage(urls: readonly string[]): Promise<void> {
    const [url = DOCUMENT_KEY] = urls;
    await store(PAGE_CACHE, DOCUMENT_KEY, await fetchFile(url));
  }

  /** Screens that nobody has opened yet must work too, so all of the build is taken along. */
  async saveFiles(urls: readonly string[]): Promise<void> {
    const others = urls.filter((url) => this.isFile(url) && !this.buildFiles.has(toKey(url)));
    const cache = await caches.open(STATIC_CACHE);
    const saveBuildFile = async (key: string) => {
      if (!(await cache.match(key))) await cache.put(key, await fetchFile(key));
    };
    // The page got along without those that are not to be had.
    await Promise.allSettled(others.map(async (url) => store(PAGE_CACHE, toKey(url), await fetchFile(url))));
    await Promise.all([...this.buildFiles].map(saveBuildFile));
    const outdated = (await cache.keys()).filter(({ url }) => !this.buildFiles.has(url));
    await Promise.all(outdated.map((request) => cache.delete(request)));
  }

  async clear(names: readonly string[] = [PAGE_CACHE, STATIC_CACHE]): Promise<void> {
    await Promise.all(names.map((name) => caches.delete(name)));
  }

  private isFile(url: string): boolean {
    const { origin, pathname } = new URL(url);
    const isBlacklisted = this.blacklist.some((start) => url.startsWith(start));
    return origin === location.origin && FILE_PATH.test(pathname) && !isBlacklisted;
  }

  /** What is kept changes only together with the files that it names. */
  private async respondWithDocument(request: Request): Promise<Response> {
    try {
      return await fetch(request);
    } catch (error) {
      return (await caches.match(DOCUMENT_KEY)) ?? Promise.reject(error);
    }
  }
}

/** Without its query, which only keeps other caches away or carries a worker's settings. */
function toKey(url: string): string {
  const { origin, pathname } = new URL(url, location.origin);
  return origin + pathname;
}

async function fetchFile(url: string): Promise<Response> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${response.status} for ${url}`);
  return response;
}

/** Without the address that it came from: a worker reads its settings from that of its script. */
async function find(url: string): Promise<Response | undefined> {
  const kept = await caches.match(toKey(url));
  return kept && new Response(kept.body, kept);
}

async function store(cacheName: string, key: string, response: Response): Promise<void> {
  await (await caches.open(cacheName)).put(key, new Response(response.body, response));
}

async function respondWithBuildFile(request: Request): Promise<Response> {
  return (await find(request.url)) ?? fetch(request);
}

async function respondFreshly(request: Request): Promise<Response> {
  try {
    return await fetch(request);
  } catch (error) {
    return (await find(request.url)) ?? Promise.reject(error);
  }
}
