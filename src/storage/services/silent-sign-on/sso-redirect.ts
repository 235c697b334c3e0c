import { sleep } from '@/foundation/async';
import { allowLeavingFor } from '@/foundation/links';
import type { AuthTokens } from './get-auth-loop';
import { SSO_RETRY_COUNT_PARAM } from './sso-retry-state';

/** Nothing else should be tried while the page unloads. */
const UNLOAD_WAIT_MS = 100_000;

interface SsoServer {
  baseUrl: string;
}

/** There the server sets the session and sends the browser back to `page`, or to `fail` when it cannot. */
function getSsoAddress({ baseUrl }: SsoServer, { silentToken, actToken, retryCount }: AuthTokens): string {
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
  return endpoint.href;
}

export async function redirectToSso(server: SsoServer, tokens: AuthTokens): Promise<void> {
  location.replace(allowLeavingFor(getSsoAddress(server, tokens)));
  await sleep(UNLOAD_WAIT_MS);
}

/** For a page that has to stay. The session comes with the answer; what else that says cannot be read here. */
export async function signOnInPlace(server: SsoServer, tokens: AuthTokens): Promise<void> {
  await fetch(getSsoAddress(server, tokens), { mode: 'no-cors', credentials: 'include' });
}
