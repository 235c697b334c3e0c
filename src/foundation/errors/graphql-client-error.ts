import { hasKey, isError } from '@/foundation/guards';

export interface GraphqlClientErrorLike extends Error {
  graphQLErrors: unknown;
  networkError?: unknown;
}

/** Told by its list of GraphQL errors, as the client library does itself: the library need not be loaded. */
export function isGraphqlClientError(value: unknown): value is GraphqlClientErrorLike {
  return isError(value) && hasKey(value, 'graphQLErrors');
}
