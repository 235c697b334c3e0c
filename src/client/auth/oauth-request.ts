import type { AxiosRequestConfig } from 'axios';
import type { RestProxyResult } from '@/client/http';

/** The word before the token in the Authorization header. */
export const OAuthTokenType = { Bearer: 'Bearer', Zuntal: 'ZuntalToken' } as const;
export type OAuthTokenType = (typeof OAuthTokenType)[keyof typeof OAuthTokenType];

export interface OAuthRequest {
  /** A POST sends `params` as its body, everything else as the query. */
  method: string;
  params?: Record<string, unknown>;
  /** Begins the names of the statistics. */
  apiPrefix: string;
  /** Where the token travels: in the header, in every item of the list `subscriptions`, or among the data. */
  authorizationType?: 'header' | 'subscription' | 'param';
  headers?: Record<string, string>;
  /** Further settings of the HTTP client, which win over the others. */
  axiosConfig?: AxiosRequestConfig;
  /** Only a refused token repeats it: its body is large, and an answer that is lost may have left a copy. */
  isSentOnce?: boolean;
  /** Tells a refused token from other failures. */
  isTokenError?: (result: RestProxyResult) => boolean;
  /** The whole address. Without it `endpoint` lies under `baseUrl`, by default that of the service. */
  url?: string;
  endpoint?: string;
  baseUrl?: string;
}
