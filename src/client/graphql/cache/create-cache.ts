import { InMemoryCache } from '@apollo/client/core';
import { APOLLO_RES_CACHE_MAX_S } from '@/config/constants';
import { makeResultCacheCoarse } from './coarse-result-cache';
import { createTypePolicies } from './type-policies';

export function createCache(): InMemoryCache {
  makeResultCacheCoarse();
  return new InMemoryCache({
    typePolicies: createTypePolicies(),
    resultCacheMaxSize: APOLLO_RES_CACHE_MAX_S,
  });
}
