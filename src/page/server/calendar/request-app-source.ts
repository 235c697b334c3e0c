/*
 * Determines the source of a visit by precedence: build flags first, then the kind of application,
 * and the requested source only for touch and embedded pages.
 */
import { AppSource, IS_MOBILE_BUNDLE, IS_ZUNTAL_DESKTOP_BUNDLE, ssrFeatureAccessor } from '@/config';

/** Which host shows the page, as far as the build and the request tell. */
export function getRequestAppSource(askedSource: unknown, userAgent = ''): string {
  const settings = ssrFeatureAccessor();
  if (IS_MOBILE_BUNDLE) return AppSource.TOUCH;
  if (IS_ZUNTAL_DESKTOP_BUNDLE) return AppSource.ZUNTAL_DESKTOP;
  if (settings.IS_ROZIR_APP_SSR) {
    return /QtWebEngine/i.test(userAgent) ? AppSource.ZUNTAL_DESKTOP : AppSource.ZUNTAL_WEB;
  }
  if (settings.IS_TOUCH_APP_SSR) return toAppSource(askedSource) || AppSource.TOUCH;
  if (settings.IS_EMBEDDED_APP_SSR) return toAppSource(askedSource) || AppSource.EMBEDDED;
  return AppSource.NEW_WEB;
}

/**
 * An unknown or missing source becomes DEFAULT_SOURCE, so the callers' own fallback after `||`
 * applies only when that setting is empty.
 */
function toAppSource(text: unknown): string {
  return Object.values(AppSource).find((source) => source === text) ?? ssrFeatureAccessor('DEFAULT_SOURCE');
}
