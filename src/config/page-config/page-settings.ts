/*
 * Turns the raw flag store into one record of typed settings, shared by the page server, the
 * document templates and the page. `readPageSettings` first settles the kind of application,
 * touch, embedded or Rozir, because later defaults depend on it, and then reads the remaining
 * flags with their fallbacks. The accessor at the end wraps this function and hands out the whole
 * record or a single setting. Its results are remembered, so after a change to the store the
 * accessors have to be reset before new values show.
 */
import { uniqueArray } from '@/foundation/plain-data';
import { AppVariant, BUILD_VARIANT } from '../app-environment/build-target';
import { IS_BUNDLE, IS_MOBILE_BUNDLE } from '../build-constants';
import { defaultAddresses, preconnectHosts } from '../default-addresses';
import { createFeaturesAccessor, type Features } from '../features';
import { TouchViewMode } from '../vocabulary/views';
import { createHostReader } from './read-hosts';

/**
 * Serves both as the list of values accepted at run time and as the source of the type below, so
 * the two cannot drift apart.
 */
const offlineIdentifierTypes = [
  'hiding-net-search',
  'hiding-auto-idle',
  'hiding-auto-idle-net-search',
  'floating',
] as const;
/** How the bar that tells about a missing network comes and goes. */
export type OfflineIdentifierType = (typeof offlineIdentifierTypes)[number];

/**
 * The type is null whenever the bar is off, even if a type is configured, so readers must allow
 * for null. When it is on, a value outside the list gives the default: "unknown" becomes
 * 'hiding-auto-idle' on touch and 'hiding-auto-idle-net-search' elsewhere.
 */
function readOfflineIdentifier(store: Features, isTouch: boolean) {
  const isEnabled = store.getAsBoolean('offline-idtor');
  const defaultType = isTouch ? 'hiding-auto-idle' : 'hiding-auto-idle-net-search';
  return {
    OFFLINE_IDENTIFIER_ENABLED: isEnabled,
    OFFLINE_IDENTIFIER_TYPE: isEnabled
      ? store.getAsEnum<OfflineIdentifierType>('offline-idtor-type', offlineIdentifierTypes, defaultType)
      : null,
  };
}

/**
 * Agenda and day are present whatever the flags say; configuration can only add modes, apart from
 * the year view, which has its own switch and is on by default. Configured names are not checked
 * against the known modes, hence the plain string type. With "day,week" configured the result is
 * agenda, day, yearView, week.
 */
function readTouchViewModes(store: Features): readonly string[] {
  const yearView = store.getAsBoolean('year_page_enable', true) ? [TouchViewMode.YEAR] : [];
  const configured = store.getAsTypedArray('enabled-touch-view-modes', store.String);
  return uniqueArray([TouchViewMode.AGENDA, TouchViewMode.DAY, ...yearView, ...configured]);
}

function readPageSettings(store: Features) {
  // Created once per calculation, so the host settings below all come from a single reading of
  // "all-hosts".
  const getHost = createHostReader(store);
  // Either the flag or the build variant is enough, so a touch build counts as touch even when the
  // store lacks the flag. The embedded check below has no such build fallback.
  const isTouch = store.has('is-touch') || BUILD_VARIANT === AppVariant.TOUCH;
  const isEmbedded = store.has('is-embedded');
  const isRozir = store.has('is-rozir') || BUILD_VARIANT === AppVariant.ZUNTAL;
  // The application kind supplies only the default here: a touch page has no headline unless
  // "headline-enabled" is set explicitly, and an ordinary page has one unless it is switched off.
  const hasHeadline = store.getAsBoolean('headline-enabled', !(isTouch || isEmbedded || isRozir));

  // Flags read with `has` need no value, while `getAsBoolean` allows a default of true that
  // configuration can turn off. Crossnav also needs the headline, so its own flag alone does not
  // enable it. Mobile bundles use OAuth and Trakimo analytics regardless of flags. For the
  // redirect block's expiry, 0 and NaN both become undefined, so a zero duration cannot be
  // expressed. The keys are also looked up as text by `defaultValues`, which throws for a missing
  // one, so renaming a key means changing the templates too.
  return {
    IS_TOUCH_APP_SSR: isTouch,
    IS_EMBEDDED_APP_SSR: isEmbedded,
    IS_ROZIR_APP_SSR: isRozir,
    DISABLE_REFLECT_DECORATE: store.getAsBoolean('disable-reflect-decorate'),
    HEADLINE_ENABLED: hasHeadline,
    IS_CROSSNAV_ENABLED_SSR: store.getAsBoolean('crossnav-enabled') && hasHeadline,
    IS_SEARCH_ENABLED_SSR: store.has('search-experiment'),
    PROJECT_TITLE_SSR: store.getAsString('project-title', 'Календарь Korvalo'),
    INCLUDE_RATING_SSR: store.getAsBoolean('include-rating', !IS_BUNDLE),
    INCLUDE_LOGGER_SSR: store.getAsBoolean('include-logger', true),
    PRECONNECT_DOMAINS: store.getAsArray('preconnect-domains', preconnectHosts),
    DNS_PREFETCH_DOMAINS: store.getAsArray('dns-prefetch-domains', preconnectHosts),
    BASE_STATIC_IMGS2_URL: store.getAsURL('base-static-imgs2-url', defaultAddresses['base-static-imgs2-url']),
    IS_OPEN_GRAPH_ENABLED: store.getAsBoolean('is-open-graph-enabled'),
    OAUTH_URL: getHost('oauth-url'),
    ACCOUNT_URL: getHost('account-url'),
    AUTH_URL: getHost('auth-url'),
    LANDING_URL_FOR_UNAUTH: getHost('landing-url-for-unauth'),
    EMAIL_URL: getHost('email-url'),
    DEFAULT_SOURCE: store.getAsString('default-source'),
    DISABLE_LOGGER: store.getAsBoolean('disable-logger'),
    FONTS_BASE_URL: store.getAsString('fonts-path'),
    FONTS_VARIATIVE: store.getAsBoolean('fonts-variative'),
    PRELOAD_VENDORS_LAZY: store.has('preload-vendors-lazy'),
    /** The page of the lightweight mail. */
    IS_MINI: store.has('is-minivo'),
    SSR_REDIRECT_UNAUTH: store.getAsBoolean('ssr-redirect-unauth'),
    SHOW_LANDING_FOR_UNAUTH: store.getAsBoolean('show-landing-for-unauth', true),
    ZUNTAL_WEB_AUTH_PATH: store.getAsString('zuntal-web-auth-path', 'api/v1/user/webauth/zuntal'),
    USE_ZUNTAL_WEB_AUTH: store.getAsBoolean('use-zuntal-web-auth'),
    ENABLE_ZUNTAL_SSO: store.has('enable-zuntal-sso'),
    ACCOUNT_URL_LIMIT: store.getAsInt('account-url-limit', 4096),
    CALENDAR_DEFAULT_COLOR: store.getAsString('calendar-default-color', '#9EDBFF'),
    ...readOfflineIdentifier(store, isTouch),
    SHARING_CALENDAR_WITH_NO_AUTH_ENABLED: store.getAsBoolean('sharing-calendar-with-no-auth-enabled'),
    SKIP_HITS_PROTECTION: store.has('skip-hits-protection'),
    DOMAINS_WITH_STALVO: store.getAsArray('domains-with-stalvo'),
    DEFAULT_WHITE_THEME: store.getAsString('default-white-theme', 'default'),
    DEFAULT_DARK_THEME: store.getAsString('default-dark-theme', 't5000'),
    IS_DEBUG: Boolean(store.getAsInt('debug', 0)),
    USE_OAUTH_VEXOR: store.has('oauth-vexor') || IS_MOBILE_BUNDLE,
    USE_TRAKIMO_ANALYTICS: store.has('trakimo-analytics') || IS_MOBILE_BUNDLE,
    ENABLED_VIEW_MODES: store.getAsArray('enabled-view-modes', ['agenda', 'week', 'month']),
    TOUCH_VIEW_MODES: readTouchViewModes(store),
    APP_SOURCE: store.getAsString('app-source'),
    DISABLE_PRELOAD_VIEWS: store.has('disable-preload-views'),
    SUPERAPP_REDIRECT_ALLOWED: store.has('superapp-redirect-allowed'),
    SUPERAPP_REDIRECT_SEND_START_TIME: store.has('superapp-redirect-send-start-time'),
    SUPERAPP_REDIRECT_METRIC_NAME: store.getAsString('superapp-redirect-metric-name', 'superapp_redirect'),
    SUPERAPP_REDIRECT_CONFIG: store.getAsJSON<Record<string, unknown>>('superapp-redirect-config', {}),
    SUPERAPP_REDIRECT_BLOCK: store.has('superapp-redirect-block'),
    SUPERAPP_REDIRECT_BLOCK_EXPIRES: store.getAsInt('superapp-redirect-block-exp') || undefined,
    LEFT_NAV_ENABLED: store.has('left-nav'),
    HIDE_PORTAL_PROJECT_LIST: store.has('hide-portal-project-list'),
    HIDE_PORTAL_ALL_PROJECTS: store.has('hide-portal-all-projects'),
    HIDE_PORTAL_AVATAR: store.has('hide-portal-avatar'),
    HIDE_PORTAL_WIDGETS: store.has('hide-portal-widgets'),
    EXPAND_PORTAL_SEARCH: store.has('expand-portal-search'),
    CUSTOM_APP_MAIL_THEME: store.has('custom-app-mail-theme'),
    ENABLE_ASYNC_PORTAL: store.getAsBoolean('async-portal-enabled'),
    DWH_TOP_LEVEL_PRODUCT: store.getAsString('dwh-top-level-product'),
    CROSSNAV_LOGO_OVERRIDE_PARAMS: store.getAsJSON<Record<string, unknown>>(
      'crossnav-logo-override-params',
      {},
    ),
  };
}

/**
 * Derived from the returned record, so a setting added there appears here without a second
 * declaration.
 */
export type PageSettings = ReturnType<typeof readPageSettings>;

/** Settings that the page server needs for the document and that the page reads again for the same decisions. */
export const ssrFeatureAccessor = createFeaturesAccessor(readPageSettings);
