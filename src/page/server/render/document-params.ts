import { features, getConfigurableString, getConfigurableValue } from '@/config';
import {
  DEFAULT_VIEWPORT,
  type DocumentParams,
  inlineSources,
  stringifyJsonForScriptContent as toJson,
} from '../../templates';
import { env, slot, user } from '../context';
import { type ConfigEntries, getAppConfig, readConfigEntries } from './app-config';
import { getAllFonts, getBranding, getDefaultFonts } from './branding';
import { filterChunks, filterEntries } from './page-files';
import type { PageOptions, PageResult } from './page-result';
import type { ProjectConfig, ServerString } from './project-config';
import { getCdnRetryConfig, getTracerConfig, getVexorConfig } from './telemetry-configs';

export interface RenderInput {
  locale?: string;
  props: PageResult;
  head?: string;
  body?: string;
  entries?: string[];
  chunks?: Record<string, string[]>;
  projectConfig?: ProjectConfig;
  /** What the request has written to the console. */
  debugInfo?: unknown[] | null;
  /** Problems that the page should know of. */
  logs?: string[];
}

/** The plug-in packages of this build, for the page's resolver. */
const localPackages = {
  versions: { local: { 'themes.outsource': '3.10.1' } },
  packages: { 'themes.outsource': { path: '/', i18n: true, source: 'cdn' } },
};

export function getDocumentParams(input: RenderInput, config: ProjectConfig): DocumentParams {
  const options = input.props.props?.pageOptions ?? {};
  const entries = readConfigEntries(config);
  const appConfig = getAppConfig(input, entries);
  const branding = getBranding(config, entries.livracData, appConfig);
  const telemetry = getTelemetryParams(config, entries, branding.radarOrigin);
  const cdnRetry = getCdnRetryConfig();
  return {
    ...inlineSources,
    ...telemetry,
    ...getPageParams(input, options),
    isLocalServer: env.serverType === 'local',
    appConfig: toJson(appConfig),
    appConfigRaw: appConfig,
    HAS_MARVESTO_LOCAL_DEPS: Object.keys(localPackages.packages).length > 0,
    marvestoLocal: toJson(localPackages),
    featuresConfig: '{}',
    cdnRetryConfig: cdnRetry.enabled ? toJson(cdnRetry) : null,
    staticBaseUrl: appConfig.staticBaseUrl,
    activeEmail: user.activeEmail,
    documentLogoUrl: branding.logoUrl,
    documentLogoSrc: branding.logoSrc,
    documentLogoAlt: branding.logoAlt,
    documentTitle: getConfigurableValue(config.title ?? '', undefined) || branding.logoAlt,
    documentFavicon: branding.favicon,
    documentThemeColor: branding.themeColor,
    setMetaThemeColor: !config.theme?.skipMetaThemeColor,
    documentFont: getAllFonts(options.fonts, config.fonts, getDefaultFonts(branding.fontBaseUrl)).join(''),
    debugInfo: input.debugInfo ? toJson(input.debugInfo) : null,
    redirectTo: '',
    redirectPermanent: false,
    redirectMetaMetric: '',
    redirectVexorProject: telemetry.vexorProject,
  };
}

function getTelemetryParams(config: ProjectConfig, entries: ConfigEntries, radarOrigin: string) {
  const { ostrelEntry, livracFeatures } = entries;
  const read = (value: ServerString = '') =>
    getConfigurableString(config.livrac ?? {}, livracFeatures, value);
  const radar = getConfigurableValue(config.radar?.configsParams ?? {}, undefined);
  const vexor = getVexorConfig(
    read(config.radar?.project) || config.name,
    radarOrigin,
    radar.config,
    ostrelEntry,
  );
  const tracer = getTracerConfig(config.tracer ?? {}, ostrelEntry, user.activeEmail, features);
  return {
    vexorBaseUrl: radarOrigin,
    vexorProject: vexor.defaultParams.p,
    vexorConfig: toJson(vexor),
    vexorQueueConfig: toJson(radar.queueConfig),
    tracerConfig: tracer && toJson(tracer),
    counterTopkorvaloId: read(config.counter?.topkorvalo),
    coreKeeperTimespentSection: config.coreKeeper?.timespent?.section ?? 'main',
    coreLoggerPreset: config.coreLogger?.preset,
    coreLoggerPresetSource: config.coreLogger?.presetSource,
  };
}

function getPageParams(input: RenderInput, options: PageOptions) {
  const { locale = '', head = '', body = '' } = input;
  const entry = filterEntries(input.entries ?? []);
  const ahead = filterChunks(input.chunks ?? {}, options.preloadableChunkNames);
  return {
    documentLang: locale.split('_')[0] ?? '',
    documentMetaViewport: options.metaViewport ?? DEFAULT_VIEWPORT,
    documentScriptsDeferLoad: true,
    documentScripts: entry.scripts,
    documentStyleLinks: entry.styles,
    documentScriptChunks: ahead.scripts,
    documentStyleChunks: ahead.styles,
    documentHtmlClassList: options.htmlClassList?.join(' ') ?? '',
    documentHead: head,
    documentHeadline: options.headline ? slot.headline() : null,
    documentHeadlineDisplay: options.headline === 'hidden' ? 'none' : 'block',
    documentPortalHeader: options.portalHeader !== false,
    documentBackgroundColor: options.backgroundColor ?? '#fff',
    documentBodyClassList: [env.isMobileApp ? 'is-mobile-app' : [], options.bodyClassList ?? []]
      .flat()
      .join(' '),
    documentBody: body,
    documentFooter: options.footer ? slot.footer() : null,
    documentSSRData: '{}',
    documentLockGetOwnPropertyDescriptorDisabled:
      options.lockGetOwnPropertyDescriptorDisabled ||
      features.has('lock-get-own-property-descriptor-disabled'),
  } satisfies Partial<DocumentParams>;
}
