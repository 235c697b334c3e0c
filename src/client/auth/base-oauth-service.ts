import type { AxiosResponse } from 'axios';
import { getRestProxy, isSilence } from '@/client/http';
import { networkStatus } from '@/client/network';
import {
  OAUTH_MAX_REFRESH,
  OAUTH_REFRESH_DELAY,
  OAUTH_REFRESH_MAX_DELAY,
  OAUTH_TOKEN_FETCH_ATTEMPT_DELAY,
  OAUTH_TOKEN_SKIP_TOKEN_FETCH_IN_OFFLINE,
} from '@/config/constants';
import {
  createSingleFlight,
  type RetryControls,
  type RetryOptions,
  singleFlight,
  TimeoutError,
  withRetry,
} from '@/foundation/async';
import {
  AbortedByController,
  CoreError,
  isAbortError,
  isNetworkError,
  isTokenErrorResponse,
  markNetworkError,
} from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { isApiAddress } from './api-address';
import { buildHttpRequest } from './build-http-request';
import { type OAuthRequest, OAuthTokenType } from './oauth-request';
import { FetchTokenError, InvalidTokenError } from './token-errors';

/** "idle" until the first fetch has ended. */
export type TokenState = 'idle' | 'ok' | 'err';

export interface TokenAccess {
  /** Null only without a network, before any token was fetched. */
  accessToken: string | null;
  /** Says that the server refused the token, so that the call is made once more with a new one. */
  throwTokenError: (cause?: unknown) => never;
}

export interface OAuthServiceSettings {
  /** The API that endpoints belong to. */
  oauthUrl?: string;
  tokenType?: OAuthTokenType;
}

/** A request on its way through its attempts. */
interface RunningRequest {
  readonly request: OAuthRequest;
  /** Of the last attempt. */
  token?: string | null;
  failure?: unknown;
}

type RequestRetryOptions = RetryOptions<AxiosResponse<unknown>>;

const FOREIGN_ADDRESS = 'OAUTH/FOREIGN_ADDRESS';

let runningRequests = 0;

/** A request is on its way, or will be sent again. A page that ended now might take somebody's change along. */
export function isSending(): boolean {
  return runningRequests > 0;
}

function throwTokenError(cause?: unknown): never {
  throw new InvalidTokenError('throwTokenError call', cause);
}

function isTokenFailure(error: unknown): boolean {
  return InvalidTokenError.is(error) || FetchTokenError.is(error);
}

function isHostSilent(failure: unknown): boolean {
  return FetchTokenError.is(failure) && TimeoutError.is(failure.cause);
}

/**
 * Owns the page's access token: fetches it, shares one fetch among all who wait, renews it when the server refuses
 * it, and sends authorised requests. Where a new token comes from is up to each host.
 */
export abstract class BaseOAuthService {
  readonly oauthUrl: string | undefined;
  readonly tokenType: OAuthTokenType;
  protected readonly logger = AppLogger.scope({ tracer: { skipTracer: true, issueKey: 'oauth' } });
  private _accessToken: string | null = null;
  private _tokenState: TokenState = 'idle';
  /** Until then the last fetch answers everybody, also who asks for a new token: a burst costs one fetch. */
  private _fetchTokenOperationExpiresAt = 0;
  private readonly _fetchTokenOperation = createSingleFlight(() => this.runFetch(), { clearOnError: false });
  private readonly _refreshToken = singleFlight(() => this.runRefresh());
  private readonly _request = withRetry(
    (running: RunningRequest, controls: RetryControls) => this.runAttempt(running, controls),
    {
      maxRetries: OAUTH_MAX_REFRESH,
      baseWait: OAUTH_REFRESH_DELAY,
      maxWait: OAUTH_REFRESH_MAX_DELAY,
      operationName: 'oauth request',
      formatError: ({ cause }) => {
        throw cause;
      },
    },
  );
  private isTokenHidden = false;

  constructor({ oauthUrl, tokenType = OAuthTokenType.Bearer }: OAuthServiceSettings = {}) {
    this.oauthUrl = oauthUrl;
    this.tokenType = tokenType;
  }

  get tokenState(): TokenState {
    return this._tokenState;
  }

  /** The last token that was fetched, null before the first. */
  get accessToken(): string | null {
    return this.isTokenHidden ? 'invalid' : this._accessToken;
  }

  /** For developers: every request is refused while this is on. */
  readonly toggleOauthTokenInvalid = (isInvalid: boolean): void => {
    this.isTokenHidden = isInvalid;
  };

  /** The present token; only without one a new one is asked for. */
  fetchToken(): Promise<string | null> {
    return this.getToken(false);
  }

  /** A new token. */
  refreshToken(): Promise<string | null> {
    return this.getToken(true);
  }

  /** The token that follows a useless one. Somebody else may have renewed it by now: then theirs will do. */
  async replaceToken(useless: string | null | undefined): Promise<string | null> {
    const isReplaced = this._tokenState === 'ok' && this.accessToken !== useless;
    return isReplaced ? this.accessToken : this._refreshToken();
  }

  /** Sends the request with the token; again after a failure, with a new token if that was the reason. */
  async request(request: OAuthRequest, options?: RequestRetryOptions): Promise<AxiosResponse<unknown>> {
    runningRequests += 1;
    try {
      return await this._request({ request }, options);
    } finally {
      runningRequests -= 1;
    }
  }

  /** Hands the token to the function, and a new one once more when the first was refused. */
  withToken<A extends unknown[], T>(
    run: (access: TokenAccess, ...args: A) => T | PromiseLike<T>,
  ): (...args: A) => Promise<T> {
    return async (...args) => {
      let token: string | null = null;
      try {
        token = await this._fetchTokenOperation.execute();
        return await run({ accessToken: token, throwTokenError }, ...args);
      } catch (error) {
        if (!isTokenFailure(error)) throw error;
        return run({ accessToken: await this.replaceToken(token), throwTokenError }, ...args);
      }
    };
  }

  protected abstract _fetchTokenImpl(): Promise<string>;

  private async getToken(isNew: boolean): Promise<string | null> {
    if (OAUTH_TOKEN_SKIP_TOKEN_FETCH_IN_OFFLINE && networkStatus.isRealOffline()) return this._accessToken;
    const { clear, execute, getPromise, getPromiseStatus } = this._fetchTokenOperation;
    const shared = getPromise();
    if (shared && (getPromiseStatus() === 'pending' || Date.now() < this._fetchTokenOperationExpiresAt)) {
      return shared;
    }
    if (isNew || getPromiseStatus() === 'rejected') clear();
    return execute();
  }

  private async runFetch(): Promise<string> {
    this.logger.debug('[BaseOAuthService#_fetchTokenOperation] call');
    try {
      const token = await this._fetchTokenImpl();
      this.logger.info('[BaseOAuthService#_fetchTokenOperation] success');
      this._accessToken = token;
      this._tokenState = 'ok';
      return token;
    } catch (error) {
      this._tokenState = 'err';
      this.logger.error('[BaseOAuthService#_fetchTokenOperation] error', { error });
      getVexor().send('fetch_token_failed', { rlog: 'clnd_oauth_err', rlog_message: error });
      // The calendar's server has not been asked. Without a network the host often gets no token, and then the device answers.
      throw markNetworkError(new FetchTokenError(error), true);
    } finally {
      this._fetchTokenOperationExpiresAt = Date.now() + OAUTH_TOKEN_FETCH_ATTEMPT_DELAY;
    }
  }

  private async runRefresh(): Promise<string | null> {
    this.logger.debug('[BaseOAuthService#_refreshToken] call');
    // The last fetch may be a moment old, but its outcome has just proved useless.
    this._fetchTokenOperationExpiresAt = 0;
    try {
      const token = await this.refreshToken();
      this.logger.info('[BaseOAuthService#_refreshToken] success');
      return token;
    } catch (error) {
      this.logger.error('[BaseOAuthService#_refreshToken] error', { error });
      getVexor().send('refresh_token_failed', { rlog: 'clnd_oauth_err', rlog_message: error });
      throw error;
    }
  }

  private async runAttempt(
    running: RunningRequest,
    controls: RetryControls,
  ): Promise<AxiosResponse<unknown>> {
    const former = running.failure;
    try {
      // Given up while it waited for its turn.
      if (running.request.axiosConfig?.signal?.aborted) throw new AbortedByController();
      if (isTokenFailure(former)) await this.replaceToken(running.token).catch(noop);
      return await this._transportCall(running);
    } catch (failure) {
      const isFinal = running.request.isSentOnce && !isTokenFailure(failure);
      // One more try tells a dead connection from a dead network. Any further one would keep the user from knowing, and so
      // would one more question to a host that has had its time for the token.
      const isDead =
        (isSilence(failure) && isSilence(former)) ||
        isHostSilent(failure) ||
        (isNetworkError(failure) && networkStatus.isRealOffline());
      if (isFinal || isDead || isAbortError(failure) || CoreError.findByKind(failure, FOREIGN_ADDRESS))
        controls.cancelRetry();
      running.failure = failure;
      // A phone that wakes has an old token, and often loses all attempts but the last before there is a network.
      if (former && !isTokenFailure(former) && InvalidTokenError.is(failure))
        return this.runAttempt(running, controls);
      throw failure;
    }
  }

  private async _transportCall(running: RunningRequest): Promise<AxiosResponse<unknown>> {
    const { request } = running;
    const { apiPrefix, isTokenError = isTokenErrorResponse } = request;
    running.token = undefined;
    await this.fetchToken();
    const { accessToken, tokenType, oauthUrl } = this;
    running.token = accessToken;
    const baseUrl = request.baseUrl ?? oauthUrl;
    const config = buildHttpRequest({ ...request, baseUrl }, { accessToken, tokenType });
    if (!isApiAddress(config.url, oauthUrl)) {
      throw new CoreError('The token may not go to this address', { kind: FOREIGN_ADDRESS });
    }
    const result = await getRestProxy().call(apiPrefix, config);
    if (isTokenError(result)) {
      const error = new InvalidTokenError('access token denied', result.error);
      this.logger.error('[BaseOAuthService#_transportCall] invalid token error', { error });
      throw error;
    }
    if (!result.ok) throw result.error;
    return result.response;
  }
}
