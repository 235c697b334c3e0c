/*
 * Chooses and applies the light or dark look first, and only then follows later changes from the
 * messenger, starts the optional themes, sets the body classes and mounts the offline identifier.
 * Only the first look is awaited; the theme chunk and the subscription run on beside the start,
 * and their failures are only logged.
 */
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { IS_IFRAME_IN_SILVANO, THEMES_ENABLED } from '@/config/constants';
import { ZuntalBridgeService, ZuntalPlatformAction } from '@/storage/bridge';
import { logFailure } from '@/telemetry/logger';
import { setAppearance } from '@/ui/theme';
import { mountOfflineIdentifier } from '../../offline-identifier/mount-offline-identifier';
import { appearanceFromThemeSettings, bootstrapTheme } from './bootstrap-theme';

/** Gives the document its look before the first screen is drawn. */
export async function setUpAppearance(urlParamsTheme: string | undefined): Promise<void> {
  const source = getAppSource();
  await bootstrapTheme({ source, urlParamsTheme });
  // Subscribed after the first look is set, so that a change sent by the messenger is not
  // overwritten by the start-up choice.
  followMessengerTheme();
  if (THEMES_ENABLED) loadThemes();
  if (IS_IFRAME_IN_SILVANO) document.body.classList.add('isIframeInSilvano');
  if (isBundleOrSuperapp(source)) document.body.classList.add('is-superapp');
  mountOfflineIdentifier();
}

function loadThemes(): void {
  import('./themes')
    .then(({ initThemes }) => initThemes())
    .catch(logFailure('[appearance] failed to load themes'));
}

function followMessengerTheme(): void {
  ZuntalBridgeService.get()
    .subscribe({
      action: ZuntalPlatformAction.ThemeSettings,
      callback: (settings) => {
        const appearance = appearanceFromThemeSettings(settings);
        // Settings without a recognised appearance leave the current look as it is.
        if (appearance) void setAppearance(appearance);
      },
    })
    .catch(logFailure('[appearance] failed to follow theme settings'));
}
