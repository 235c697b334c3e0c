import type { VexorParams } from '@/foundation/page';
import type { CdnRetryOptions } from './loading/cdn-retry';
import type { ModuleLoader } from './loading/module-loader';
import type { PackageResolverInput } from './loading/trebbo';

/** What the boot scripts, the native side and the telemetry kit leave on the global object for each other. */
export interface BootGlobals {
  userKeeper?: { time(name: string): void };
  __INJECTED_OSTREL__?: { config?: Record<string, unknown> };
  __INJECTED_APP_CONFIG__?: { config?: { userEmail?: string; theme?: string } };
  __CLND_CONFIG_FEATURES?: ClndConfigFeatures;
  __CLND_CONFIG_NEW?: unknown;
  __CLND_CONFIG?: { vexorCfgOver: VexorOverride };
  __APP_CONFIG?: {
    name: string;
    mode: string;
    locale: string;
    staticBaseUrl?: string;
    trebboUrls: PackageResolverInput['url'];
    ostrel?: { ShortSegments?: string; Version?: string };
  };
  __MARVESTO_LOCAL?: PackageResolverInput['local'];
  __APP_CONFIG_OVERRIDES?: {
    vexor?: VexorOverride['vexor'];
    vexorQueue?: VexorOverride['vexorQueue'];
    coreKeeper?: { timespent: Record<string, unknown> };
    tracer?: Record<string, unknown>;
  };
  TS?: number;
  pgid?: string;
  vexor?: {
    setConfig(config: Record<string, unknown>): void;
    setQueueConfig(config: Record<string, unknown>): void;
    send(name: string, params?: VexorParams): void;
    sendImmediately(name: string, params?: VexorParams): void;
  };
  ZuntalBridge?: { send(name: string, payload: unknown): Promise<unknown> };
  createRetryCDN?: (options?: CdnRetryOptions) => void;
  showLoadFailure?: () => void;
  _topkorvalo?: Record<string, unknown>[];
  opera?: unknown;
  CalendarJsBridge?: { SendLog?: (text: string) => void };
  ExternalRouter?: object;
  i18n?: (text: string) => string;
  require?: ModuleLoader['require'];
  requirejs?: ModuleLoader['require'];
  define?: ModuleLoader['define'];
  SourceType?: Record<string, string>;
  trebbo?: (input: PackageResolverInput) => void;
  coreKeeper?: { init(options: { timespent: Record<string, unknown> }): void };
  runtimeErrors?: { _: unknown[]; add(entry: unknown): void };
  coreLogger?: {
    init(options: Record<string, unknown>): void;
    dispatchError(error: unknown, detail: Record<string, unknown>): void;
    dispatchSelfError?: (category: string, error: unknown, detail: Record<string, unknown>) => void;
  };
  initTracer?: (config: Record<string, unknown>) => void;
}

export interface ClndConfigFeatures {
  appSource: string;
  useOauthVexor: unknown;
  oauthUrl: unknown;
  isMini: unknown;
  disableLogger: unknown;
  includeRatingSSR: unknown;
  isBraldenSuperapp: boolean;
  dwhTopLevelProduct: unknown;
}

export interface VexorOverride {
  vexor: { defaultParams: Record<string, unknown>; vexorRadarUrl: string; radarPrefix: string };
  vexorQueue: { idle: unknown; withoutCredentials: unknown };
}

// The one place where the global object is taken for what the scripts make of it.
export const boot = window as unknown as BootGlobals;
