import { type Cache, InMemoryCache } from '@apollo/client/core';
import { APOLLO_RES_CACHE_MAX_S } from '@/config/constants';
import { hasKey } from '@/foundation/guards';
import { keepLaterAnswers, storeInOrder } from './answer-order';
import { makeResultCacheCoarse } from './coarse-result-cache';
import { foldEventsAnswer, shareReadEvents } from './events-answer';
import { areEventsKnown } from './events-type-policy';
import { createTypePolicies } from './type-policies';
import { foldWholeFields } from './whole-values';

/** Every document reaches the cache through one of these three; the links still get it as it was written. */
class CalendarCache extends InMemoryCache {
  override write(options: Cache.WriteOptions) {
    return storeInOrder(options.result, () => super.write(foldEventsAnswer(options) ?? options));
  }

  override read<T>(options: Cache.ReadOptions) {
    shareReadEvents(options.query);
    return super.read<T>({ ...options, query: foldWholeFields(options.query) });
  }

  override diff<T>(options: Cache.DiffOptions<T>) {
    shareReadEvents(options.query);
    const diff = super.diff<T>({ ...options, query: foldWholeFields(options.query) });
    // What the client takes for optimistic it only shows. Anything else would pass for the answer that a screen waits
    // for, or has failed to get, though it may be a part.
    if (diff.complete && hasKey(diff.result, 'events') && !areEventsKnown(this, options.variables))
      diff.fromOptimisticTransaction = true;
    return diff;
  }
}

export function createCache(): InMemoryCache {
  makeResultCacheCoarse();
  keepLaterAnswers();
  return new CalendarCache({
    typePolicies: createTypePolicies(),
    resultCacheMaxSize: APOLLO_RES_CACHE_MAX_S,
  });
}
