/*
 * Gets the access token from the superapp's client, which talks over the host's bridge, and leaves
 * sharing, renewal and sending to the base class. Building the service starts the first fetch at
 * once. Each answer of the client is passed on to the host and counted before the token is
 * returned or the error thrown.
 */
import { getHttpInstances } from '@/client/http';
import { BRALDEN_SUPERAPP_RESOURCE, OAUTH_URL } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { BaseOAuthService } from './base-oauth-service';
import { type BraldenAuthClient, getOutsideClients } from './outside-clients';

/** Inside the Bralden superapp. Its requests give their whole address. */
export class BraldenSuperappOAuthService extends BaseOAuthService {
  private readonly client: BraldenAuthClient;

  constructor() {
    // No address is set here, so a request with only an `endpoint` and no `baseUrl` fails with
    // OAUTH/NO_ADDRESS.
    super();
    const { createBraldenClient, braldenSuperappBridge } = getOutsideClients();
    const logger = AppLogger.scope({ prefix: '[BRALDENSA_AUTH]', tracer: { issueKey: 'braldensa-auth' } });
    this.client = createBraldenClient({
      bridge: braldenSuperappBridge,
      resource: BRALDEN_SUPERAPP_RESOURCE,
      apiUrl: OAUTH_URL,
      logger: logger.toSimpleLogger(),
      httpClient: getHttpInstances().base,
    });
    // Nobody waits for this: `init` catches its own failure, and requests made meanwhile join the
    // same fetch.
    void this.init();
  }

  private async init(): Promise<void> {
    try {
      await this.fetchToken();
      countSuccess('bralden_sa_fetch_token_suc');
    } catch (error) {
      this.reportFailure('bralden_sa_oauth_init_fail', error);
    }
  }

  protected async _fetchTokenImpl(): Promise<string> {
    const { ok, data, error } = await this.client.getAccessToken();
    // Comes before the branch, so that the host hears of a failure too. An `ok` without data
    // counts as one.
    tellHost(ok && Boolean(data));
    if (ok && data) {
      countSuccess('bralden_sa_oauth_get_access_suc');
      return data.access_token;
    }
    this.reportFailure('bralden_sa_oauth_get_access', error);
    // The base class wraps this as the cause of its FetchTokenError.
    throw error;
  }

  private reportFailure(name: string, error: unknown): void {
    getVexor().send(name, { rlog: 'bralden_superapp_error', rlog_message: error });
    this.logger.tracer.error(error, name);
  }
}

function countSuccess(name: string): void {
  getVexor().send(name, { rlog: 'bralden_superapp_success' });
}

/** The host takes its own loading screen away. */
function tellHost(ok: boolean): void {
  getOutsideClients().braldenSuperappBridge.send('LoadingCompleted', { ok }).catch(noop);
}
