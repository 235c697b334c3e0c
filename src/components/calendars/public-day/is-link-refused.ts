import type { ApolloError } from '@apollo/client';

/** With these the server says that the trouble is its own. */
const PASSING_FAILURES: readonly unknown[] = ['canceled', 'internal', 'unknown', 'no_fallback', 'panic'];

/** A lost network or a server in trouble says nothing about the link. */
export function isLinkRefused({ graphQLErrors }: Pick<ApolloError, 'graphQLErrors'>): boolean {
  return graphQLErrors.some(({ extensions }) => !PASSING_FAILURES.includes(extensions?.type));
}
