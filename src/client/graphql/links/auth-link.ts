import { type ApolloLink, type FetchResult, Observable } from '@apollo/client/core';
import { getUnauthRedirect, isZuntalSsoEnabled } from '@/client/sign-in';
import { AppSource, getAppSource, ssrFeatureAccessor } from '@/config';
import { singleFlight, TimeoutError } from '@/foundation/async';
import { isNoAuthMessage } from '@/foundation/errors';
import { locationService } from '@/navigation';
import { BRIDGE_IN_EVENTS, MailCoreBridge } from '@/storage/bridge';
import { AppLogger, logFailure } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { holdsText } from '../unsent-text';
import { type ErrorRecovery, handleGQLErrors } from './handle-gql-errors';
import { getMessengerSignOn } from './messenger-sign-on';

type Strategy = 'zuntal-sso' | 'webview-auth-refresh' | 'client-redirect';

const nativeSources: readonly unknown[] = [AppSource.SUPERAPP, AppSource.ZUNTAL_TOUCH, AppSource.WEBVIEW];

/** As long as the native app may take for a token. */
const SIGN_IN_TIMEOUT_MS = 30_000;

function chooseStrategy(appSource: AppSource | undefined): Strategy {
  if (isZuntalSsoEnabled({ appSource })) return 'zuntal-sso';
  return nativeSources.includes(appSource) ? 'webview-auth-refresh' : 'client-redirect';
}

/** Any number of refused operations share one redirect. */
const redirectWithFreshToken = singleFlight(() => getMessengerSignOn().redirectWithFreshSsoToken());

const refreshInMessenger: ErrorRecovery = () => {
  redirectWithFreshToken().catch(logFailure('[createAuthLink] messenger sign-on failed'));
  return undefined;
};

/** The native app signs in anew, then the operation is sent again. */
const refreshInWebview: ErrorRecovery = (operation, forward) =>
  new Observable((observer) => {
    const bridge = MailCoreBridge.get();
    let stopRetry: (() => void) | undefined;
    // Before the native side is asked, or its answer could be missed.
    const unsubscribe = bridge.subscribe(BRIDGE_IN_EVENTS.GetAuthSuccess, () => {
      stopWaiting();
      const retry = forward(operation).subscribe(observer);
      stopRetry = () => retry.unsubscribe();
    });
    const timer = setTimeout(() => {
      unsubscribe();
      observer.error(new TimeoutError(SIGN_IN_TIMEOUT_MS, 'Sign-in'));
    }, SIGN_IN_TIMEOUT_MS);
    const stopWaiting = () => {
      clearTimeout(timer);
      unsubscribe();
    };
    bridge.sendAuthError();
    return () => {
      stopWaiting();
      stopRetry?.();
    };
  });

const redirectToSignIn: ErrorRecovery = () => {
  // The request fails, and the text stays. It can still be sent once its user has signed in beside this page.
  if (holdsText()) return undefined;
  const { origin, pathname, search, href } = locationService;
  const returnTo = encodeURIComponent(`${origin}${pathname}?${search}`);
  const [target, statistic] = getUnauthRedirect({
    source: getAppSource(),
    accountUrl: `${ssrFeatureAccessor('ACCOUNT_URL')}/login?page=${returnTo}`,
    destination: href,
  });
  getVexor().sendToVexor(statistic);
  locationService.href = target;
  // The page is about to go: nobody should see the failure in the meantime.
  return new Observable<FetchResult>(() => undefined);
};

const recoveries: Record<Strategy, ErrorRecovery> = {
  'zuntal-sso': refreshInMessenger,
  'webview-auth-refresh': refreshInWebview,
  'client-redirect': redirectToSignIn,
};

/** For hosts whose users sign in with cookies: gets a user who is no longer signed in back in. */
export function createAuthLink(): ApolloLink {
  return handleGQLErrors('no auth error handler', isNoAuthMessage, (operation, forward) => {
    const strategy = chooseStrategy(getAppSource());
    AppLogger.get().warn('[createAuthLink] run no auth handler', { strategy });
    return recoveries[strategy](operation, forward);
  });
}
