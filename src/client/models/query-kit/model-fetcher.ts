/*
 * Answers a model query from the cache or the server and hands back a watcher for later changes.
 * The cached answer and the policies decide whether a fetch waits for the server, refreshes in the
 * background or sends nothing. A fetcher remembers whether it has fetched before, so it has to be
 * kept between fetches.
 */
import type { ApolloCache, ApolloClient, ObservableQuery } from '@apollo/client/core';
import { FROM_SERVER, logCacheRead } from '@/client/graphql';
import { getOperationName } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import type { ModelQuery } from './define-model';

export type ModelWatcher = ObservableQuery<unknown>;

export interface ModelFetchResult {
  data: unknown;
  watcher: ModelWatcher;
}

export interface ModelFetcher {
  fetch: (modelQuery: ModelQuery) => Promise<ModelFetchResult>;
}

/** Null unless the cache holds all of the answer. */
export function readModelQueryCache(cache: ApolloCache<unknown>, modelQuery: ModelQuery): unknown {
  const { query, params, fetchPolicy } = modelQuery;
  // Counts as a miss, so the fetch waits for the server.
  if (fetchPolicy === 'network-only') return null;
  const answer = cache.readQuery<unknown>({ query: query.raw, variables: params });
  logCacheRead('getQueryCache', { operationName: getOperationName(query.raw), params }, answer, fetchPolicy);
  return answer;
}

export function createModelFetcher(client: ApolloClient<unknown>, { cachePolicy }: ModelQuery): ModelFetcher {
  let isNetworkFirst = cachePolicy === 'network-first';
  return {
    async fetch(modelQuery) {
      const cached = readModelQueryCache(client.cache, modelQuery);
      const isRefreshed = modelQuery.fetchPolicy === 'cache-and-network';
      // With "network-first" and "cache-and-network" the first fetch waits despite a cached
      // answer; the second returns that answer and refetches behind it.
      const waitsForServer = (isNetworkFirst && isRefreshed) || !cached;
      // Cleared before the request, so a first fetch that fails uses up the wait too.
      isNetworkFirst = false;
      const watcher = createWatcher(client, modelQuery);
      if (waitsForServer) {
        const { data, error } = await watcher.refetch();
        // A refetch may also resolve with an error; throwing it lets callers handle both kinds as
        // a rejection.
        if (error) throw error;
        return { data, watcher };
      }
      // When this fails the cached answer stands, and the links have logged why.
      if (isRefreshed) watcher.refetch().catch(noop);
      return { data: cached, watcher };
    },
  };
}

function createWatcher(
  client: ApolloClient<unknown>,
  { query, params, fetchPolicy, cachePolicy }: ModelQuery,
): ModelWatcher {
  // The fetch itself asks the server; a watcher with such a policy would ask again for its first listener.
  const asksAlways = fetchPolicy === 'cache-and-network' || fetchPolicy === 'network-only';
  return client.watchQuery<unknown>({
    query: query.raw,
    variables: params,
    fetchPolicy: asksAlways ? 'cache-first' : fetchPolicy,
    ...(cachePolicy === 'network-first' && { context: FROM_SERVER }),
  });
}
