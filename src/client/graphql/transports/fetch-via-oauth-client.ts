import { getOAuthApiService, type OAuthRequest } from '@/client/auth';
import { REST_PROXY_PREFIXES } from '@/client/http';
import { OAUTH_URL } from '@/config/constants';
import { createUnknownResponse, toFetchResponse, toHeaderRecord } from './fetch-response';

/** `fetch` with the user's access token. A failure that outlives the repeats rejects it, an error status too. */
export async function fetchViaOAuthClient(
  { method = 'POST', body, signal, headers }: RequestInit,
  {
    url = `${OAUTH_URL}/calendar/graphql`,
    ...settings
  }: Pick<OAuthRequest, 'authorizationType' | 'isSentOnce' | 'isTokenError' | 'url'>,
): Promise<Response> {
  const answer = await getOAuthApiService().request({
    method,
    apiPrefix: REST_PROXY_PREFIXES.GQL_PREFIX,
    url,
    headers: toHeaderRecord(headers),
    ...settings,
    axiosConfig: { data: body, signal: signal ?? undefined },
  });
  return answer.data ? toFetchResponse(answer) : createUnknownResponse(answer);
}
