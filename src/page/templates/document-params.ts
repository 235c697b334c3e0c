import type { AppConfig } from '@/config';
import type { inlineSources } from './inline-scripts';

/** Script-safe JSON, which a template writes as it is. */
type Json = string | null;

export interface LinkedFile {
  url: string;
  rel: string;
  /** Whatever the page shows first, it needs this file. */
  isCommon?: boolean;
}

/** What the render step hands to a template. Texts are plain unless they say that they are markup or JSON. */
export interface DocumentParams extends Readonly<typeof inlineSources> {
  isLocalServer: boolean;
  staticBaseUrl: string;
  activeEmail?: string;
  appConfig: Json;
  appConfigRaw: AppConfig;
  HAS_MARVESTO_LOCAL_DEPS: boolean;
  marvestoLocal: Json;
  featuresConfig: Json;
  cdnRetryConfig: Json;
  debugInfo: Json;

  vexorBaseUrl: string;
  vexorProject: string;
  vexorConfig: Json;
  vexorQueueConfig: Json;
  tracerConfig: Json;
  counterTopkorvaloId?: string | null;
  coreKeeperTimespentSection: string;
  coreLoggerPreset?: string;
  coreLoggerPresetSource?: string;

  documentLang: string;
  documentLogoUrl: string;
  documentLogoSrc: string;
  documentLogoAlt: string;
  documentTitle: string;
  documentMetaViewport: string;
  documentFavicon: string;
  documentThemeColor: string;
  setMetaThemeColor: boolean;
  documentScriptsDeferLoad: boolean;
  documentScripts: string[];
  documentStyleLinks: string[];
  documentScriptChunks: LinkedFile[];
  documentStyleChunks: LinkedFile[];
  documentHtmlClassList: string;
  documentHeadlineDisplay: 'none' | 'block';
  documentPortalHeader: boolean;
  documentBackgroundColor: string;
  documentBodyClassList: string;
  documentSSRData: Json;
  documentLockGetOwnPropertyDescriptorDisabled: boolean;

  /** Markup, like the four below. */
  documentFont: string;
  documentHead: string;
  documentHeadline: string | null;
  documentBody: string;
  documentFooter: string | null;

  redirectTo: string;
  redirectPermanent: boolean;
  redirectMetaMetric: string;
  redirectVexorProject: string;
}

export type PageTemplate = (params: DocumentParams) => string;

export const DEFAULT_VIEWPORT = 'user-scalable=no,width=device-width,initial-scale=1.0';
