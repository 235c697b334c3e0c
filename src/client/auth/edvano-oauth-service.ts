import { EDVANO_AUTH_ORIGINS } from '@/config/constants';
import { createSingleFlight } from '@/foundation/async';
import { CoreError } from '@/foundation/errors';
import { getSearchParams } from '@/navigation';
import { BaseOAuthService } from './base-oauth-service';
import { type EdvanoAuthClient, getOutsideClients } from './outside-clients';

/** The page's address names who signs in, and anybody can make an address: only known products get a token. */
function getAuthOrigin(): string | undefined {
  const origin = getSearchParams(window.location.search).auth_origin;
  return origin?.startsWith('https://') && EDVANO_AUTH_ORIGINS.includes(origin) ? origin : undefined;
}

/** Inside the education product, which embeds the calendar and knows the user. */
export class EdvanoOAuthService extends BaseOAuthService {
  private readonly client: EdvanoAuthClient | undefined;
  /** Made once; a failed one is made again for the next token. */
  private readonly _handshakeOperation = createSingleFlight(async () => {
    try {
      await this.client?.handshake();
    } catch (error) {
      this.logger.error('[EdvanoOAuthService#_handshakeOperation] auth handshake error', { error });
      throw error;
    }
  });

  constructor() {
    const authProviderUrl = getAuthOrigin();
    super({ oauthUrl: authProviderUrl });
    if (!authProviderUrl) return;
    this.client = getOutsideClients().createEdvanoClient({
      authProviderUrl,
      onError: (error) => this.logger.error('[EdvanoOAuthService#constructor] auth sdk error', { error }),
    });
  }

  protected async _fetchTokenImpl(): Promise<string> {
    if (!this.client) {
      throw new CoreError('The page was opened for an unknown product', { kind: 'OAUTH/UNKNOWN_ORIGIN' });
    }
    await this._handshakeOperation.execute();
    const answer = await this.client.request('EmbeddedCalendarOauthToken');
    if (!answer?.access_token) throw new Error('No access_token in Edvano response');
    return answer.access_token;
  }
}
