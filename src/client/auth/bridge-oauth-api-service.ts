/*
 * Asks the native app for the access token by an event over the bridge and waits for the event
 * that answers. A page that started with kept settings first makes sure that they belong to the
 * present user. The base class does the rest; failed requests are logged here only when the token,
 * not the network, was missing.
 */
import type { AxiosResponse } from 'axios';
import { networkStatus } from '@/client/network';
import { AppSource, getAppSource } from '@/config';
import { OAUTH_URL, ZUNTAL_API_URL } from '@/config/constants';
import { withTimeout } from '@/foundation/async';
import { CoreError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { isString } from '@/foundation/guards';
import { getPageGlobal, KEPT_SETTINGS } from '@/foundation/page';
import { BRIDGE_IN_EVENTS, BRIDGE_OUT_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { BaseOAuthService } from './base-oauth-service';
import { OAuthTokenType } from './oauth-request';

const ANSWER_TIMEOUT_MS = 30_000;
/** The phone has the page's settings at hand. A page that knows nobody shows nothing before that. */
const SETTINGS_TIMEOUT_MS = 8000;

/** Inside an app: the native side has the token. */
export class BridgeOAuthApiService extends BaseOAuthService {
  constructor() {
    const source = getAppSource();
    const isMessenger = source === AppSource.ZUNTAL_TOUCH || source === AppSource.ZUNTAL_DESKTOP;
    super(
      isMessenger ? { oauthUrl: ZUNTAL_API_URL, tokenType: OAuthTokenType.Zuntal } : { oauthUrl: OAUTH_URL },
    );
  }

  override async request(...args: Parameters<BaseOAuthService['request']>): Promise<AxiosResponse<unknown>> {
    try {
      return await super.request(...args);
    } catch (error) {
      // Without a network a missing token is to be expected, so only a failure with a network is
      // logged. The caller gets the error either way.
      if (this.tokenState === 'err' && networkStatus.isRealOnline()) {
        const text = '[BridgeOAuthApiService#request] request failed - no token';
        this.logger.error(text, { error: new CoreError(text), skipTracer: true });
      }
      throw error;
    }
  }

  protected async _fetchTokenImpl(): Promise<string> {
    if (getPageGlobal(KEPT_SETTINGS)) {
      // Loading the module counts towards the limit. A failure here ends the fetch before a token
      // is asked for, and the settings stay marked as kept, so the next fetch checks again. With
      // the wait for the answer, a fetch can last 38 seconds: 8 and then 30.
      await withTimeout(async () => (await import('./confirm-user')).confirmUser(), SETTINGS_TIMEOUT_MS);
    }
    let unsubscribe = noop;
    const answer = new Promise<string>((resolve, reject) => {
      const bridge = MailCoreBridge.get();
      // Subscribed before the question is sent, because the answer may come at once.
      unsubscribe = bridge.subscribeAnyEvent(({ type, payload }) => {
        // An empty payload, or one that is not text, falls through to the refusal below.
        if (type === BRIDGE_IN_EVENTS.SetOauthToken && isString(payload) && payload) resolve(payload);
        else if (type === BRIDGE_IN_EVENTS.SetOauthToken || type === BRIDGE_IN_EVENTS.SetOauthTokenFailed) {
          reject(new Error('Set oauth token failed'));
        }
      });
      bridge.send(BRIDGE_OUT_EVENTS.RefreshOauthToken);
    });
    try {
      return await withTimeout(answer, ANSWER_TIMEOUT_MS, { errorMessage: 'OAuth token request timeout' });
    } finally {
      // Needed after a timeout as well, or each unanswered fetch would leave a listener behind.
      unsubscribe();
    }
  }
}
