import { type ApolloLink, fromPromise } from '@apollo/client/core';
import { getRestProxy, REST_PROXY_PREFIXES } from '@/client/http';
import { getCookie } from './get-cookie';
import { handleGQLErrors } from './handle-gql-errors';
import { addHeaders, CSRF_COOKIE, CSRF_HEADER } from './headers-link';

/** Gets the sign-in cookie when the API misses it. */
export function createSdcRecoveryLink(): ApolloLink {
  return handleGQLErrors(
    'no sdc error handler',
    (message) => message.includes('no_sdc'),
    (operation, forward) => fromPromise(fetchSignInCookie()).flatMap(() => forward(operation)),
  );
}

async function fetchSignInCookie(): Promise<void> {
  // Only pages that sign in by cookies come here.
  const { SdcService } = await import('@/client/sdc');
  const result = await SdcService.get().getSdc();
  if (!result.ok) throw result.error;
}

/** Any answer of the API renews the cookie against forged requests. */
export function createCsrfRecoveryLink(): ApolloLink {
  return handleGQLErrors(
    'csrf error handler',
    (message) => message.includes('csrf'),
    (operation, forward) =>
      fromPromise(
        getRestProxy().call(REST_PROXY_PREFIXES.GQL_PREFIX, { url: '/graphql?query={user{email}}' }),
      ).flatMap(() => {
        addHeaders(operation, { [CSRF_HEADER]: getCookie(CSRF_COOKIE) });
        return forward(operation);
      }),
  );
}
