import { getOAuthApiService, type TokenState } from '@/client/auth';
import {
  addChallengeInterceptors,
  addLoggerInterceptors,
  addSilenceLimit,
  limitSideQuestions,
} from '@/client/http';
import { OAUTH_MAX_REFRESH, OAUTH_URL, SKIP_LOG_5XX } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { coreKeeperAPI } from '@/foundation/page';
import { mailApiRequest } from '@/foundation/request';
import {
  createRpc,
  mailapiBackend,
  type OAuthState,
  oauthTokenHook,
  processingHook,
  type RpcClient,
} from '@/foundation/rpc';

/** The mail API's word for it. */
const tokenStatuses: Record<TokenState, string> = {
  idle: 'unknown',
  ok: 'connected',
  err: 'not_authorized',
};

function getTokenState(): OAuthState {
  const { accessToken, tokenState } = getOAuthApiService();
  return { access_token: accessToken ?? '', status: tokenStatuses[tokenState] };
}

/** The client of the mail API, authorised by the page's access token. */
export function createMailApiClient(): RpcClient {
  const { httpClientInstance } = mailApiRequest;
  limitSideQuestions(httpClientInstance);
  addSilenceLimit(httpClientInstance);
  addLoggerInterceptors(httpClientInstance);
  addChallengeInterceptors(httpClientInstance);
  // For a login page in place of an answer: the new page would meet it too, and what was typed would be gone.
  mailApiRequest.request.setup('locationReload', noop);
  mailApiRequest.on('end', (_event, record) => coreKeeperAPI(record, { log5XX: !SKIP_LOG_5XX }));

  /** Called when the API has refused the hook's token: the same one again would not help. */
  async function renewToken(callback: (state: OAuthState) => void): Promise<void> {
    await getOAuthApiService().replaceToken(tokenHook.options.access_token).catch(noop);
    callback(getTokenState());
  }
  const tokenHook = oauthTokenHook({
    provider: { auth: renewToken, getState: getTokenState },
    retries: OAUTH_MAX_REFRESH,
  });
  return createRpc(mailapiBackend({ baseUrl: `${OAUTH_URL}/api/v1/`, verbose: true }), {
    hooks: [processingHook({ retryAfter: 2000 }), tokenHook],
  });
}
