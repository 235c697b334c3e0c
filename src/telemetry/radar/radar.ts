/*
 * Turns each call of `send` into a finished record and hands it to the queue that the page's
 * radars share. A call passes through the middlewares, gets its measures in one form, is merged
 * with the defaults and the page's fields, then checked, logged, queued and, if asked, mirrored to
 * the web analytics. Each radar keeps its own `config`, which is replaced and not changed in
 * place, while the counter, log, queue and configured flag live in `PageRadars`. Configuration
 * should come first: until then each call also reports `vexor_not_configured`. Such reports take
 * the same path, marked as own so that they cannot cause further ones.
 */
import { isObject, isString } from '@/foundation/guards';
import type { VexorClient, VexorParams } from '@/foundation/page';
import { sendAnalyticsEvent, setUpAnalyticsTag } from './analytics-tag';
import { checkRecord } from './check-record';
import { cleanField } from './clean-field';
import { toIntervals } from './intervals';
import { mergeRecords } from './merge-records';
import { print } from './print';
import type { AnalyticsTarget, Middleware, QueueConfig, RadarConfig } from './radar-config';
import type { RadarQueue, RadarRecord } from './radar-queue';

const loggedRecords = 500;
const longestLogName = 32;

/** What all radars of a page share. */
export class PageRadars {
  /**
   * Set by a configuration of any radar on the page; from then on `setConfig` drops the protected
   * keys for all of them.
   */
  isConfigured = false;
  /** Statistics made so far. */
  count = 0;
  readonly log: RadarRecord[] = [];

  constructor(readonly queue: RadarQueue) {}

  /**
   * The log also keeps records that the queue then drops, for instance while it is idle. One goes
   * out for each one in above the limit, so it never holds more than 500.
   */
  push(url: string, record: RadarRecord): void {
    this.log.push(record);
    if (this.log.length > loggedRecords) this.log.shift();
    this.queue.push(url, record);
  }
}

export interface RadarInstance extends VexorClient {
  setConfig: (changes: Partial<RadarConfig>, isReplacing?: boolean) => void;
  /** Also changes what others may not once the radar is configured. */
  unsafeSetConfig: (changes: Partial<RadarConfig>, isReplacing?: boolean) => void;
  getConfig: () => RadarConfig;
  addSplit: (id: string | number) => void;
  getTotalSended: () => number;
  setQueueConfig: (changes: Partial<QueueConfig>) => void;
  getQueueConfig: () => QueueConfig;
  /** A radar with a configuration of its own, over the same queue. */
  getInstanceCopy: () => RadarInstance;
  addMiddleware: (middleware: Middleware) => void;
  removeMiddleware: (middleware: Middleware) => void;
  /** The latest statistics, for debugging. */
  logger: { getLog: () => RadarRecord[]; clear: () => void; maxSize: number };
}

const protectedKeys = ['radarPrefix', 'split', 'r', 'pgid', 'utm', 'o_ss', 'o_v'];

function joinName(name: string | string[]): string {
  return Array.isArray(name) ? name.join('_') : name;
}

/** Every id enclosed by "s": "s12s34s". */
function normaliseSplit(split: string): string {
  const text = `s${split}s`.replace(/s+/g, 's');
  return text === 's' ? '' : text;
}

/**
 * The conditional spreads leave absent keys absent; an explicit `split: undefined` would wipe the
 * earlier value in `mergeConfigs`. Measures without a number take the default `v`: "a:5,b" with
 * `v` 2 becomes { a: 5, b: 2 }.
 */
function normaliseConfig(changes: Partial<RadarConfig>): Partial<RadarConfig> {
  const { split, defaultParams } = changes;
  return {
    ...changes,
    ...(isString(split) && { split: normaliseSplit(split) }),
    ...(defaultParams?.i && {
      defaultParams: { ...defaultParams, i: toIntervals(defaultParams.i, defaultParams.v ?? 1) },
    }),
  };
}

const emptyConfig: RadarConfig = { vexorRadarUrl: '', pgid: '', radarPrefix: '', r: '', defaultParams: {} };

function mergeConfigs(config: RadarConfig, given: Partial<RadarConfig>): RadarConfig {
  const { defaultParams = {}, baseQuery = {} } = given;
  // Default measures replace the earlier ones; other parameters are merged.
  const params = defaultParams.i ? { ...config.defaultParams, i: undefined } : config.defaultParams;
  // The merged records must come after both spreads, or a change of one default parameter would
  // discard the others.
  return {
    ...config,
    ...given,
    defaultParams: mergeRecords(params, defaultParams),
    baseQuery: mergeRecords(config.baseQuery ?? {}, baseQuery),
  };
}

export function createRadar(radars: PageRadars, initial: RadarConfig): RadarInstance {
  let config = initial;

  // Passing `isOwn` as true stops the recursion: a fault in the report itself is printed but not
  // reported again.
  const report = (error: string, name: string, value?: string) => {
    const project = config.defaultParams.p;
    const ending = 'vexor_err';
    // The ending takes 9 characters and the underscore 1, so at most 22 of the project's name
    // remain within the limit of 32.
    const rlog = project
      ? `${String(project).slice(0, longestLogName - ending.length - 1)}_${ending}`
      : ending;
    queueRadar(
      error,
      { skipdwh: true, rlog, rlog_message: { t: name.slice(0, 64), err: error, value } },
      false,
      true,
    );
  };

  const getRecord = (t: string, params: VexorParams): RadarRecord => {
    const { defaultParams, expid, split, r, pgid, utm, o_ss, o_v, baseQuery, radarPrefix } = config;
    // Merged last, so a call cannot override these fields, not even where they are undefined here.
    // The number is used up even if the record is later refused.
    const page = { t, split, r, pgid, utm, o_ss, o_v, baseQuery, uid: radars.count++ };
    const merged = mergeRecords(defaultParams, expid ? { dwh: { expid } } : {}, params, page);
    const record: RadarRecord = {};
    for (const [name, value] of Object.entries(merged)) {
      // A call can thus remove a default by giving null for it. `t_feature` goes only into the
      // name below.
      if (value === undefined || value === null || name === 't_feature') continue;
      if (name !== 'dwh' || !merged.skipdwh) record[name] = cleanField(name, value);
    }
    // Prefix "cal", feature "edit" and name "click" give "cal_edit_click"; empty parts leave no
    // stray underscore.
    record.t = [radarPrefix, merged.t_feature, t].filter(Boolean).join('_');
    return record;
  };

  const mirror = (name: string, { uid, i, v }: RadarRecord, ga: AnalyticsTarget) => {
    const trackingId = isString(ga) ? ga : config.gaTrackingId;
    if (!trackingId) print('error', `Radar #${uid}: no GA tracking id specified`);
    if (!trackingId || radars.queue.getConfig().idle) return;
    const measures = isObject(i) ? Object.entries(i) : [];
    // Measures take the place of `v`: "load" with { a: 5, b: 2 } is sent as "load_a" with 5 and
    // "load_b" with 2.
    if (measures.length === 0) sendAnalyticsEvent(trackingId, name, v);
    for (const [measure, value] of measures) sendAnalyticsEvent(trackingId, `${name}_${measure}`, value);
  };

  const queueRadar = (
    name: string | string[],
    given: VexorParams,
    analytics: AnalyticsTarget,
    /** Reports a fault of another one; its own faults are not reported. */
    isOwn = false,
  ) => {
    if (!radars.isConfigured && !isOwn) {
      report('vexor_not_configured', joinName(name));
      print('warn', 'Your vexor instance is not configured');
    }
    // Copied because `params.i` is reassigned below, which would otherwise change the caller's
    // object.
    let call = { t: name, params: { ...given }, ga: analytics };
    for (const middleware of config.middlewares ?? []) call = middleware(call.t, call.params, call.ga);
    const { params, ga } = call;
    const t = joinName(call.t);
    if (params.i) params.i = toIntervals(params.i, config.defaultParams.v ?? 1);
    const record = getRecord(t, params);
    const { uid } = record;

    const faults = checkRecord(record);
    for (const { error, message, value } of faults) {
      print('debug', 'vexor', uid, record);
      print('error', message);
      if (!isOwn) report(error, t, value);
    }
    // Checked after the loop so that every fault is told first; a record with only lesser faults
    // still goes out.
    if (faults.some(({ isFatal }) => isFatal)) return;

    if (config.verbose) print('debug', 'vexor', uid, record.t, { ...record }, ...(ga ? ['GA: true'] : []));
    radars.push(config.vexorRadarUrl, record);
    if (ga) mirror(t, record, ga);
  };

  const radar: RadarInstance = {
    unsafeSetConfig(changes, isReplacing) {
      radars.isConfigured = true;
      const given = normaliseConfig(changes);
      config = mergeConfigs(isReplacing ? emptyConfig : config, given);
      if (given.gaTrackingId) setUpAnalyticsTag(given.gaTrackingId);
    },
    setConfig(changes, isReplacing) {
      const allowed = Object.entries(changes).filter(
        ([name]) => !radars.isConfigured || !protectedKeys.includes(name),
      );
      radar.unsafeSetConfig(Object.fromEntries(allowed), isReplacing);
    },
    getConfig: () => ({ ...config }),
    // Goes round the protection of `split`. Adding 34 to "s12s" gives "s12ss34", which is
    // normalised to "s12s34s".
    addSplit: (id) => radar.unsafeSetConfig({ split: `${config.split ?? ''}s${id}` }),
    // Counts numbers handed out, so refused records and the radar's own reports are included.
    getTotalSended: () => radars.count,
    setQueueConfig: (changes) => radars.queue.setConfig(changes),
    getQueueConfig: () => radars.queue.getConfig(),
    getInstanceCopy() {
      const copy = createRadar(radars, config);
      // As for a new page: the copy may have its own prefix, referrer and so on.
      radars.isConfigured = false;
      copy.setConfig(config);
      return copy;
    },
    send: (name, params = {}, ga) => queueRadar(name, params, ga),
    // The flush sends everything that waits in the shared queue, also from other radars.
    sendImmediately(name, params, ga) {
      radar.send(name, params, ga);
      radars.queue.flush();
    },
    // A function that is already there is not added twice. The new list leaves a radar that
    // started from the same configuration untouched.
    addMiddleware(middleware) {
      const middlewares = config.middlewares ?? [];
      if (!middlewares.includes(middleware))
        config = { ...config, middlewares: [...middlewares, middleware] };
    },
    removeMiddleware(middleware) {
      config = { ...config, middlewares: config.middlewares?.filter((known) => known !== middleware) };
    },
    logger: {
      getLog: () => [...radars.log],
      // Emptied in place, since the array is shared through `radars`; the count goes on.
      clear: () => void radars.log.splice(0),
      maxSize: loggedRecords,
    },
  };
  return radar;
}
