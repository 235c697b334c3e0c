import type { BrowserContext, Route } from '@playwright/test';

const FOLDER = '/bundles/calendar-superapp/js/';
/** What the bundler puts between a file's name and its ending. */
const HASH = /\.([\w-]{8})(?=\.js\b)/g;
/** A build with other tables has another number here. */
const TABLES = /(name:`calendar`,version:)(\d+)/g;

/** Those that the service worker knows are of the files as they were. */
const DIGEST = /#sha256-[^"]*/g;

const reverse = (text: string): string => [...text].reverse().join('');
/** Its own inverse. */
const rename = (text: string): string => text.replace(HASH, (_all, hash: string) => `.${reverse(hash)}`);

function toNext(text: string): string {
  return rename(text)
    .replace(TABLES, (_all, start: string, version: string) => start + (Number(version) + 1))
    .replace(DIGEST, '');
}

/**
 * From now on the server has the build of a release that changes the calendar's tables: the same code under other names.
 */
export async function releaseNextBuild(context: BrowserContext): Promise<void> {
  const answer = async (route: Route, url = route.request().url()): Promise<void> => {
    const response = await route.fetch({ url }).catch(() => undefined);
    // A test may end while the page still asks.
    const text = await response?.text().catch(() => undefined);
    if (response && text !== undefined) await route.fulfill({ response, body: toNext(text) });
    else await route.abort();
  };
  await context.route(`**${FOLDER}*`, (route) => answer(route, rename(route.request().url())));
  await context.route(
    ({ pathname }) => pathname === '/' || pathname === '/offline-sw.js',
    (route) => answer(route),
  );
}
