/*
 * Carries out what a promo's button promises: adding the widget or opening the New Year greeting.
 * Depending on a build constant, the target is opened through the native bridge or in the current
 * window. Other promo types do nothing.
 */
import { getPlatformName, isIOS } from '@/config';
import { OPEN_IN_NEW_WEBVIEW_ENABLED, TUTORIAL_WIDGET_IOS_URL } from '@/config/constants';
import { NativePromoType } from '@/engagement/promo-cards';
import { locationService, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { openLink, openWindow } from '@/ui/links';

const WIDGET_LINKS: Record<string, string> = {
  android: 'portal://Calendar/create_widget?type=',
  ios: 'mailapp://calendar/create_widget?type=',
};

const openHere = (url: string) => openWindow(url, '_self', 'noopener,noreferrer');

export function runNativePromoAction({ type }: { type: string }): void {
  if (type === NativePromoType.SUPERAPP_WIDGET) addWidget();
  if (type === NativePromoType.CONGRATULATIONS_NEW_YEAR) openGreeting();
}

function addWidget(): void {
  if (isIOS()) {
    openLink(TUTORIAL_WIDGET_IOS_URL);
    return;
  }
  const prefix = WIDGET_LINKS[getPlatformName() ?? ''];
  if (!prefix) return;
  if (OPEN_IN_NEW_WEBVIEW_ENABLED) MailCoreBridge.get().openDeeplink(`${prefix}agenda`);
  else openHere(`${prefix}agenda`);
}

function openGreeting(): void {
  // The route gives a path, so the origin is put before it to make a full address.
  const url = locationService.origin + routes.congratulations.getLocation('newYear');
  if (OPEN_IN_NEW_WEBVIEW_ENABLED) MailCoreBridge.get().openPopup(url);
  else openHere(url);
}
