import { type Cache, InMemoryCache } from '@apollo/client/core';
import { APOLLO_RES_CACHE_MAX_S } from '@/config/constants';
import { keepLaterAnswers, storeInOrder } from './answer-order';
import { makeResultCacheCoarse } from './coarse-result-cache';
import { foldEventsAnswer, shareReadEvents } from './events-answer';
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
    return super.diff<T>({ ...options, query: foldWholeFields(options.query) });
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
