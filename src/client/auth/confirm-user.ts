import { rememberCurrentUserEmail } from '@/client/user';
import { BUNDLE_CONFIG_BASE, superappConfig } from '@/config';
import { getMember, getMemberText } from '@/foundation/guards';
import { getPageGlobal, KEPT_SETTINGS } from '@/foundation/page';
import { hasWork, locationService } from '@/navigation';

/**
 * For a page that has started with kept settings. Somebody else may have signed in since: with their token, the changes
 * of the last user would be sent to them. The page then starts anew, and this never ends. Fails without the native side.
 */
export async function confirmUser(): Promise<void> {
  // The service worker takes this for a wish to know, and keeps the answer.
  const response = await fetch(`${BUNDLE_CONFIG_BASE}app-config.js?_=${Date.now()}`, { cache: 'no-store' });
  if (!response.ok) throw new Error(`The settings cannot be had: ${response.status}`);
  document.head.append(Object.assign(document.createElement('script'), { text: await response.text() }));
  const email = getMemberText(getMember(getPageGlobal('__INJECTED_APP_CONFIG__'), 'config'), 'userEmail');
  // The page itself goes on with the record that it has started with.
  const startedFor = superappConfig.SUPERAPP_USER_EMAIL;
  if (email && !startedFor && hasWork()) {
    // It has shown nobody's calendar, and whatever was typed is this person's.
    rememberCurrentUserEmail(email);
  } else if (email && email !== startedFor) {
    locationService.reload();
    return new Promise(() => undefined);
  }
  Reflect.deleteProperty(globalThis, KEPT_SETTINGS);
}
