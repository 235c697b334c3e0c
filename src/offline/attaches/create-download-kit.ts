/*
 * Builds the three objects through which attachments are saved, opened and measured: an SDK over a
 * bridge, a token provider and an analytics sender. Config constants choose the bridge, the
 * backoff limits and whether tokens and analytics are in use. The token provider is handed
 * functions rather than a token, so it can ask again later, and analytics is tied to the SDK
 * before the three are returned.
 */
import { getOAuthApiService } from '@/client/auth';
import { networkStatus } from '@/client/network';
import { AttachesBridgeType } from '@/config';
import {
  OFFLINE_ATTACHES_ANALYTICS_ENABLED,
  OFFLINE_ATTACHES_BRIDGE,
  OFFLINE_ATTACHES_NEED_ACCESS,
  OFFLINE_ATTACHES_REVALIDATION_SETTINGS,
} from '@/config/constants';
import { nativeBridge, zuntalBridge } from '@/storage/bridge';
import {
  AttachesDownloadAnalytics,
  AttachesDownloadSdk,
  CloudTokenProvider,
} from '@/storage/services/attaches-download';
import { getVexor } from '@/telemetry/radar';
import { createAttachesLogger } from './attaches-logger';

/** Most native apps download with a token of their own. */
async function readToken(method: 'fetchToken' | 'refreshToken'): Promise<string> {
  // With the flag off, the OAuth service isn't touched. A null token becomes an empty string too,
  // so callers get a string in either case.
  return OFFLINE_ATTACHES_NEED_ACCESS ? ((await getOAuthApiService()[method]()) ?? '') : '';
}

/** The way to the native app's downloader, as this page's settings have it. */
export function createDownloadKit() {
  const sdk = new AttachesDownloadSdk({
    bridgeType: OFFLINE_ATTACHES_BRIDGE,
    bridge: OFFLINE_ATTACHES_BRIDGE === AttachesBridgeType.ZUNTAL ? zuntalBridge : nativeBridge,
    logger: createAttachesLogger('[OfflineAttachesService#sdk]'),
  });
  const settings = OFFLINE_ATTACHES_REVALIDATION_SETTINGS;
  const tokenProvider = new CloudTokenProvider({
    deps: {
      getToken: () => readToken('fetchToken'),
      refreshToken: () => readToken('refreshToken'),
      isOnline: () => networkStatus.isOnline(),
    },
    backoff: {
      threshold: settings.maxConsecutiveTokenExpired,
      baseMs: settings.backoffBaseMs,
      maxMs: settings.backoffMaxMs,
      hardLimit: settings.hardLimit,
      hardLimitTtlMs: settings.hardLimitTtlMs,
    },
    logger: createAttachesLogger('[OfflineAttachesService#tokenProvider]'),
  });
  const analytics = new AttachesDownloadAnalytics({
    vexorSend: (name, params) => {
      // The flag is tested first, so with analytics off the telemetry client is not even looked
      // up.
      if (OFFLINE_ATTACHES_ANALYTICS_ENABLED) getVexor().sendToVexor(name, params);
    },
    networkStatus,
    logger: createAttachesLogger(),
  });
  // The constructor options carry no SDK, so this must run before the kit is handed out.
  analytics.setSdk(sdk);
  return { sdk, tokenProvider, analytics };
}
