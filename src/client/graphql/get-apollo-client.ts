import { ApolloClient, type NormalizedCacheObject } from '@apollo/client/core';
import { isSharedCalendarTokenMode } from '@/client/page';
import { getCurrentUserEmail, rememberCurrentUserEmail, UserService } from '@/client/user';
import { IS_BUNDLE } from '@/config';
import { FOUNDATION_ENABLED, SW_OFFLINE_MODE_ENABLED } from '@/config/constants';
import { locationService } from '@/navigation';
import { getKeyValueStorage } from '@/storage/key-value';
import { askAgain } from './ask-again';
import { awaitAnswers } from './await-answers';
import { createCache } from './cache/create-cache';
import { persistCache } from './cache/persist-cache';
import { setDefaultFetchPolicy } from './default-fetch-policy';
import { createLinkChain } from './links/create-link-chain';

export type GraphqlClient = ApolloClient<NormalizedCacheObject>;

let client: Promise<GraphqlClient> | undefined;

/** The page's one client of the calendar API. The first call builds it. */
export function getApolloClient(): Promise<GraphqlClient> {
  client ??= buildClient();
  return client;
}

async function buildClient(): Promise<GraphqlClient> {
  awaitAnswers();
  const cache = createCache();
  const knownEmail = getCurrentUserEmail();
  const link = createLinkChain();
  const [email, storage] = await Promise.all([
    knownEmail || fetchEmail(new ApolloClient({ cache, link })),
    getKeyValueStorage(),
  ]);
  rememberCurrentUserEmail(email);
  // Without an e-mail all users of the device whose account could not be asked for would share one copy.
  if (email && mayPersist()) {
    setDefaultFetchPolicy('cache-and-network');
    await persistCache(cache, email, storage);
  }
  // The links have read who the user is when they were made.
  const built = new ApolloClient({ cache, link: knownEmail ? link : createLinkChain() });
  askAgain(built);
  return built;
}

async function fetchEmail(asking: GraphqlClient): Promise<string> {
  const user = await new UserService(asking).fetch();
  return user?.email ?? '';
}

function mayPersist(): boolean {
  // Offline mode has databases of its own.
  if (FOUNDATION_ENABLED || isSharedCalendarTokenMode) return false;
  // The creation page opens by itself, from the mail, and shows nothing that was seen before.
  return (IS_BUNDLE && !locationService.isCreateRoute()) || SW_OFFLINE_MODE_ENABLED;
}
