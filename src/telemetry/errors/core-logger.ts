/*
 * Builds the page's error logger around one error intake, whose rules, reporters and meta data
 * callers share through the returned object. Until the intake is released it only holds errors, so
 * `init` can add rules, take over the page's handlers and add reporters before a held error is
 * sorted. Release follows at once when `preset` is false; otherwise the preset loader calls it
 * when it ends, or a preset does through `__hmr`.
 */
import { isFunction, isString } from '@/foundation/guards';
import type { CoreLogger, VexorClient } from '@/foundation/page';
import type { ErrorReporter, ErrorRule } from './error-info';
import { createErrorIntake, type ErrorIntake, type RawReport } from './error-intake';
import { startPresetLoading } from './load-preset';
import type { MetaData } from './meta-data';
import { createRadarReporter } from './radar-reporter';
import type { RuleRegistry } from './rule-registry';
import { Tag } from './tag';

type Meta = Parameters<MetaData['add']>[0];

export interface CoreLoggerOptions {
  reporters?: ErrorReporter[];
  errors?: {
    silent?: boolean;
    /** Name of the rules to load; false: those given here are all. */
    preset?: string | false;
    presetCacheKey?: string;
    rules?: Record<string, ErrorRule | string>;
    priority?: string[];
    logByDefault?: boolean;
  };
  meta?: Meta;
  dynamicMeta?: Meta[];
  presetSource?: string;
  /** Where the presets of that source lie. */
  presetUrl?: string;
  crossOrigin?: string | false;
  vexor?: VexorClient;
  sendMetaToDwh?: boolean;
}

interface TryCatch {
  <A extends unknown[], R>(key: string, work: (...args: A) => R, ...args: A): R | undefined;
  <A extends unknown[], R>(work: (...args: A) => R, ...args: A): R | undefined;
  /** Lets every error be reported once more. */
  reset: () => void;
}

/** The page's catcher of errors. */
export interface CoreLoggerGlobal extends CoreLogger {
  init: (options?: CoreLoggerOptions) => void;
  tryCatch: TryCatch;
  addToMetaData: MetaData['add'];
  removeFromMeta: MetaData['remove'];
  errors: {
    Tag: typeof Tag;
    reporters: ErrorReporter[];
    rules: RuleRegistry;
    opts: CoreLoggerOptions;
  };
  pkg: { name: string; v: string; lsKey: string; cdn: string; cdnV2: string; cdnV3: string };
  /** Presets call it when their rules are in. */
  __hmr: () => void;
}

/** Errors that were caught before the logger had loaded, and how it is to start. */
export interface EarlyCapture extends Array<RawReport> {
  opts?: CoreLoggerOptions;
  /**
   * Compared by identity with the page's handler at the start, so that the early collector's own
   * one is not kept as the page's.
   */
  onerror?: unknown;
}

/** Which address belongs to a source of presets; any other source means the second. */
const addressNames: Partial<Record<string, 'cdn' | 'cdnV3'>> = { legacy: 'cdn', 'cdn-v1': 'cdnV3' };

/**
 * A string is short for a rule with only a test: `{ a: 'x' }` is stored with test 'x', log true
 * and the tag `Tag.Self`. An explicit `log: false` survives, since `??` replaces only null and
 * undefined. Without `priority`, the order of the object's keys counts.
 */
function addRules({ rules }: ErrorIntake, { errors = {} }: CoreLoggerOptions): void {
  const { rules: given = {}, priority = Object.keys(given), logByDefault = true } = errors;
  for (const [name, rule] of Object.entries(given)) {
    const fields = isString(rule) ? { test: rule } : rule;
    rules.update(name, { ...fields, log: fields.log ?? logByDefault, tag: fields.tag ?? Tag.Self });
  }
  rules.priority(priority);
}

/** Takes the place of the page's handler. What others write there later is called after it. */
function listen(intake: ErrorIntake, early: EarlyCapture | undefined): void {
  if (window.onerror !== early?.onerror) intake.previousHandler = window.onerror;
  window.onerror = intake.handleError;
  window.addEventListener('unhandledrejection', intake.handleRejection);
  // Must follow the assignment above: once this accessor stands, writing to `window.onerror` only
  // changes `previousHandler`, and the browser would not get `handleError`.
  Object.defineProperty(window, 'onerror', {
    configurable: true,
    get: () => intake.previousHandler,
    set: (handler: unknown) => {
      intake.previousHandler = handler;
    },
  });
}

export function createCoreLogger(early?: EarlyCapture): CoreLoggerGlobal {
  const elementId = `mclp-${Date.now()}`;
  const intake = createErrorIntake(early);
  const { rules, reporters, metaData, attempt, dispatch } = intake;

  // A leading function runs without a key. `tryCatch('save', work, 1)` calls `work(1)` under the
  // key 'save', and a second failure of that key goes unreported until `reset`. A key with no
  // function after it calls nothing and gives undefined.
  function tryCatch(...[first, ...rest]: [unknown, ...unknown[]]) {
    if (isFunction(first)) return attempt(undefined, first, ...rest);
    const [work, ...args] = rest;
    return isFunction(work) ? attempt(String(first), work, ...args) : undefined;
  }

  const logger: CoreLoggerGlobal = {
    init(options = {}) {
      const { errors = {}, meta, dynamicMeta = [], presetUrl, crossOrigin = 'anonymous' } = options;
      const { preset = 'base', logByDefault = true } = errors;
      logger.errors.opts = options;
      addRules(intake, options);
      intake.isSilent = Boolean(errors.silent);
      // Guarded, so that a page which refuses to have `onerror` redefined still gets its reporters
      // and preset; the failure goes to the intake like any other.
      attempt(undefined, listen, intake, early);
      // The intake calls reporters from last to first, so the ones from the options hear of an
      // error before the radar does.
      reporters.push(
        createRadarReporter({ ...options, version: logger.pkg.v }),
        ...(options.reporters ?? []),
      );
      // For a preset to fill in.
      rules.update('host', { test: false, log: logByDefault });
      for (const data of [meta, ...dynamicMeta]) if (data) metaData.add(data);
      const addressName = addressNames[options.presetSource ?? ''] ?? 'cdnV2';
      if (presetUrl) logger.pkg[addressName] = presetUrl;
      // No script will end the holding back here, so it ends now, after rules and reporters are in
      // place.
      if (preset === false) {
        intake.release();
        return;
      }
      startPresetLoading({
        baseUrl: logger.pkg[addressName],
        name: preset,
        version: logger.pkg.v,
        versionKey: logger.pkg.lsKey,
        cacheKey: errors.presetCacheKey,
        onEnd: intake.release,
        elementId,
        crossOrigin,
      });
    },
    dispatchError: dispatch,
    dispatchRenderError: (error, info, rule) => dispatch(error, { sender: 'render', info }, rule),
    tryCatch: Object.assign(tryCatch, { reset: intake.forget }),
    addToMetaData: metaData.add,
    removeFromMeta: metaData.remove,
    errors: { Tag, reporters, rules, opts: {} },
    pkg: {
      name: '@korvalo-core/logger',
      v: '17.7.5',
      lsKey: '@korvalo-core/logger:preset:ver',
      cdn: '',
      cdnV2: '',
      cdnV3: '',
    },
    __hmr: intake.release,
  };
  return logger;
}
