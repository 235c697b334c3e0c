/*
 * Gets the silent token and the page's own token, hands both to `onSuccess`, and starts over after
 * a failure until that succeeds or the signal aborts. Each round waits for the network if it is
 * known to be down, then for a backoff that depends on the retry count, then tries under a
 * time-out. Failures reach `onFail` reduced to code and reason; the loop itself never gives up, so
 * a caller that wants an end has to abort.
 */
import { createOpenPromise, getJitteredBackoff, sleep, untilAborted, withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import type { NetworkState } from '@/storage/db';
import {
  type AuthFailure,
  GetAuthFailReason,
  LOCAL_REFUSAL_CODE,
  SsoDisabledReason,
  toAuthFailure,
} from './auth-failure';

export interface AuthTokens {
  silentToken: string;
  actToken: string;
  retryCount: number;
}

type Network = Pick<NetworkState, 'isOnline' | 'on'>;

interface GetAuthLoopOptions<T> {
  /** The empty text says that silent sign-on is switched off. */
  getSilentToken: () => Promise<string | null | undefined>;
  getAuthCSRFToken: () => Promise<string | null | undefined>;
  sendRemoteLog?: (event: { name: string; params: Record<string, unknown> }) => void;
  networkStatus?: Network;
  requestTimeoutMs?: number;
  maxBackoffMs?: number;
  backoffIncMs?: number;
  onSuccess: (tokens: AuthTokens) => Promise<T>;
  onFail: (failure: { retryCount: number; error: AuthFailure }) => void;
  signal: AbortSignal;
  initialRetryCount: number;
}

/**
 * Puts code and reason on the error itself, where `toAuthFailure` finds them again in the loop's
 * `catch`.
 */
function createFailure(failure: AuthFailure): Error {
  return Object.assign(new Error(failure.reason), failure);
}

async function waitForNetwork(network: Network, signal: AbortSignal): Promise<void> {
  const { promise, resolve } = createOpenPromise();
  const unsubscribe = network.on((isOnline) => isOnline && resolve());
  // An abort ends the wait as well; its rejection is swallowed so that the listener is removed
  // either way.
  await untilAborted(signal, () => promise).catch(noop);
  unsubscribe();
}

async function getTokens({ getSilentToken, getAuthCSRFToken }: GetAuthLoopOptions<unknown>) {
  const rethrow = (error: unknown): never => {
    // Without a reason the code is dropped too: `{ code: '40000' }` becomes just
    // `getauth-unknown`.
    const failure = toAuthFailure(error);
    throw createFailure(failure.reason === undefined ? { reason: GetAuthFailReason.Unknown } : failure);
  };
  const silentToken = await getSilentToken().catch(rethrow);
  // At once: the page's own token may take longer than the try lasts, and the time-out would hide this reason.
  if (silentToken === '')
    throw createFailure({ code: LOCAL_REFUSAL_CODE, reason: SsoDisabledReason.SsoDisabled });
  const actToken = await getAuthCSRFToken().catch(rethrow);
  if (!silentToken) throw createFailure({ reason: GetAuthFailReason.NoSilentToken });
  if (!actToken) throw createFailure({ reason: GetAuthFailReason.NoActToken });
  return { silentToken, actToken };
}

/** Tries for both tokens until `onSuccess` has taken them, and gives its answer; nothing when it is aborted. */
export async function runGetAuthLoop<T>(options: GetAuthLoopOptions<T>): Promise<T | undefined> {
  const {
    networkStatus,
    signal,
    requestTimeoutMs = 15_000,
    maxBackoffMs = 30_000,
    backoffIncMs = 3000,
  } = options;
  const log = (name: string, params: Record<string, unknown> = {}) =>
    options.sendRemoteLog?.({ name, params: { logLevel: 'info', ...params } });
  let retryCount = options.initialRetryCount;

  while (!signal.aborted) {
    if (networkStatus && !networkStatus.isOnline()) {
      log('zuntal-auth-wait-network');
      await waitForNetwork(networkStatus, signal);
      if (signal.aborted) break;
      // Failures from before the outage say nothing about the network that is back.
      retryCount = 0;
    }
    retryCount += 1;
    log('zuntal-auth-try', { retryCount });
    await sleep(getJitteredBackoff(retryCount, maxBackoffMs, backoffIncMs));
    if (signal.aborted) break;

    try {
      // The time-out only stops the waiting: requests already sent run on, and their late answer
      // is ignored.
      const tokens = await withTimeout(getTokens(options), requestTimeoutMs, {
        createError: () => createFailure({ reason: GetAuthFailReason.Timeout }),
      });
      if (signal.aborted) break;
      log('zuntal-getauth-success', { retryCount });
      // Awaited here so that a rejection of `onSuccess` counts as a failed try and leads to
      // another round. The time-out does not cover it.
      return await options.onSuccess({ ...tokens, retryCount });
    } catch (failure) {
      if (signal.aborted) break;
      const error = toAuthFailure(failure);
      log(error.reason ?? GetAuthFailReason.Unknown, {
        retryCount,
        requestTimeoutMs,
        error,
        logLevel: 'error',
      });
      options.onFail({ retryCount, error });
    }
  }
  return undefined;
}
