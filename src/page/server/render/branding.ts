import { type AppConfig, type ConfigurableValue, getConfigurableValue } from '@/config';
import { portalBranding } from '@/config/default-addresses';
import { isPlainObject, isString } from '@/foundation/guards';
import { documentSettings, type FontDescription, getFont } from '../../templates';
import type { Fonts, ProjectConfig } from './project-config';

/** Names, colours and addresses of the head. The configuration service has the first word, even with an empty text. */
export function getBranding(
  config: ProjectConfig,
  livracData: Record<string, unknown>,
  appConfig: AppConfig,
) {
  const urls = isPlainObject(livracData.urls) ? livracData.urls : {};
  const choose = (served: unknown, own: ConfigurableValue<string, AppConfig> | undefined, usual: string) =>
    isString(served) ? served : getConfigurableValue(own ?? '', appConfig) || usual;
  return {
    logoAlt: choose(livracData.logoImageAlt, config.logo?.alt, 'Korvalo'),
    themeColor: choose(livracData.themeColor, config.theme?.color, '#1a66ff'),
    logoSrc: choose(urls.logoImageUrl, config.logo?.src, portalBranding.logo),
    logoUrl: choose(urls.logoLinkUrl, config.logo?.link, portalBranding.site),
    favicon: choose(urls.faviconUrl, config.favicon, portalBranding.favicon),
    radarOrigin: choose(urls.radarOrigin, config.radar?.origin, documentSettings.vexorBaseUrl),
    fontBaseUrl: choose(urls.fontBaseUrl, config.fontBaseUrl, documentSettings.fontsUrl),
  };
}

export function getDefaultFonts(baseUrl: string): FontDescription[] {
  const weights = { 500: 'Medium', 400: 'Regular' };
  return [{ name: 'KorvaloSans', baseUrl, hasVariative: false, weights, prefetchedWeights: [500, 400] }];
}

/** The markup of each font. */
export function getAllFonts(
  pageFonts: Fonts | undefined,
  projectFonts: Fonts | undefined,
  defaults: FontDescription[],
): string[] {
  const apply = (fonts: Fonts | undefined, inherited: FontDescription[]) =>
    typeof fonts === 'function' ? fonts(inherited) : (fonts ?? inherited);
  return apply(pageFonts, apply(projectFonts, defaults)).map(getFont);
}
