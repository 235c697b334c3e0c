/*
 * Gets the access token through the provider's sign-in SDK. The constructor sets the SDK up and
 * starts the first fetch, which later callers join while it runs. Whatever goes wrong takes one
 * path: it is logged, told to the app over the bridge, and, for a fetch, thrown to the base class.
 */
import { getCurrentUserEmail } from '@/client/user';
import { OAUTH_CLIENT_ID, OAUTH_HOST, OAUTH_URL } from '@/config/constants';
import { CoreError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { MailCoreBridge } from '@/storage/bridge';
import { getVexor } from '@/telemetry/radar';
import { BaseOAuthService } from './base-oauth-service';
import { type AuthAnswer, getOutsideClients, type LoginSdk } from './outside-clients';

/** What the calendar asks leave for. */
export const OAUTH_SCOPES: readonly string[] = [
  'calls.api',
  'mail.api.contacts_smart',
  'mail.api.helpers',
  'mail.api.helpers.update',
  'mail.api.helpers.remove',
  'userinfo',
  'calendar.events.create',
  'calendar.events.update',
  'calendar.events.delete',
  'pingra.api.v2.setsettings',
  'cloud.openapi.dnd',
  'cloud.openapi.dnd.zip.weblink',
  'mail.api.users.not_exists',
];

/** In a browser, with the sign-in of the account provider. */
export class MailOAuth2ApiService extends BaseOAuthService {
  /**
   * Set right after `super()` returns, so `init` can already use it.
   */
  private readonly sdk: LoginSdk = getOutsideClients().loginSdk;

  constructor() {
    super({ oauthUrl: OAUTH_URL });
    this.init();
  }

  private init(): void {
    this.sdk.init({
      clientId: OAUTH_CLIENT_ID,
      scopes: OAUTH_SCOPES,
      login: getCurrentUserEmail() || undefined,
      onunavailable: () => this.reportAuthError('[MailOAuth2ApiService#init] oauth unavailable'),
    });
    this.sdk.setOAuthHost(OAUTH_HOST);
    // Comes last, so that the SDK has its settings and host before it is asked to sign in. The
    // failure may be dropped here: the base class has logged it and keeps it in `tokenState`.
    this.fetchToken().catch(noop);
  }

  protected async _fetchTokenImpl(): Promise<string> {
    // The promise resolves for refusals too; the status tells them apart.
    const { status, access_token: token } = await new Promise<AuthAnswer>((resolve) =>
      this.sdk.auth(resolve),
    );
    // Being connected without a token counts as a failure.
    if (status === 'connected' && token) return token;
    const error = this.reportAuthError('[MailOAuth2ApiService#_fetchTokenImpl] auth failed', { status });
    getVexor().send(`oauth-token_resp_code_${status}`);
    throw error;
  }

  /** The app that may host the page signs its user in again. */
  private reportAuthError(text: string, detail?: object): CoreError {
    const error = new CoreError(text, { detail });
    this.logger.error(text, { error, skipTracer: true });
    // Sent both when the SDK is unavailable and when a sign-in fails.
    MailCoreBridge.get().sendAuthError();
    return error;
  }
}
