/*
 * Asks the intranet for event details and call links through one client that is loaded on first
 * use. Requests wait until initIntranetApi has supplied the base path and the token hook. In oauth
 * mode that hook adds the page's access token to requests and reacts to a 401 by having the token
 * replaced.
 */
import { getOAuthApiService } from '@/client/auth';
import { INTRANET_API_AUTH_TYPE, INTRANET_API_PATH } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { hasKey } from '@/foundation/guards';
import { createRpcHook, type RpcResponse } from '@/foundation/rpc';
import { createLateRestClient } from './late-rest-client';

interface TokenHookOptions {
  getAccessToken: () => string | null;
}

const accessTokenHook = createRpcHook<TokenHookOptions>(
  'oauth/authorization-via-access-token',
  { getAccessToken: () => null },
  ({ getAccessToken }) => ({
    pre(request) {
      const accessToken = getAccessToken();
      if (accessToken) request.headers.Authorization = `Bearer ${accessToken}`;
      return request;
    },
    async post(answer, request, client) {
      const refused = getAccessToken();
      // The hasNewToken mark limits this to one retry: a second 401 goes back to the caller
      // instead of looping. Without a token there is nothing to replace, so that answer is passed
      // on too.
      if (answer.status !== 401 || !refused || request.hasNewToken) return answer;
      // A failed replacement is swallowed, so the caller gets the retry's answer rather than this
      // error.
      await getOAuthApiService().replaceToken(refused).catch(noop);
      return client.retry({ ...request, hasNewToken: true });
    },
  }),
);

const client = createLateRestClient();

/** Calls made before start-up came here wait for it. */
export function initIntranetApi(): void {
  client.init(INTRANET_API_PATH, [accessTokenHook({ getAccessToken: getOAuthAccessToken })]);
}

/** Null where the session's cookie alone opens the intranet. */
export function getOAuthAccessToken(): string | null {
  return INTRANET_API_AUTH_TYPE === 'oauth' ? getOAuthApiService().accessToken : null;
}

/** What the intranet knows of an event; status 404 when nothing. */
export async function fetchEventInfo(query: Record<string, unknown>): Promise<RpcResponse> {
  return (await client.get()).get('calendars/event/info/', query);
}

export async function fetchTesmarCallLink(): Promise<RpcResponse> {
  return (await client.get()).get('confroom/api/get_tesmar_call_link/');
}

/** The intranet may refuse inside a successful answer. */
export function isForbiddenResponse(value: unknown): boolean {
  return hasKey(value, 'status') && value.status === 403;
}
