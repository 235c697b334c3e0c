import { AxiosHeaders, type AxiosRequestConfig } from 'axios';
import type { RestProxyResult } from '@/client/http';
import { CoreError } from '@/foundation/errors';
import { hasKey, isArray, isObject, isString } from '@/foundation/guards';

/** The word before the token in the Authorization header. */
export const OAuthTokenType = { Bearer: 'Bearer', Zuntal: 'ZuntalToken' } as const;
export type OAuthTokenType = (typeof OAuthTokenType)[keyof typeof OAuthTokenType];

/** Where the token travels: in a header, in every item of a list of subscriptions, or among the data. */
export type AuthorizationType = 'header' | 'subscription' | 'param';

export interface OAuthRequest {
  method: string;
  /** Begins the names of the statistics. */
  apiPrefix: string;
  authorizationType?: AuthorizationType;
  headers?: Record<string, string>;
  /** The body of a POST, the query of everything else. */
  params?: Record<string, unknown>;
  /** Further settings of the HTTP client. They win over the others. */
  axiosConfig?: AxiosRequestConfig;
  /** Tells a refused token from other failures. */
  isTokenError?: (result: RestProxyResult) => boolean;
  /** The whole address; else `endpoint` lies under `baseUrl`, which defaults to that of the service. */
  url?: string;
  endpoint?: string;
  baseUrl?: string;
}

export interface Authorization {
  accessToken: string | null;
  tokenType: OAuthTokenType;
}

type DataKey = 'data' | 'params';

export function getRequestUrl({ url, endpoint = '', baseUrl, axiosConfig }: OAuthRequest): string {
  const address = axiosConfig?.url ?? url;
  if (address !== undefined) return address;
  if (!baseUrl) throw new CoreError('The request has no address', { kind: 'OAUTH/NO_ADDRESS' });
  return `${baseUrl}/${endpoint.replace(/^\//, '')}`;
}

/** What the HTTP client is to send. */
export function buildHttpRequest(request: OAuthRequest, authorization: Authorization): AxiosRequestConfig {
  const { method, authorizationType = 'header', axiosConfig } = request;
  const dataKey: DataKey = method.toUpperCase() === 'POST' ? 'data' : 'params';
  const headers = new AxiosHeaders({ 'Content-Type': 'application/json; charset=UTF-8' });
  headers.set(request.headers).set({ ...axiosConfig?.headers });
  // It protects sessions that live in cookies; the token takes their place here.
  headers.delete('x-csrf-token');
  const config = {
    method,
    [dataKey]: { ...request.params },
    ...axiosConfig,
    url: getRequestUrl(request),
    headers,
  };
  placeToken(config, { dataKey, authorizationType, ...authorization });
  return config;
}

interface Placement extends Authorization {
  dataKey: DataKey;
  authorizationType: AuthorizationType;
}

function placeToken(
  config: AxiosRequestConfig & { headers: AxiosHeaders },
  { dataKey, authorizationType, accessToken, tokenType }: Placement,
): void {
  const data: unknown = config[dataKey];
  if (authorizationType === 'subscription') {
    config[dataKey] = JSON.stringify(addToSubscriptions(data, accessToken));
    return;
  }
  // Without a network there may be no token yet. The request then fails for the network, as it should.
  if (!accessToken) return;
  if (authorizationType === 'header') headers(config).set('Authorization', `${tokenType} ${accessToken}`);
  else config[dataKey] = { ...readRecord(data), access_token: accessToken };
}
