import { ApolloLink, HttpLink, type Operation } from '@apollo/client/core';
import { getRestProxy, REST_PROXY_PREFIXES } from '@/client/http';
import { EXTERNAL_AUTH, IS_BRALDEN_SUPERAPP } from '@/config/constants';
import { registerDevtools } from '@/config/devtools';
import { isTokenErrorResult } from '@/foundation/errors';
import { locationService } from '@/navigation';
import { isSentOnce } from '../sent-once';
import { toFetchResponse, toHeaderRecord } from './fetch-response';
import { fetchViaOAuthClient } from './fetch-via-oauth-client';

/** Through the API of the page's own host, for users who are signed in with cookies. */
async function fetchViaRestProxy(
  url: string,
  { method = 'GET', body, headers, signal }: RequestInit,
): Promise<Response> {
  const result = await getRestProxy().call(REST_PROXY_PREFIXES.GQL_PREFIX, {
    url,
    method,
    data: body,
    headers: toHeaderRecord(headers),
    signal: signal ?? undefined,
    // An error status comes with a GraphQL answer, which is for the links to read.
    validateStatus: () => true,
  });
  if (!result.ok) throw result.error;
  return toFetchResponse(result.response);
}

function createProxyLink(url: string): ApolloLink {
  let isBanForced = false;
  registerDevtools({
    forceStalvoBan: (isForced: boolean) => {
      isBanForced = isForced;
    },
  });
  const getUrl = (operation: Operation): string => {
    const address = new URL(url);
    if (isBanForced || operation.getContext()['force-stalvo-ban'])
      address.searchParams.set('stalvo', 'blacklist');
    return address.href;
  };
  return new HttpLink({
    uri: getUrl,
    fetch: (address, init = {}) => fetchViaRestProxy(String(address), init),
  });
}

/** The end of the chain: sends the operation the way in which the user is signed in. */
export function createGraphqlHttpLink(): ApolloLink {
  const ownUrl = `${locationService.origin}/graphql`;
  if (!IS_BRALDEN_SUPERAPP && !EXTERNAL_AUTH) return createProxyLink(ownUrl);
  const url = IS_BRALDEN_SUPERAPP ? ownUrl : undefined;
  const createOAuthLink = (isOnce: boolean) =>
    new HttpLink({
      fetch: (_address, init = {}) =>
        fetchViaOAuthClient(init, { isTokenError: isTokenErrorResult, url, isSentOnce: isOnce }),
    });
  return ApolloLink.split(isSentOnce, createOAuthLink(true), createOAuthLink(false));
}
