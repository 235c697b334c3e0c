import { getMember, isFunction } from '@/foundation/guards';
import { countRenewal, createRpcHook, INFO_MARK, replaceRequestData, WARNING_MARK } from './rpc-hook';

export interface OAuthState {
  /** "connected" comes with a token. */
  status: string;
  access_token?: string;
}

type OAuthRequest = (callback: (state: OAuthState) => void) => unknown;

type OAuthProvider = OAuthRequest | { auth: OAuthRequest; getState?: () => OAuthState };

export interface OAuthTokenHookOptions {
  access_token?: string;
  provider?: OAuthProvider;
  /** The refusal with this number in a row goes to the caller. */
  retries: number;
}

function authorize(provider: OAuthProvider): Promise<OAuthState> {
  return new Promise((resolve, reject) => {
    const finish = (state: OAuthState) => (state.status === 'connected' ? resolve(state) : reject(state));
    if (typeof provider === 'function') provider(finish);
    else provider.auth(finish);
  });
}

/** Asks the provider for a new access token when the API refuses the old one, and sends the request again. */
export const oauthTokenHook = createRpcHook<OAuthTokenHookOptions>(
  'oauth/token',
  { retries: 3 },
  (options, log) => {
    const { provider, retries } = options;
    if (!provider) throw new Error('OAuth2 provider not defined');
    if (!isFunction(provider) && 'getState' in provider) {
      options.access_token = provider.getState?.().access_token || options.access_token;
    }
    /** Refusals in a row, as far as each started an authorisation. */
    let attempt = 0;
    let running: Promise<OAuthState> | undefined;

    return {
      pre(request) {
        replaceRequestData(options, request.data, 'access_token', log);
        return request;
      },
      async post(answer, request, client) {
        if (answer.status !== 403 || (answer.body !== 'token' && answer.body !== 'user')) {
          // Only an accepted token ends the series: a renewal may succeed while the server keeps refusing.
          attempt = 0;
          return answer;
        }
        if (!running) {
          log.add(`${INFO_MARK}OAuth2 Auth State request`);
          attempt += 1;
          running = authorize(provider);
        }
        const authorization = running;
        try {
          if (attempt >= retries || !countRenewal(request)) {
            log.add(`${WARNING_MARK}OAuth2 AuthState Too many attempts (no retry)`, { attempt, retries });
            attempt = 0;
            // Nobody waits for it any more.
            authorization.catch(() => undefined);
            return answer;
          }
          const { status, access_token } = await authorization;
          log.add('✅  OAuth2 AuthState', { status });
          options.access_token = access_token;
        } catch (state) {
          if (attempt >= retries) {
            log.add(`${WARNING_MARK}OAuth2 AuthState failed`, {
              status: getMember(state, 'status'),
            });
            attempt = 0;
            return answer;
          }
        } finally {
          if (running === authorization) running = undefined;
        }
        return client.retry(request);
      },
    };
  },
);
