import { holdsText } from '@/client/graphql';
import { networkStatus } from '@/client/network';
import { getOrigin, scopedLocalStorage } from '@/client/user';
import { IS_BUNDLE } from '@/config';
import {
  ACCOUNT_URL,
  AUTH_URL,
  MAX_SSO_FAILS_WARNING,
  SSO_BACKOFF_INC,
  SSO_BRIDGE_TIMEOUT,
  SSO_MAX_BACKOFF_MS,
} from '@/config/constants';
import { listen } from '@/foundation/functions';
import { buildUrl } from '@/foundation/links';
import { formatMessage } from '@/foundation/messages';
import { getSearchParams, locationService } from '@/navigation';
import { ZuntalBridgeService } from '@/storage/bridge';
import {
  type AuthFailure,
  isSsoDisabledError,
  redirectToSso,
  runGetAuthLoop,
  SsoRetryState,
  signOnInPlace,
} from '@/storage/services/silent-sign-on';
import { notifyStack } from '@/ui/toasts';
import { getAuthCSRFToken } from './get-auth-csrf-token';
import { sendRemoteLog } from './send-remote-log';
import { REQUEST_SUCCESS, zuntalBridgeEvents } from './zuntal-bridge-events';

const failedMessage = { id: 'NMdLlg==', defaultMessage: 'Не удалось обновить данные' };

interface Failure {
  retryCount: number;
  error: AuthFailure;
}

/** Signs the user in again by a token of the messenger, without a screen; it ends with the page leaving. */
export async function redirectWithFreshSsoToken(): Promise<void> {
  const loginAddress = getLoginAddress();
  const server = { baseUrl: getOrigin(AUTH_URL) };
  const retryState = new SsoRetryState(scopedLocalStorage, SSO_MAX_BACKOFF_MS);
  let series: Promise<void> | undefined;
  let toastId: number | undefined;
  let endSeries: (() => void) | undefined;

  function hideToast(): void {
    notifyStack.removeNotify(toastId);
    toastId = undefined;
  }

  function showToast(): void {
    toastId ??= notifyStack.showError({
      error: formatMessage(failedMessage),
      autohide: false,
      holdsNothing: true,
      onRetryClick: () => {
        hideToast();
        series = runSeries(0);
      },
    });
  }

  function handleFailure({ retryCount, error }: Failure): void {
    retryState.commitRetry();
    const isOverLimit = retryCount > MAX_SSO_FAILS_WARNING;
    // A packaged page has its data on the device, and stays useful without a session.
    if (isSsoDisabledError(error) || (isOverLimit && !IS_BUNDLE)) {
      const params = { error, retryCount, maxRetryCount: MAX_SSO_FAILS_WARNING };
      sendRemoteLog({ name: 'zuntal-sso-redirect-login', params });
      endSeries?.();
      if (!holdsText()) locationService.href = loginAddress;
    } else if (isOverLimit) {
      showToast();
    } else {
      hideToast();
    }
  }

  async function runSeries(initialRetryCount: number): Promise<void> {
    endSeries?.();
    const controller = new AbortController();
    const end = () => {
      controller.abort();
      stopListening();
    };
    const stopListening = listen(zuntalBridgeEvents, REQUEST_SUCCESS, () => {
      end();
      hideToast();
    });
    endSeries = end;

    await runGetAuthLoop({
      getSilentToken: () => ZuntalBridgeService.get().getSilentToken(),
      getAuthCSRFToken,
      networkStatus: networkStatus.realStatus,
      initialRetryCount,
      maxBackoffMs: SSO_MAX_BACKOFF_MS,
      backoffIncMs: SSO_BACKOFF_INC,
      requestTimeoutMs: SSO_BRIDGE_TIMEOUT,
      signal: controller.signal,
      sendRemoteLog,
      onFail: handleFailure,
      onSuccess: async (tokens) => {
        retryState.commitRetry();
        stopListening();
        hideToast();
        // To leave the page would take along what is being typed, and only a session lets it be saved.
        await (holdsText() ? signOnInPlace(server, tokens) : redirectToSso(server, tokens));
      },
    });
  }

  series = runSeries(retryState.getInitialRetry());
  // The caller tries once at a time, so a series that the user began anew has to end as well.
  let awaited: Promise<void> | undefined;
  while (awaited !== series) {
    awaited = series;
    await awaited;
  }
}

/** The login page, which sends the user back here with a session. */
function getLoginAddress(): string {
  const query = getSearchParams();
  const page = buildUrl(`${getOrigin(AUTH_URL)}/sdc`, { ...query, from: locationService.href });
  return buildUrl(`${ACCOUNT_URL}/login`, { ...query, page });
}
