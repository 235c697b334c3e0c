import { ApolloLink } from '@apollo/client/core';
import { isSharedCalendarTokenMode } from '@/client/page';
import { createAuthLink } from './auth-link';
import { createCsrfRecoveryLink, createSdcRecoveryLink } from './cookie-recovery-links';
import { createSimulatedNoAuthLink } from './simulated-no-auth-link';

/** For users who are signed in with cookies, which they are not in the app. */
export function createCookieSignInLinks(): ApolloLink {
  return ApolloLink.from([
    createSdcRecoveryLink(),
    createCsrfRecoveryLink(),
    ...(isSharedCalendarTokenMode ? [] : [createAuthLink(), createSimulatedNoAuthLink()]),
  ]);
}
