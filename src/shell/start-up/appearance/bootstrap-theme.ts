import { AppSource, superappConfig, ThemeAppearance } from '@/config';
import { IS_TOUCH, THEME_INFO, THEMES_ENABLED, ZUNTAL_B_INIT_TMOUT } from '@/config/constants';
import { withTimeout } from '@/foundation/async';
import { getMember, hasKey } from '@/foundation/guards';
import { ZuntalBridgeService, ZuntalPlatformAction } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { isAppearance, setAppearance } from '@/ui/theme';

type Source = string | null | undefined;

export function resolveAppearance(source: Source, theme: string | null | undefined): ThemeAppearance {
  if (source === AppSource.NEW_WEB && THEMES_ENABLED) {
    return THEME_INFO?.isDarkTheme ? ThemeAppearance.dark : ThemeAppearance.light;
  }
  return isAppearance(theme) ? theme : ThemeAppearance.light;
}

/** Messengers spell the field in two ways. */
export function appearanceFromThemeSettings(settings: unknown): ThemeAppearance | undefined {
  const field = hasKey(settings, 'colorsScheme') ? 'colorsScheme' : 'colorScheme';
  const scheme = getMember(settings, field);
  return isAppearance(scheme) ? scheme : undefined;
}

interface ThemeSources {
  source: Source;
  urlParamsTheme?: string | undefined;
}

/** Makes the page light or dark: as the native app says, else the messenger, else the address. */
export async function bootstrapTheme({ source, urlParamsTheme }: ThemeSources): Promise<ThemeAppearance> {
  const injectedTheme = IS_TOUCH && superappConfig.SUPERAPP_THEME;
  const appearance = injectedTheme
    ? resolveAppearance(source, injectedTheme)
    : (appearanceFromThemeSettings(await askMessenger()) ?? resolveAppearance(source, urlParamsTheme));
  await setAppearance(appearance);
  return appearance;
}

async function askMessenger(): Promise<unknown> {
  try {
    const settings = ZuntalBridgeService.get().send({ action: ZuntalPlatformAction.GetThemeSettings });
    // The first screen waits for its colours, and a messenger that does not know the question stays silent.
    return await withTimeout(settings, ZUNTAL_B_INIT_TMOUT);
  } catch (error) {
    AppLogger.get().error('[bootstrapTheme] failed to get theme settings', { error });
    return undefined;
  }
}
