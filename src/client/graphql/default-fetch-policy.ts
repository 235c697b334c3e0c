import type { WatchQueryFetchPolicy } from '@apollo/client/core';

let defaultFetchPolicy: WatchQueryFetchPolicy = 'cache-first';

/** For model queries that name none. Those made before the call keep what they were made with. */
export function setDefaultFetchPolicy(policy: WatchQueryFetchPolicy): void {
  defaultFetchPolicy = policy;
}

export function getDefaultFetchPolicy(): WatchQueryFetchPolicy {
  return defaultFetchPolicy;
}
