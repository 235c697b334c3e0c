import { AppSource, ssrFeatureAccessor } from '@/config';

export interface UnauthVisit {
  /** The host that shows the calendar. */
  source?: string;
  /** The page to sign in at. */
  accountUrl: string;
  /** The address to come back to. */
  destination: string;
}

/** Hosts whose users sign in through the messenger, with what this is called there. */
const messengerSignIn: Partial<Record<string, { from: string; statistic: string }>> = {
  [AppSource.ROZIR_TOUCH]: { from: 'calendar-mobile', statistic: 'zuntal_web_auth_tch_redirect' },
  [AppSource.ZUNTAL_DESKTOP]: { from: 'calendar', statistic: 'zuntal_web_auth_dsktp_redirect' },
};

function getMessengerUrl(destination: URL, from: string): string {
  const query = new URLSearchParams(destination.search);
  query.set('path', destination.pathname);
  query.set('from', from);
  const { EMAIL_URL, ZUNTAL_WEB_AUTH_PATH } = ssrFeatureAccessor();
  return `https://${EMAIL_URL}/${ZUNTAL_WEB_AUTH_PATH}?${query}`;
}

/** Where somebody goes who is not signed in, and the name of the statistic that counts it. */
export function getUnauthRedirect({
  source = '',
  accountUrl,
  destination,
}: UnauthVisit): [url: string, statistic: string] {
  const settings = ssrFeatureAccessor();
  const target = new URL(destination);
  const signIn = messengerSignIn[source];
  if (signIn && settings.USE_ZUNTAL_WEB_AUTH && target.searchParams.has('msgsid')) {
    return [getMessengerUrl(target, signIn.from), signIn.statistic];
  }
  if (settings.SHOW_LANDING_FOR_UNAUTH && !destination.includes('nolanding=1')) {
    return [settings.LANDING_URL_FOR_UNAUTH, 'landing_redirect'];
  }
  // The account page refuses an address that is too long: then its user has to find the way back alone.
  const isTooLong = accountUrl.length > settings.ACCOUNT_URL_LIMIT;
  return [isTooLong ? new URL(accountUrl).origin : accountUrl, 'account_redirect'];
}
