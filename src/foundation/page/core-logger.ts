import { tryOr } from '@/foundation/functions';
import { hasKey, isFunction } from '@/foundation/guards';
import { getPageGlobal } from './page-global';

/** How an error is counted and logged; a text stands for the category alone. */
export interface CoreLoggerRule {
  category?: string;
  /** A `Tag` of the catcher's, usually. */
  tag?: string;
  /** False: no log record; a text: a record of that name. */
  log?: boolean | string;
  /** Not counted. */
  silent?: boolean;
}

/** The page's catcher of errors, which an inline script makes, as far as the app calls it. */
export interface CoreLogger {
  dispatchError: (error: unknown, data?: unknown, rule?: CoreLoggerRule | string) => void;
  dispatchRenderError: (error: unknown, info?: unknown, rule?: CoreLoggerRule | string) => void;
}

function isCoreLogger(value: unknown): value is CoreLogger {
  return hasKey(value, 'dispatchError') && isFunction(value.dispatchError);
}

export function getCoreLogger(): CoreLogger | undefined {
  const logger = getPageGlobal('coreLogger');
  return isCoreLogger(logger) ? logger : undefined;
}

/** Errors are reported from `catch` blocks: a failing logger must not hide what went wrong there. */
function report(dispatch: (logger: CoreLogger) => void): void {
  const logger = getCoreLogger();
  if (logger) tryOr(() => dispatch(logger), undefined);
}

export function coreLoggerDispatchError(
  error: unknown,
  data?: unknown,
  rule?: CoreLoggerRule | string,
): void {
  report((logger) => logger.dispatchError(error, data, rule));
}

/** For errors that an error boundary caught, with the component stack. */
export function coreLoggerDispatchRenderError(
  error: unknown,
  info?: unknown,
  rule?: CoreLoggerRule | string,
): void {
  report((logger) => logger.dispatchRenderError(error, info, rule));
}

type TaggedDispatch = (category: string, error: unknown, data?: unknown, log?: boolean | string) => void;

function createTaggedDispatch(tag: string): TaggedDispatch {
  return (category, error, data, log) => coreLoggerDispatchError(error, data, { category, tag, log });
}

/** The app's own fault. */
export const coreLoggerDispatchSelfError = createTaggedDispatch('self');
/** Counted, but no fault. */
export const coreLoggerDispatchIgnoredError = createTaggedDispatch('ign');
/** A failed call of an API. */
export const coreLoggerDispatchAPIError = createTaggedDispatch('api');
/** An issue that is known already. */
export const coreLoggerDispatchKnownError = createTaggedDispatch('known');
