/*
 * Asks the server to wrap links and works out when each wrapped address expires. The latest answer
 * and a count of the answers are kept at module level, shared by all callers, for the devtools to
 * read.
 */
import type { ApolloClient } from '@apollo/client/core';
import { registerDevtools } from '@/config/devtools';
import { MS_IN_DAY, MS_IN_SECOND } from '@/foundation/dates';
import { tryOr } from '@/foundation/functions';
import { clickerLinksMobile } from './clicker-links.generated';
import type { WrappedLink } from './wrapped-links-cache';

let latestLinks: readonly WrappedLink[] = [];
let requestsCount = 0;

const clicker = {
  onClickerLinks(links: readonly WrappedLink[]) {
    latestLinks = links;
    requestsCount += 1;
  },
  getLatestLinks: () => latestLinks,
  getRequestsCount: () => requestsCount,
};

export function registerClickerDevtools(): void {
  registerDevtools({ clicker });
}

export async function fetchWrappedLinks(
  client: ApolloClient<unknown>,
  links: string[],
): Promise<WrappedLink[]> {
  // Apollo's own cache is bypassed, as it knows nothing of expiry. A failed query rejects to the
  // caller and leaves the devtools' numbers as they were.
  const { data } = await client.query({
    query: clickerLinksMobile,
    variables: { links },
    fetchPolicy: 'no-cache',
  });
  const wrapped = data.clickerLinksMobile.map(({ original, clickerLink }) => ({
    original,
    clickerLink,
    expires: readExpiry(clickerLink),
  }));
  clicker.onClickerLinks(wrapped);
  return wrapped;
}

/**
 * The address carries its expiry in seconds: e=1700000000 gives 1700000000000 ms. Without a
 * readable number the link counts as good for one day from now.
 */
function readExpiry(clickerLink: string): number {
  const seconds = Number.parseInt(tryOr(() => new URL(clickerLink).searchParams.get('e'), null) ?? '', 10);
  return Number.isNaN(seconds) ? Date.now() + MS_IN_DAY : seconds * MS_IN_SECOND;
}
