import { type AxiosInstance, isAxiosError } from 'axios';
import { onStalvoError, onStalvoSuccess } from '@/client/anti-bot';
import { networkStatus } from '@/client/network';
import { DOMAINS_WITH_STALVO, SKIP_HITS_PROTECTION, SKIP_LOG_5XX } from '@/config/constants';
import { installHttpClientChallenge429 } from '@/foundation/challenge';
import { isHttpNetworkError, NO_NETWORK_STATUS } from '@/foundation/errors';
import { cleanText } from '@/foundation/log-cleaners';
import { addHttpKeeperGqlInterceptor, addHttpKeeperInterceptor } from '@/telemetry/keeper';
import { addHttpClientLoggerInterceptor, plexoLogger } from '@/telemetry/logger';
import { getResponseStatus } from './api-error-status';
import { isOfflineResponse } from './offline-response';

export function addLoggerInterceptors(client: AxiosInstance): void {
  addHttpClientLoggerInterceptor(client, { logger: plexoLogger });
}

/** Times the requests, and reports answers of broken servers. */
export function addKeeperInterceptors(client: AxiosInstance): void {
  addHttpKeeperInterceptor(client, { log5XX: !SKIP_LOG_5XX });
}

/** The same for GraphQL requests, under the names of their operations. */
export function addKeeperGraphqlInterceptors(client: AxiosInstance): void {
  addHttpKeeperGqlInterceptor(
    client,
    { responseToStatus: getResponseStatus, sendOperationNameHeader: false },
    { log5XX: !SKIP_LOG_5XX },
  );
}

/** Lets a person prove not to be a robot where the server asks for it. */
export function addChallengeInterceptors(client: AxiosInstance): void {
  if (SKIP_HITS_PROTECTION) return;
  installHttpClientChallenge429({
    httpClientInstance: client,
    corsDomainsWithStalvo: DOMAINS_WITH_STALVO,
    onSuccess: onStalvoSuccess,
    onFail: onStalvoError,
  });
}

/** Every request tells something about the network. */
export function addNetworkStatusInterceptor(client: AxiosInstance): void {
  client.interceptors.response.use(
    (response) => {
      // Some clients take every status for an answer, this one too.
      if (response.status === NO_NETWORK_STATUS) networkStatus.reportNetworkError();
      else if (!isOfflineResponse(response)) networkStatus.reportNetworkOk();
      return response;
    },
    (failure: unknown) => {
      if (isHttpNetworkError(failure)) networkStatus.reportNetworkError();
      throw failure;
    },
  );
}

/**
 * Takes the request off its failure: it holds the token, and whoever prints a failure, such as React, prints all of it.
 * Comes last, after those who send the request again.
 */
export function addRequestRemovalInterceptor(client: AxiosInstance): void {
  client.interceptors.response.use(undefined, (failure: unknown) => {
    if (isAxiosError(failure) && failure.config) {
      const { method, url = '' } = failure.config;
      const kept = { config: { method, url: cleanText(url) }, request: undefined };
      Object.assign(failure, kept);
      if (failure.response) Object.assign(failure.response, kept);
    }
    throw failure;
  });
}
