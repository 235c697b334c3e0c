import type { AxiosInstance, AxiosResponse } from 'axios';
import { hasKey, isHttpClientError } from '@/foundation/guards';
import { type Challenge429Options, getSolutionFor, isHandledHost, SOLUTION_HEADER } from './challenge-hosts';
import { handleChallenge429 } from './handle-challenge';
import { getRequestHost } from './request-host';

declare module 'axios' {
  interface AxiosRequestConfig {
    /** Set on a request that was sent again after a challenge: a second challenge goes to the caller. */
    isChallengeRepeat?: boolean;
  }
}

export interface HttpClientChallenge429Options extends Challenge429Options {
  httpClientInstance: AxiosInstance;
}

/** Adds solutions to the instance's requests, and repeats a request once when its challenge was solved. */
export function installHttpClientChallenge429({
  httpClientInstance,
  ...options
}: HttpClientChallenge429Options): void {
  httpClientInstance.interceptors.request.use((config) => {
    const host = getRequestHost(config);
    if (!isHandledHost(options, host)) return config;
    const solution = getSolutionFor(options, host);
    if (solution) config.headers.set(SOLUTION_HEADER, solution);
    return config;
  });

  /** The repeated request's outcome, or nothing when there is nothing to repeat. */
  async function repeatSolved(answer: AxiosResponse): Promise<AxiosResponse | null> {
    if (answer.config.isChallengeRepeat || !(await handleChallenge429(answer, options))) return null;
    return httpClientInstance.request({ ...answer.config, isChallengeRepeat: true });
  }

  httpClientInstance.interceptors.response.use(
    async (answer) => (await repeatSolved(answer)) ?? answer,
    async (failure: unknown) => {
      const answer = isHttpClientError(failure) ? failure.response : undefined;
      const repeated = isAxiosResponse(answer) ? await repeatSolved(answer) : null;
      if (repeated) return repeated;
      throw failure;
    },
  );
}

function isAxiosResponse(value: unknown): value is AxiosResponse {
  return hasKey(value, 'config');
}
