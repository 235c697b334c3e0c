import { superappOrigin } from '@/config/default-addresses';
import { element, fillScript } from '../../templates';
import blockRedirect from '../../templates/inline/redirects/block-superapp-redirect.ts?inline-script';

/* The super-app's rules for leading visitors of a web page to its own copy. A deployment may put its kit here. */

const blockName = 'no_superapp';
const defaultBlockSeconds = 24 * 60 * 60;

export interface SuperappRedirectRules {
  /** Paths of the page, and what they are called in the super-app. */
  redirectMap: Record<string, string>;
  /** A visit with one of these parameters stays here. */
  queryGuards: string[];
  /** A visit whose path contains one of these stays here, too. */
  ignorePathSegments: string[];
  /** Parameters that are not taken along. */
  ignoreQueries: string[];
  /** Raising it ends the blocks that visitors have asked for so far. */
  blockRevision: number;
}

interface SuperappVisit extends SuperappRedirectRules {
  currentHref: string;
  cookie: string;
  addQueries: { name: string; value: string }[];
  /** The server has no location to replace: it only wants the address. */
  disableLocationReplace: true;
}

function readBlockRevision(cookie: string): number {
  return Number(new RegExp(`(?:^|;\\s*)${blockName}=(\\d+)`).exec(cookie)?.[1] ?? 0);
}

/** A visit with "?no_superapp=1" asks to stay here: the script remembers that. */
export function getBlockingScript(
  url: string,
  cookie: string,
  seconds = defaultBlockSeconds,
): string | undefined {
  const revision = Number.parseInt(new URL(url).searchParams.get(blockName) ?? '', 10);
  if (!(revision > 0)) return undefined;
  const value = Math.max(revision, readBlockRevision(cookie));
  const block = `${blockName}=${value}; path=/; max-age=${seconds}; samesite=lax`;
  return element('script', {}, fillScript(blockRedirect, { $COOKIE: block }));
}

export function getSuperappRedirectUrl(miniappId: string, visit: SuperappVisit): string | undefined {
  const { pathname, searchParams } = new URL(visit.currentHref);
  const mayStay =
    readBlockRevision(visit.cookie) >= visit.blockRevision ||
    visit.queryGuards.some((name) => searchParams.has(name)) ||
    pathname.split('/').some((segment) => visit.ignorePathSegments.includes(segment));
  if (mayStay) return undefined;
  const target = new URL(`${superappOrigin}/${miniappId}${visit.redirectMap[pathname] ?? pathname}`);
  for (const name of visit.ignoreQueries) searchParams.delete(name);
  for (const { name, value } of visit.addQueries) searchParams.set(name, value);
  target.search = String(searchParams);
  return target.href;
}
