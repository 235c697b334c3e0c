/*
 * Assembles the fixed records that stand in a packaged document, with addresses, tokens and build
 * numbers taken from the settings. The exported function builds one client configuration and uses
 * it twice: as a record of its own and, turned into a JSON string, inside the props of the
 * server-side data. The app configuration and the props come from two helpers that only read the
 * settings. The static base falls back to '/' when the configured one is null or undefined, and
 * callers join paths to it directly.
 */
import { CUSTOM_STATIC_BASE } from '@/config';
import type { DocumentSettings } from './document-settings';
import { stringifyJsonForScriptContent } from './stringify-json-for-script-content';

/** Chunks of the first screen, which the document asks for before any code does. */
export const preloadableChunkNames = ['TouchApp', 'WrapAgendaPage', 'WrapDayEventsPage', 'YearPage'];

/** Where the native side serves the bundles. */
export const staticBaseUrl = CUSTOM_STATIC_BASE ?? '/';

export const defaultCalendarColor = '#9EDBFF';

/** The records of the packaged document: what a page server would work out for each request stands fixed here. */
export function getOfflineDocumentData(settings: DocumentSettings) {
  // Built once and shared, so that the record on the page and the string in the props cannot
  // differ.
  const clndConfig = {
    vexorCfgOver: {
      vexor: {
        defaultParams: { p: 'calendar-android' },
        vexorRadarUrl: `${settings.oauthUrl}/utils/vexor`,
        radarPrefix: '',
      },
      vexorQueue: { idle: false, withoutCredentials: true },
    },
    appSource: 'touch',
    appTopkorvaloId: null,
  };
  // The build id comes as text and the tracer gets a number: '120' becomes 120, while text that is
  // no number becomes NaN, which JSON writes as null.
  return {
    clndConfig,
    vexorConfig: {
      vexorBaseUrl: settings.vexorBaseUrl,
      vexorRadarUrl: '/api/v1/utils/vexor',
      verbose: false,
      radarPrefix: '',
      split: 's',
      defaultParams: { p: 'chronel' },
    },
    appConfig: getAppConfig(settings),
    marvestoLocal: {
      versions: { local: { 'themes.outsource': '3.10.1' } },
      packages: { 'themes.outsource': { path: '/', i18n: true, source: 'cdn' } },
    },
    tracerConfig: {
      user: 'anon',
      apiHost: settings.tracerHost,
      token: settings.tracerToken,
      build: settings.buildVersion,
      pipelineId: Number(settings.buildId),
      environment: 'production',
      crashFree: true,
      features: { list: [] },
    },
    ssrData: { props: getProps(settings, clndConfig) },
  };
}

/**
 * The build id stays text here, unlike in the tracer's record.
 */
function getAppConfig({ buildId, buildVersion, packagesUrl }: DocumentSettings) {
  // One pair of addresses serves three of the four sources below. They share the same object, so a
  // change to one would show in all of them.
  const packages = { dev: '/pkgs', prod: packagesUrl };
  return {
    name: 'chronel',
    buildId,
    buildVersion,
    mode: 'production',
    locale: 'ru_RU',
    user: {},
    features: { inline: '', braldenAdmin: {}, ostrelDisabled: false, braldenAdminDisabled: false },
    ostrel: {},
    staticBaseUrl,
    trebboUrls: { local: './node_modules/', default: packages, hb: packages, cdn: packages },
  };
}

/**
 * The two clnd fields are strings of JSON inside the props, so whoever reads the props has to
 * parse them once more. The configuration can be of unknown type because it is only serialized,
 * never looked into.
 */
function getProps({ oauthUrl, staticImagesUrl }: DocumentSettings, clndConfig: unknown) {
  // Gives a CSS value, not a bare address: 'logo-mascot-blue' becomes
  // url(…/logo/current/logo-mascot-blue.svg), with the images' base in front.
  const logo = (name: string) => `url(${staticImagesUrl}/logo/current/${name}.svg)`;
  return {
    isBraldenSuperapp: false,
    isLocal: false,
    pageOptions: {
      headline: false,
      portalHeader: false,
      footer: false,
      backgroundColor: 'transparent',
      bodyClassList: ['theme-light'],
      pageTemplateExtraParams: {
        isBraldenSuperapp: false,
        clndConfigFeatures: stringifyJsonForScriptContent({
          appSource: '',
          useOauthVexor: true,
          oauthUrl,
          isMini: false,
          disableLogger: false,
          includeRatingSSR: false,
          isBraldenSuperapp: false,
          dwhTopLevelProduct: '',
        }),
        clndParams: stringifyJsonForScriptContent(clndConfig),
        counterTopkorvaloId: null,
        disableHeadline: false,
        fragmentsCollectorHeadStartHtmlFragment: '',
        fragmentsCollectorHeadAfterInitHtmlFragment: '',
        fragmentsCollectorHeadBeforeVexorInitHtmlFragment: '',
        fragmentsCollectorHeadAfterVexorInitHtmlFragment: '',
        fragmentsCollectorHeadEndHtmlFragment: '',
        fragmentsCollectorBodyStartHtmlFragment: '',
        fragmentsCollectorBodyEndHtmlFragment: '',
      },
      preloadableChunkNames,
    },
    buildInfo: { build: 'undefined', buildTime: null },
    themeInfo: { themeId: 'default', isDarkTheme: false, isThemeInWhitelist: false, THEMES_ENABLED: false },
    logoInfo: {
      URL_LOGO_LIGHT: logo('logo-service-black'),
      URL_LOGO_DARK: logo('logo-service-white'),
      URL_MASCOT_LOGO: logo('logo-mascot-blue'),
      variant: 'oldnav-default',
    },
    IS_TOUCH: true,
    IS_CROSSNAV_ENABLED: false,
    api_v1_helpers: { error: {} },
    faviconsDefaultValues: {
      DATE: 12,
      ICON_PUBLIC_PATH: `${staticImagesUrl}/favicon/icons/12`,
      VERSION: '2.1',
    },
    currentUserRegion: {},
    noauth: false,
  };
}
