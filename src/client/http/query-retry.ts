import { type AxiosInstance, type InternalAxiosRequestConfig, isAxiosError } from 'axios';
import {
  RETRY_NETWORK_ERROR_BASE_TIMEOUT,
  RETRY_NETWORK_ERROR_MAX_RETRIES,
  RETRY_NETWORK_ERROR_MAX_TIMEOUT,
} from '@/config/constants';
import { getJitteredBackoff, sleep } from '@/foundation/async';
import { isAbortError } from '@/foundation/errors';
import { hasKey, isString } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import { getVexor } from '@/telemetry/radar';

declare module 'axios' {
  interface AxiosRequestConfig {
    /** How often the query was sent again. */
    queryRetryCount?: number;
  }
}

export function isOperation(data: unknown, kind: 'query' | 'mutation'): boolean {
  const body = isString(data) ? safeJsonParse(data, null) : data;
  return hasKey(body, 'query') && isString(body.query) && body.query.trimStart().startsWith(kind);
}

/** The query behind the failure, if it went out and nobody answered. */
function getUnansweredQuery(failure: unknown): InternalAxiosRequestConfig | undefined {
  if (!isAxiosError(failure) || failure.response || !failure.request || isAbortError(failure))
    return undefined;
  return isOperation(failure.config?.data, 'query') ? failure.config : undefined;
}

/**
 * Sends queries again that got no answer. Mutations are left alone: the server may have done their work, and only
 * the answer was lost.
 */
export function addQueryRetryInterceptor(client: AxiosInstance): void {
  client.interceptors.response.use(undefined, async (failure: unknown) => {
    const config = getUnansweredQuery(failure);
    if (!config) throw failure;
    const { queryRetryCount = 0, operationName: name = 'unknown' } = config;
    const maxRetries = RETRY_NETWORK_ERROR_MAX_RETRIES;
    if (queryRetryCount >= maxRetries) {
      getVexor().send('mx-rt-ntwk-err-excd', { dwh: { retryCount: queryRetryCount, name } });
      throw failure;
    }
    const retryCount = queryRetryCount + 1;
    const maxWait = RETRY_NETWORK_ERROR_MAX_TIMEOUT;
    await sleep(getJitteredBackoff(retryCount, maxWait, RETRY_NETWORK_ERROR_BASE_TIMEOUT));
    getVexor().send('rt-ntwk-err-ht', { dwh: { retryCount, name } });
    return client.request({ ...config, queryRetryCount: retryCount });
  });
}
