import type { ApolloClient } from '@apollo/client/core';
import { onReconnect } from '@/client/network';
import { CLICKER_LINKS_EXPIRE_TOO_SOON_MS } from '@/config/constants';
import { getGlobalVexorSync } from '@/foundation/page';
import { fetchWrappedLinks } from './fetch-wrapped-links';
import {
  isAlive,
  readWrappedLinks,
  reportLinksFailure,
  storeWrappedLinks,
  type WrappedLink,
} from './wrapped-links-cache';

/** A timer with a longer delay fires at once. */
const MAX_DELAY_MS = 2 ** 31 - 1;

interface Wrapping {
  client: ApolloClient<unknown>;
  links: readonly string[];
  /** Set once fresh links look expired to this device's clock: wrapping them again would never end. */
  isTimeTraveller: { current: boolean };
  onWrapped: (wrapped: readonly WrappedLink[]) => void;
}

/** Wraps the links that the cache lacks, and each again when it expires, until the result is called. */
export function keepLinksWrapped({ client, links, isTimeTraveller, onWrapped }: Wrapping): () => void {
  let isStopped = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  // Holds the answers also when the storage does not.
  let wrapped: WrappedLink[] = [];
  // The server would leave them out the next time, too.
  const unanswered = new Set<string>();

  function add(more: readonly WrappedLink[]): void {
    const known = [...more, ...wrapped].filter(isAlive);
    wrapped = links.flatMap((link) => known.find(({ original }) => original === link) ?? []);
    if (!isStopped && wrapped.length > 0) onWrapped(wrapped);
  }

  function getMissing(): string[] {
    return links.filter(
      (link) => !unanswered.has(link) && !wrapped.some(({ original }) => original === link),
    );
  }

  async function ask(missing: string[]): Promise<void> {
    const answered = await fetchWrappedLinks(client, missing);
    if (!isTimeTraveller.current && answered.some(expiresTooSoon)) {
      isTimeTraveller.current = true;
      getGlobalVexorSync()?.send('clckr_lnks_tm_trvlr');
    }
    add(answered);
    for (const link of getMissing().filter((left) => missing.includes(left))) unanswered.add(link);
    await storeWrappedLinks(answered);
  }

  async function wrap(): Promise<void> {
    const cached = await readWrappedLinks();
    // Without the storage only what was wrapped before is renewed.
    if (isStopped || (!cached && wrapped.length === 0)) return;
    add(cached ?? []);
    const missing = getMissing();
    if (missing.length > 0) await ask(missing);
    if (isStopped || isTimeTraveller.current || wrapped.length === 0) return;
    const delayMs = Math.min(...wrapped.map(({ expires }) => expires)) - Date.now();
    clearTimeout(timer);
    timer = setTimeout(start, Math.min(delayMs, MAX_DELAY_MS));
  }

  function start(): void {
    if (!isTimeTraveller.current) wrap().catch(reportLinksFailure);
  }

  start();
  const ignoreReconnects = onReconnect(start);
  return () => {
    isStopped = true;
    ignoreReconnects();
    clearTimeout(timer);
  };
}

function expiresTooSoon({ expires }: WrappedLink): boolean {
  return expires - Date.now() < CLICKER_LINKS_EXPIRE_TOO_SOON_MS;
}
