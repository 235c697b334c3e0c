/*
 * Works out from the flags which icon, logos and theme a page gets. `getLogoDefaults` decides what
 * may be shown, and `getLogoVariant` turns that decision into style values, so both need the same
 * doodle. Icon and logos share one base address for pictures, while the theme stands apart and may
 * depend on the query.
 */
import {
  AppVariant,
  BUILD_VARIANT,
  type Features,
  setTrailingSlash,
  ThemeAppearance,
  type ThemeInfo,
} from '@/config';
import { defaultAddresses } from '@/config/default-addresses';

const IconsCollection = { DEFAULT: 'icons', B2B: 'icons-b2b' } as const;
const iconsVersions = { [IconsCollection.DEFAULT]: '2.1', [IconsCollection.B2B]: '1' };

/** A picture for a day, from a slot of the page server. */
export interface DoodleSlotData {
  href?: string;
  title?: string;
  light_theme_src?: string;
  dark_theme_src?: string;
}

export interface LogoDefaults {
  IS_CROSSNAV_ENABLED: boolean;
  BASE_STATIC_IMGS2_URL: string;
  CAN_SHOW_CROSSNAV_DOODLE: boolean;
}

function getImagesBase(features: Features): string {
  return features.getAsURL('base-static-imgs2-url', defaultAddresses['base-static-imgs2-url']);
}

/** The icon shows the day of the month. */
export function getFaviconConfig(features: Features, date = new Date()) {
  const collection =
    features.getAsEnum('icons-collection-type', Object.values(IconsCollection)) ?? IconsCollection.DEFAULT;
  // The day is that of the runtime's own time zone. With the switch on, the icon stays at 31.
  const day = features.getAsBoolean('isDynamicFavDisabled') ? 31 : date.getDate();
  // On the 7th, the default collection gives a path that ends in `/favicon/icons/7`, with version
  // 2.1.
  return {
    DATE: day,
    ICON_PUBLIC_PATH: `${setTrailingSlash(getImagesBase(features), false)}/favicon/${collection}/${day}`,
    VERSION: iconsVersions[collection],
  };
}

export function getLogoDefaults(
  features: Features,
  doodle?: DoodleSlotData,
  isEmbedded = false,
): LogoDefaults {
  // Either sign of embedding, the argument or the flag, is enough to turn it off.
  const hasCrossnav =
    !isEmbedded && !features.has('is-embedded') && features.getAsBoolean('crossnav-enabled');
  // Both pictures are needed, since `getLogoVariant` writes one for the light look and one for the
  // dark.
  const hasDoodle = Boolean(doodle?.dark_theme_src && doodle.light_theme_src);
  return {
    IS_CROSSNAV_ENABLED: hasCrossnav,
    BASE_STATIC_IMGS2_URL: getImagesBase(features),
    CAN_SHOW_CROSSNAV_DOODLE: hasCrossnav && hasDoodle && features.getAsBoolean('crossnav-doodle', true),
  };
}

/** The logos as values for a style sheet. */
export function getLogoVariant(page: { defaultValues: LogoDefaults; doodleSlotData?: DoodleSlotData }) {
  // `defaultValues` must have been made with this same doodle: if they allow one and the data is
  // absent, the values read `url(undefined)`.
  const { defaultValues, doodleSlotData } = page;
  const file = (name: string) => `${defaultValues.BASE_STATIC_IMGS2_URL}/logo/current/${name}.svg`;
  const describe = (variant: string, light?: string, dark?: string) => ({
    URL_LOGO_LIGHT: `url(${light})`,
    URL_LOGO_DARK: `url(${dark})`,
    URL_MASCOT_LOGO: `url(${file('logo-mascot-blue')})`,
    variant,
  });
  // Asked first: a doodle is allowed only together with the crossnav, so the next case would
  // otherwise take its pages.
  if (defaultValues.CAN_SHOW_CROSSNAV_DOODLE) {
    return describe('crossnav-doodle', doodleSlotData?.light_theme_src, doodleSlotData?.dark_theme_src);
  }
  if (defaultValues.IS_CROSSNAV_ENABLED) {
    return describe('crossnav-default', file('logo-black-full'), file('logo-white-full'));
  }
  return describe('oldnav-default', file('logo-service-black'), file('logo-service-white'));
}

interface ThemeRequest {
  features: Features;
  themeId: string;
  query?: Readonly<Record<string, unknown>>;
}

export function getThemeInfo({ features, themeId, query }: ThemeRequest): Required<ThemeInfo> {
  // Touch turns themes off even where `themes-enabled` is set.
  const isTouch = features.has('is-touch') || BUILD_VARIANT === AppVariant.TOUCH;
  const hasThemes = features.has('themes-enabled') && !isTouch;
  // Compares whole entries and trims nothing: in `a, b` the second entry starts with a space and
  // does not match `b`.
  const isListed = (key: string) => features.getAsString(key, '').split(',').includes(themeId);
  // With themes on, the list alone decides about the dark look; otherwise the query does.
  // `isThemeInWhitelist` is looked up either way, so whoever reads it must ask for
  // `THEMES_ENABLED` as well, as `preloadTheme` does.
  return {
    themeId,
    isDarkTheme: hasThemes ? isListed('dark-mode-themes') : query?.theme === ThemeAppearance.dark,
    isThemeInWhitelist: isListed('themes-list'),
    THEMES_ENABLED: hasThemes,
  };
}
