import { isAbortError, isNetworkError, isTimeoutError, toError } from '@/foundation/errors';
import { tryOr } from '@/foundation/functions';
import { hasKeys, isError, isFunction, isString } from '@/foundation/guards';
import { getTracerModules } from '@/foundation/page';
import { cleanLogValue } from '../cleaning/clean-log-entries';

const ignoreRules = {
  aborted: isAbortError,
  'no-network': isNetworkError,
  'net-timeout': isTimeoutError,
  network: (error: unknown) => isNetworkError(error) || isTimeoutError(error),
};

/** The name of a kind of error, or a test. */
export type IgnoreRule = keyof typeof ignoreRules | ((error: unknown) => boolean);

export interface TracerErrorOptions {
  /** Errors that say nothing about the calendar. */
  ignore?: readonly IgnoreRule[];
  /** Shown with the report. */
  keys?: Record<string, unknown>;
}

export function isIgnoreRule(value: unknown): value is IgnoreRule {
  return isFunction(value) || (isString(value) && Object.keys(ignoreRules).includes(value));
}

function matches(rule: IgnoreRule, error: unknown): boolean {
  return isString(rule) ? ignoreRules[rule](error) : rule(error);
}

/** The error logger describes what it caught; the tracer wants the error itself back. */
function toDescribedError({ name, message, stack }: Record<'name' | 'message' | 'stack', unknown>): Error {
  const prefix = `${name}: `;
  const text = String(message).replace(/^Uncaught /, '');
  const error = new Error(text.startsWith(prefix) ? text.slice(prefix.length) : text);
  error.name = String(name);
  error.stack = String(stack);
  return error;
}

function toReportedError(value: unknown): Error {
  if (isError(value)) return value;
  if (hasKeys(value, 'name', 'message', 'stack')) return toDescribedError(value);
  const error = toError(cleanLogValue(value));
  // Its stack would show the log itself, always the same, and the tracer takes equal stacks for one error.
  error.stack = String(error);
  return error;
}

/** Reports errors and lines to the page's tracer; does nothing while there is none. */
export class TracerReporter {
  error(error: unknown, issueKey: string, { ignore = [], keys }: TracerErrorOptions = {}): void {
    tryOr(() => {
      // Rules also come from the workers, as plain texts.
      if (ignore.filter(isIgnoreRule).some((rule) => matches(rule, error))) return;
      getTracerModules().error?.error?.(toReportedError(error), { issueKey, keys });
    }, undefined);
  }

  log(text: string): void {
    tryOr(() => getTracerModules().log?.log?.(text), undefined);
  }
}
