import {
  getAppSource,
  getSsrProps,
  IS_BUNDLE,
  isRozirTouch,
  isWebviewLike,
  isZuntalDesktop,
  superappConfig,
} from '@/config';
import { IS_BRALDEN_SUPERAPP } from '@/config/constants';
import { getMemberText } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';
import { getSearchParams } from '@/navigation';

/** Some hosts name the user in the page's address. */
function isUserInAddress(): boolean {
  const source = getAppSource();
  return IS_BRALDEN_SUPERAPP || isWebviewLike(source) || isRozirTouch(source) || isZuntalDesktop(source);
}

/** Whom the page works for, without a request; empty while nobody is known. */
export function getCurrentUserEmail(): string {
  const known = getMemberText(getPageGlobal('CURRENT_USER'), 'email');
  if (known || IS_BUNDLE) return known || superappConfig.SUPERAPP_USER_EMAIL || '';
  return (
    getSsrProps()?.user?.activeEmail ||
    (isUserInAddress() && getSearchParams(window.location.search).email) ||
    getMemberText(getPageGlobal('__PH'), 'activeUser')
  );
}

/** From here everybody else knows it without a request. */
export function rememberCurrentUserEmail(email: string): void {
  if (!getMemberText(getPageGlobal('CURRENT_USER'), 'email'))
    Object.assign(globalThis, { CURRENT_USER: { email } });
}

/** For what is stored for one user of the device and not for the others. */
export function getEmailScopedKey(key: string, isScoped = false): string {
  const email = isScoped && getCurrentUserEmail();
  return email ? `${email}:${key}` : key;
}
