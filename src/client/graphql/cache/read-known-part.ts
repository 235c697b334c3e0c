import type { ApolloCache, TypedDocumentNode } from '@apollo/client/core';
import { getMember, isObject } from '@/foundation/guards';

/**
 * What there is of an answer that the cache cannot put together. A lighter query may have told of an event whose title no
 * other has brought yet: without a network, it would take all others of its weeks along.
 */
export function readKnownPart<E, Variables extends object>(
  cache: ApolloCache<unknown>,
  query: TypedDocumentNode<{ events: E[] }, Variables>,
  variables: Variables,
): E[] | undefined {
  const { result, missing } = cache.diff<{ events: E[] }>({ query, variables, optimistic: true });
  const gaps = getMember(missing?.[0]?.missing, 'events');
  const known = isObject(gaps) ? result?.events.filter((_event, index) => !(index in gaps)) : [];
  return known?.length ? known : undefined;
}
