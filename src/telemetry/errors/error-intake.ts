import { tryOr } from '@/foundation/functions';
import { getMember, isError, isFunction, isObject, isString } from '@/foundation/guards';
import { pageConsole } from '@/foundation/page';
import type { ErrorInfo, ErrorReporter, ErrorRule } from './error-info';
import { createMetaData, type MetaData } from './meta-data';
import { addNotes, locateError, REJECTION_NAME, type ReportedError } from './reported-error';
import { createRuleRegistry, type RuleRegistry } from './rule-registry';
import { Tag } from './tag';
import { getText, wrapError } from './wrap-error';

/** An error as the browser reports it, and the address of the page. */
export type RawReport = [
  message: unknown,
  source?: string,
  line?: number,
  col?: number,
  error?: unknown,
  url?: string,
];

export interface ErrorIntake {
  /** Nothing is printed, and the browser does not report errors itself. */
  isSilent: boolean;
  /** The page's own handler of errors, which still hears of each. */
  previousHandler: unknown;
  readonly reporters: ErrorReporter[];
  readonly rules: RuleRegistry;
  readonly metaData: MetaData;
  /** Calls the function and reports what it throws, equal failures of one key only once. */
  attempt: <A extends unknown[], R>(
    key: string | undefined,
    work: (...args: A) => R,
    ...args: A
  ) => R | undefined;
  dispatch: (value: unknown, data?: unknown, rule?: ErrorRule | string) => void;
  /** In place of the page's `onerror`. */
  handleError: (...report: RawReport) => boolean;
  handleRejection: (event: PromiseRejectionEvent) => void;
  /** Reports what was held back, and from then on every error at once. */
  release: () => void;
  forget: () => void;
}

const fallbackRule: ErrorRule = { category: 'unknown', tag: Tag.Unknown, test: true, log: true };

/** Keys of the logger's own steps. */
const guardPrefix = 'MCL:';

/** Every error of the page comes by here: it gets its place, its rule and the page's meta data, and is passed on. */
export function createErrorIntake(early: RawReport[] = []): ErrorIntake {
  const seen = new Set<string>();
  let held: RawReport[] | null = early;
  let depth = 0;

  /**
   * A failure inside of a report is reported in turn. Only when the outermost one is done may its steps fail anew:
   * two reporters that always fail would otherwise keep each other busy for ever.
   */
  const report = (work: () => void) => {
    depth += 1;
    try {
      work();
    } finally {
      depth -= 1;
    }
    if (depth > 0) return;
    for (const key of seen) if (key.startsWith(guardPrefix)) seen.delete(key);
  };

  const notify = ([message, source = '', line = 0, col = 0, error, url = '']: RawReport) => {
    const own: Partial<ReportedError> = isObject(error) ? error : {};
    const info: ErrorInfo = {
      url,
      name: own.name || 'unk',
      message: (message ? getText(message) : '') || own.message || '<<unknown>>',
      source,
      line,
      col,
      uniq: own.uniq,
      stack: own.stack || '',
      detail: own.detail,
      meta: own.meta,
    };
    const rule = own.rule ?? intake.rules.match(info) ?? fallbackRule;
    for (let index = intake.reporters.length - 1; index >= 0; index -= 1) {
      const reporter = intake.reporters[index];
      if (reporter) intake.attempt(`${guardPrefix}notify:${index}`, reporter, info, rule);
    }
  };

  const intake: ErrorIntake = {
    isSilent: true,
    previousHandler: null,
    reporters: [],
    rules: createRuleRegistry((...args) => intake.attempt(...args)),
    metaData: createMetaData((error, err) => intake.dispatch(error, { err }, 'logger-cfg')),

    attempt(key, work, ...args) {
      try {
        return work(...args);
      } catch (thrown) {
        if (!intake.isSilent) pageConsole.error(thrown);
        // What cannot carry the key would be reported again and again.
        const failure: ReportedError =
          isError(thrown) && Object.isExtensible(thrown) ? thrown : wrapError(thrown);
        if (key) failure.uniq = key;
        intake.dispatch(failure);
        return undefined;
      }
    },

    dispatch(value, data, rule) {
      const error: ReportedError = isError(value) ? value : wrapError(value, data);
      if (error.uniq) {
        const key = error.uniq === true ? error.stack || error.message || error.name : error.uniq;
        if (seen.has(key)) return;
        seen.add(key);
        // The stack is about to change.
        addNotes(error, { uniq: key });
      }
      const given = error.rule ?? (isString(rule) ? { category: rule } : rule);
      addNotes(error, {
        rule: given && { ...given, tag: given.tag ?? Tag.Self, category: given.category ?? 'custom' },
        detail: error.detail ?? data,
      });
      intake.handleError(error.message, error.source, error.line, error.col, error);
    },

    handleError(message, source, line, col, error) {
      report(() => {
        let place = { source, line, col };
        if (isError(error)) {
          addNotes(error, { meta: intake.metaData.collect() });
          place = { ...place, ...locateError(error, place) };
        }
        const args: RawReport = [message, place.source, place.line, place.col, error];
        const raw: RawReport = [message, place.source, place.line, place.col, error, getPageUrl()];
        if (held) held.push(raw);
        else notify(raw);
        const key = `${guardPrefix}onerror`;
        const { previousHandler } = intake;
        if (isFunction(previousHandler) && !seen.has(key)) intake.attempt(key, previousHandler, ...args);
      });
      return intake.isSilent;
    },

    handleRejection(event) {
      const { reason } = event;
      let error: ReportedError = reason;
      if (!isError(reason)) {
        const inner: unknown = getMember(reason, 'error');
        error = isError(inner) ? inner : Object.assign(new Error(getText(reason)), { name: REJECTION_NAME });
        addNotes(error, { detail: { sender: 'promise', reason } });
      }
      if (intake.isSilent) event.preventDefault();
      intake.dispatch(error);
    },

    release() {
      const reports = held ?? [];
      held = null;
      for (const raw of reports) report(() => notify(raw));
    },

    forget: () => seen.clear(),
  };
  return intake;
}

function getPageUrl(): string {
  return tryOr(() => location.href, '');
}
