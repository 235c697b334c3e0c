/*
 * Turns a request and a token into the settings for axios. The parameters go under `data` for a
 * POST and under `params` for other methods, and the caller's own axios settings are laid over
 * them. The token is added last, to the header or to the data that results, so it also reaches
 * data that came with those settings.
 */
import { AxiosHeaders, type AxiosRequestConfig, type RawAxiosHeaders } from 'axios';
import { CoreError } from '@/foundation/errors';
import { getMember, isArray, isObject, isString } from '@/foundation/guards';
import type { OAuthRequest, OAuthTokenType } from './oauth-request';

interface Authorization {
  /** Without a network there may be none yet: the request then goes without, and fails for the network. */
  accessToken: string | null;
  tokenType: OAuthTokenType;
}

function getRequestUrl({ url, endpoint = '', baseUrl }: OAuthRequest): string {
  // Only undefined leads on to the endpoint; an empty text is taken as the address.
  if (url !== undefined) return url;
  if (!baseUrl) throw new CoreError('The request has no address', { kind: 'OAUTH/NO_ADDRESS' });
  return `${baseUrl}/${endpoint.replace(/^\//, '')}`;
}

function buildHeaders({ headers, axiosConfig }: OAuthRequest): AxiosHeaders {
  // Later sources win, whatever the case of the name: a caller's `content-type` replaces the JSON
  // default.
  const built = AxiosHeaders.concat(
    { 'Content-Type': 'application/json; charset=UTF-8' },
    headers,
    axiosConfig?.headers as RawAxiosHeaders | undefined,
  );
  // It guards sessions that live in cookies; here the token takes their place.
  built.delete('x-csrf-token');
  return built;
}

function authorizeSubscriptions(data: unknown, accessToken: string | null): string {
  const subscriptions = getMember(data, 'subscriptions');
  if (!isArray(subscriptions) || subscriptions.length === 0) {
    throw new Error('Subscriptions cannot be empty for authorization type in subscription');
  }
  // The list becomes the whole body; fields beside `subscriptions` are not sent.
  return JSON.stringify(
    subscriptions.map((item) => ({ ...(isObject(item) ? item : {}), access_token: accessToken })),
  );
}

function authorizeData(data: unknown, accessToken: string | null): unknown {
  // Data may come as JSON text; text that does not parse throws here.
  const fields: unknown = isString(data) ? JSON.parse(data) : data;
  return accessToken ? { ...(isObject(fields) ? fields : {}), access_token: accessToken } : fields;
}

/** What the HTTP client is to send. */
export function buildHttpRequest(
  request: OAuthRequest,
  { accessToken, tokenType }: Authorization,
): AxiosRequestConfig & { url: string } {
  const { method, authorizationType = 'header', params, axiosConfig } = request;
  const headers = buildHeaders(request);
  const dataKey = method.toUpperCase() === 'POST' ? 'data' : 'params';
  // Data in `axiosConfig` replaces `params` as a whole. `headers` stands last because it already
  // contains those of `axiosConfig`.
  const config = { url: getRequestUrl(request), method, [dataKey]: { ...params }, ...axiosConfig, headers };
  const data: unknown = config[dataKey];
  switch (authorizationType) {
    case 'header':
      // `config` holds this same headers object, so the change still reaches it.
      if (accessToken) headers.set('Authorization', `${tokenType} ${accessToken}`);
      return config;
    case 'subscription':
      return { ...config, [dataKey]: authorizeSubscriptions(data, accessToken) };
    default:
      return { ...config, [dataKey]: authorizeData(data, accessToken) };
  }
}
