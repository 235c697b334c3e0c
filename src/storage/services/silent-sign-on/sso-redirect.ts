import { sleep } from '@/foundation/async';
import { allowLeavingFor } from '@/foundation/links';
import type { AuthTokens } from './get-auth-loop';
import { SSO_RETRY_COUNT_PARAM } from './sso-retry-state';

/** Nothing else should be tried while the page unloads. */
const UNLOAD_WAIT_MS = 100_000;

/** The server sets the session and sends the browser back to `page`, or to `fail` when it cannot. */
export function createSsoRedirect({ baseUrl }: { baseUrl: string }): (tokens: AuthTokens) => Promise<void> {
  return async ({ silentToken, actToken, retryCount }) => {
    const page = new URL(location.href);
    page.searchParams.delete(SSO_RETRY_COUNT_PARAM);
    const fail = new URL(page.href);
    fail.searchParams.set(SSO_RETRY_COUNT_PARAM, String(retryCount));

    const endpoint = new URL(`${baseUrl}/api/v1/silent_auth/sso`, location.origin);
    endpoint.search = new URLSearchParams({
      silent_token: silentToken,
      act_token: actToken,
      page: page.href,
      fail: fail.href,
    }).toString();
    location.replace(allowLeavingFor(endpoint.href));
    await sleep(UNLOAD_WAIT_MS);
  };
}
