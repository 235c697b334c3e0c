import { isServerAway } from '@/client/http';
import { networkStatus } from '@/client/network';
import { OAUTH_MAX_REFRESH, OAUTH_REFRESH_DELAY, OAUTH_REFRESH_MAX_DELAY } from '@/config/constants';
import { withRetry } from '@/foundation/async';

/**
 * Sends a change as patiently as any other request. But it is not the same request that goes out after a gap: each attempt
 * first looks what others have done since the one before. `isSent` says whether this one has come to a change: what only
 * asks has been patient by itself.
 */
export function sendPatiently<T>(attempt: () => Promise<T>, isSent: () => boolean): Promise<T> {
  const begunAt = Date.now();
  const send = withRetry(attempt, {
    maxRetries: OAUTH_MAX_REFRESH,
    baseWait: OAUTH_REFRESH_DELAY,
    maxWait: OAUTH_REFRESH_MAX_DELAY,
    isRetryable: (failure) =>
      isSent() &&
      isServerAway(failure) &&
      networkStatus.isRealOnline() &&
      Date.now() - begunAt < OAUTH_REFRESH_MAX_DELAY,
    formatError: ({ cause }) => {
      throw cause;
    },
  });
  return send(undefined);
}
