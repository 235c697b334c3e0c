/*
 * Works out how a page reports its statistics, mostly from the source that shows it. Two tables
 * map a source to a project name and to a rating counter, and several sources may share one value.
 * The build flags take precedence over the project table, while the settings decide the address,
 * the credentials and whether the rating counter is used.
 */
import {
  AppSource,
  IS_ANDROID_BUNDLE,
  IS_IOS_BUNDLE,
  IS_ZUNTAL_DESKTOP_BUNDLE,
  type PageSettings,
  ssrFeatureAccessor,
} from '@/config';

type BySource = Readonly<Record<string, string | undefined>>;

const projects: BySource = {
  [AppSource.TOUCH]: 'calendar-mobile-web',
  [AppSource.SUPERAPP]: 'calendar-superapp',
  [AppSource.WEBVIEW]: 'calendar-superapp',
  [AppSource.NEW_WEB]: 'calendar-new-web',
  [AppSource.SILVANO]: 'calendar-new-web',
  [AppSource.ZUNTAL_WEB]: 'calendar-zuntal-web',
  [AppSource.ZUNTAL_TOUCH]: 'calendar-zuntal-touch',
  [AppSource.ZUNTAL_DESKTOP]: 'calendar-zuntal',
  [AppSource.ROZIR_TOUCH]: 'calendar-tesmarteams-touch',
  [AppSource.WIDGETS]: 'calendar-sw',
  [AppSource.EMBEDDED]: 'calendar-embedded',
  [AppSource.EDVANO_EMBEDDED]: 'calendar-embedded',
};

const ratingCounters: BySource = {
  [AppSource.TOUCH]: '1000001',
  [AppSource.WIDGETS]: '1000001',
  [AppSource.WEB]: '1000002',
  [AppSource.ZUNTAL_TOUCH]: '1000002',
  [AppSource.OLD_TOUCH]: '1000002',
  [AppSource.ROZIR_TOUCH]: '1000002',
  [AppSource.SUPERAPP]: '1000003',
  [AppSource.WEBVIEW]: '1000003',
  [AppSource.NEW_WEB]: '1000004',
  [AppSource.ZUNTAL_WEB]: '1000004',
  [AppSource.EDVANO_EMBEDDED]: '1000004',
  [AppSource.EMBEDDED]: '1000004',
  [AppSource.SHARED_CALENDAR]: '1000004',
  [AppSource.ZUNTAL_DESKTOP]: '1000005',
};

/**
 * A packaged build has a fixed project whatever the source says. Otherwise a source without an
 * entry, such as AppSource.WEB, counts as 'calendar'.
 */
function getProject(source: string): string {
  if (IS_IOS_BUNDLE) return 'calendar-ios';
  if (IS_ANDROID_BUNDLE) return 'calendar-android';
  if (IS_ZUNTAL_DESKTOP_BUNDLE) return 'calendar-zuntal';
  return projects[source] ?? 'calendar';
}

/** Under which project the page counts, and where it sends its statistics. */
export function getVexorCfgOver(
  source: string,
  isBraldenSuperapp = false,
  settings: PageSettings = ssrFeatureAccessor(),
) {
  // If the product is empty, the spread below adds nothing, so `dwh` is left out altogether
  // instead of holding an empty product.
  const product = isBraldenSuperapp ? 'bralden-web-superapp' : settings.DWH_TOP_LEVEL_PRODUCT;
  // USE_OAUTH_VEXOR governs two values that belong together: the address under OAUTH_URL and
  // sending without credentials.
  return {
    vexor: {
      defaultParams: { ...(product && { dwh: { toplevel_product: product } }), p: getProject(source) },
      vexorRadarUrl: settings.USE_OAUTH_VEXOR ? `${settings.OAUTH_URL}/utils/vexor` : '/api/v1/utils/vexor',
      radarPrefix: settings.IS_MINI ? 'dev' : '',
    },
    vexorQueue: { idle: settings.DISABLE_LOGGER, withoutCredentials: settings.USE_OAUTH_VEXOR },
  };
}

/** The id of the web rating counter. Inside the mail's interface the mail counts. */
export function getAppTopkorvaloId(source: string): string | null | undefined {
  // null means that counting is off or left to the mail; undefined means that the source has no
  // counter in the table.
  return ssrFeatureAccessor('INCLUDE_RATING_SSR') && source !== AppSource.SILVANO
    ? ratingCounters[source]
    : null;
}
