/*
 * Keeps the settings until a token is asked for, then loads the real SDK, creates it with them and
 * passes each request on. Settings given after the SDK has been created do not reach it.
 */
import type { LoginSdk } from '@/client/auth';
import { OAUTH_HOST, RADAR_STAT_UPDATE_URL } from '@/config/constants';
import { AppLogger } from '@/telemetry/logger';
import { engagementRegistry } from './engagement-registry';

/** Stands for the browser's sign-in, whose code is fetched when the first token is needed. */
export function createLazyLoginSdk(): LoginSdk {
  let options: Parameters<LoginSdk['init']>[0] | undefined;
  let host = OAUTH_HOST;
  let loading: Promise<LoginSdk> | undefined;

  async function load(): Promise<LoginSdk> {
    const { OAuthLoginSdk } = await engagementRegistry.loadLoginSdk();
    const sdk = new OAuthLoginSdk({ host, pixelUrl: RADAR_STAT_UPDATE_URL });
    if (options) sdk.init(options);
    return sdk;
  }

  return {
    init: (given) => {
      // The first options win, whereas the last host set before creation counts.
      options ??= given;
    },
    setOAuthHost: (given) => {
      host = given;
    },
    auth: (callback) => {
      // Requests made during the load share it.
      loading ??= load();
      loading
        .then((sdk) => sdk.auth(callback))
        .catch((error: unknown) => {
          // Forgetting the failed promise lets the next request try again.
          loading = undefined;
          AppLogger.get().error('[createLazyLoginSdk] failed to load the sign-in', { error });
          callback({ status: 'not_authorized', access_token: null });
        });
    },
  };
}
