/**
 * Fetches the remote configuration and turns success and failure alike into a result: `data` from
 * the answer, or `null` together with the `error`. One timer limits the whole exchange, the
 * reading of the body included.
 */
const path = '/api/v1/utils/ostrel';
/** The page shows nothing until the answer is there. */
const timeoutMs = 5000;

interface RemoteConfigurationRequest {
  params: { account: string; config_id: string; c_page_url: string };
  appName: string;
  logger: Pick<Console, 'warn'>;
}

/** The client of the remote-configuration service. It never rejects. */
export async function fetchRemoteConfiguration({
  params,
  appName,
  logger,
}: RemoteConfigurationRequest): Promise<{ data: unknown; error?: unknown }> {
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), timeoutMs);
  try {
    const query = new URLSearchParams({ ...params, app: appName });
    const response = await fetch(`${path}?${query}`, { signal: controller.signal });
    // `fetch` resolves for a 404 or a 500 too.
    if (!response.ok) throw new Error(`The remote configuration answered ${response.status}`);
    // Without `await`, a body that is not JSON would reject past the `catch`, and the timer would
    // be cleared too early.
    return { data: await response.json() };
  } catch (error) {
    logger.warn('[fetchRemoteConfiguration] failed', error);
    return { data: null, error };
  } finally {
    clearTimeout(timer);
  }
}
