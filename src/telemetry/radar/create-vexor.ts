/*
 * Builds the statistics client: a function that sends a statistic written as text and also carries
 * the radar's methods as properties. A text is split into a name and parameters, which go to the
 * radar, and the radar works on a queue created along with it. Configuration arrives as one flat
 * object and is divided between radar and queue.
 */
import { radarUrl } from '@/config/default-addresses';
import { tryOr } from '@/foundation/functions';
import { isTruthy } from '@/foundation/guards';
import type { VexorParams } from '@/foundation/page';
import { createRadar, PageRadars, type RadarInstance } from './radar';
import type { AnalyticsTarget, QueueConfig, RadarConfig } from './radar-config';
import { RadarQueue } from './radar-queue';

/** The page's configuration as it stands in the document, with the older names of some members. */
export interface FlatConfig extends Partial<Omit<RadarConfig, 'middlewares' | 'expid'>> {
  VEXOR_RADAR_URL?: string;
  RadarPrefix?: string;
  GA_TRACKING_ID?: string;
  project?: string;
  ActiveEmail?: string;
  MAX_BATCH_SIZE?: number;
  MAX_CHUNK_SIZE?: number;
  beforeSend?: QueueConfig['beforeSend'];
  timeout?: number;
  idle?: boolean;
  withoutCredentials?: boolean;
  stalvoXHRInterceptor?: QueueConfig['stalvoXHRInterceptor'];
  stalvoPatchedFetch?: QueueConfig['stalvoPatchedFetch'];
}

export interface Vexor extends Omit<RadarInstance, 'setConfig'> {
  /** Sends a statistic written as a text: "name&key=value". */
  (text: string, options?: { immediately?: boolean; ga?: AnalyticsTarget }): void;
  setConfig: (config: FlatConfig) => void;
}

/** Only what is there: an absent member must not clear what was configured before. */
function getPresent<T extends object>(record: T): Partial<T> {
  // False, 0 and empty texts are kept, so a caller can still switch something off.
  const entries = Object.entries(record).filter(([, value]) => value !== undefined && value !== null);
  return Object.fromEntries(entries) as Partial<T>;
}

/**
 * Where a member has two names, the newer one wins. Project and email become the default
 * parameters only if none are given outright; with neither present the member is left out, not set
 * to an empty object.
 */
function getRadarConfig(config: FlatConfig): Partial<RadarConfig> {
  const { verbose, pgid, split, utm, o_ss, o_v, baseQuery } = config;
  const user = getPresent({ p: config.project, email: config.ActiveEmail });
  return getPresent({
    verbose,
    pgid,
    split,
    utm,
    o_ss,
    o_v,
    baseQuery,
    vexorRadarUrl: config.vexorRadarUrl ?? config.VEXOR_RADAR_URL,
    radarPrefix: config.radarPrefix ?? config.RadarPrefix,
    gaTrackingId: config.gaTrackingId ?? config.GA_TRACKING_ID,
    defaultParams: config.defaultParams ?? (Object.keys(user).length > 0 ? user : undefined),
  });
}

function getQueueConfig(config: FlatConfig): Partial<QueueConfig> {
  const { beforeSend, timeout, idle, withoutCredentials, stalvoXHRInterceptor, stalvoPatchedFetch } = config;
  return getPresent({
    beforeSend,
    timeout,
    idle,
    withoutCredentials,
    stalvoXHRInterceptor,
    stalvoPatchedFetch,
    maxBatchSize: config.MAX_BATCH_SIZE,
    maxChunkSize: config.MAX_CHUNK_SIZE,
  });
}

function decode(text: string): string {
  // Malformed escapes such as a lone "%" make the decoding throw; the text then stays as it was.
  return tryOr(() => decodeURIComponent(text), text);
}

function parseParams(pairs: readonly string[]): VexorParams {
  return Object.fromEntries(
    pairs.filter(isTruthy).map((pair) => {
      // Only the first "=" separates, so "b=x=y" gives b the value "x=y". Values are read as JSON
      // where possible: "a=1" gives the number 1, "c=abc" stays text, and a bare "d" becomes an
      // empty text. Of repeated names the last wins.
      const [name = '', ...rest] = pair.split('=');
      const value = decode(rest.join('='));
      return [decode(name), tryOr((): unknown => JSON.parse(value), value)];
    }),
  );
}

/** The page's one client of the statistics radar. */
export function createVexor(): Vexor {
  // Every call makes another queue with its own closing listeners.
  const queue = new RadarQueue();
  const radar = createRadar(new PageRadars(queue), {
    vexorRadarUrl: radarUrl,
    pgid: (Date.now() + Math.random()).toString(36),
    radarPrefix: '',
    r: typeof document === 'undefined' ? '' : document.referrer,
    defaultParams: { p: 'mail', t_feature: '', v: 1, skipdwh: false },
  });
  // Script engines without a page have no such function.
  if (typeof addEventListener === 'function') {
    // Between the two, and without the first, there may be more to send.
    for (const event of ['beforeunload', 'pagehide']) addEventListener(event, () => queue.flushOnClose());
  }

  const sendText: (...args: Parameters<Vexor>) => void = (text, { immediately, ga } = {}) => {
    const [name = '', ...pairs] = text.split('&');
    // The chosen function is called on its own, so neither may rely on `this`.
    const send = immediately ? radar.sendImmediately : radar.send;
    send(name, parseParams(pairs), ga);
  };
  // The last object replaces the radar's `setConfig` on the returned function only; `radar` keeps
  // its own, which the replacement calls.
  return Object.assign(sendText, radar, {
    setConfig(config: FlatConfig) {
      radar.setConfig(getRadarConfig(config));
      radar.setQueueConfig(getQueueConfig(config));
    },
  });
}
