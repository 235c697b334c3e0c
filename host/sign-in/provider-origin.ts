const PROVIDER_HOSTNAME = /^([\w-]+)\.id\.localhost$/;

/**
 * Browsers lead every name under "localhost" to this machine, so a second origin needs no second port. The name
 * carries the session, because a frame of another site gets no cookies.
 */
export function getProviderOrigin(sessionId: string, requestUrl: string): string {
  const url = new URL(requestUrl);
  url.hostname = `${sessionId}.id.localhost`;
  return url.origin;
}

/** Nothing for a request that is not meant for the provider. */
export function getProviderSession(requestUrl: string): string | undefined {
  return PROVIDER_HOSTNAME.exec(new URL(requestUrl).hostname)?.[1];
}

/** Tokens go to pages of this server alone. */
export function isOwnPageOrigin(origin: string, requestUrl: string): boolean {
  const { port } = new URL(requestUrl);
  return ['localhost', '127.0.0.1'].some((name) => origin === new URL(`http://${name}:${port}`).origin);
}
