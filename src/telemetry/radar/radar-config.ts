import type { OpenedXhr } from '@/foundation/challenge';
import type { VexorParams } from '@/foundation/page';

export type Middleware = (
  t: string | string[],
  params: VexorParams,
  ga: AnalyticsTarget,
) => { t: string | string[]; params: VexorParams; ga: AnalyticsTarget };

/** Whether a statistic also goes to the web analytics, and to which tracking id. */
export type AnalyticsTarget = boolean | string | undefined;

export interface RadarConfig {
  /** Base address of the statistics service. */
  vexorRadarUrl: string;
  /** Identifier of this page view. */
  pgid: string;
  /** Put before every name. */
  radarPrefix: string;
  /** The page's referrer. */
  r: string;
  /** What every statistic has unless it says otherwise. */
  defaultParams: VexorParams;
  /** Experiments, each enclosed by "s". */
  split?: string;
  utm?: string;
  /** Segments and version of the remote configuration. */
  o_ss?: string;
  o_v?: string;
  /** Further parameters of the address. */
  baseQuery?: Record<string, unknown>;
  expid?: string;
  /** Prints every statistic to the console. */
  verbose?: boolean;
  gaTrackingId?: string;
  middlewares?: Middleware[];
}

export interface QueueConfig {
  /** Longest encoded list of statistics in one request. */
  maxBatchSize: number;
  maxChunkSize: number;
  /** Milliseconds from the first statistic of a batch to its request. */
  timeout: number;
  /** Nothing is sent while this is on. */
  idle: boolean;
  /** Asked before each request; false calls it off. */
  beforeSend?: (
    request: XMLHttpRequest,
    options: { url: string; data: string; type: 'POST'; async: true; isPageClosing?: true },
  ) => unknown;
  withoutCredentials?: boolean;
  stalvoXHRInterceptor?: (opened: OpenedXhr) => unknown;
  stalvoPatchedFetch?: typeof fetch;
}
