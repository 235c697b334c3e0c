import { isPlainObject } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';
import type { ErrorInfo, ErrorRule } from './error-info';

type CaughtError = [info: ErrorInfo, rule: ErrorRule];

/** Where the document keeps errors until the app's own logger has started. */
interface RuntimeErrors {
  _: CaughtError[];
  add: (caught: CaughtError) => void;
}

function isRuntimeErrors(value: unknown): value is RuntimeErrors {
  return isPlainObject(value) && Array.isArray(value._);
}

/** Writes the errors that the document has caught so far, and every later one, to the log. */
export function interceptRuntimeErrors(
  logger: { error: (message: string, detail: { error: ErrorInfo }) => void },
  onError?: (info: ErrorInfo, rule: ErrorRule) => void,
): void {
  const runtimeErrors = getPageGlobal('runtimeErrors');
  if (!isRuntimeErrors(runtimeErrors)) return;
  runtimeErrors.add = ([info, rule]) => {
    if (rule.log !== false) logger.error(`[JS] ${info.message}`, { error: info });
    onError?.(info, rule);
  };
  for (const caught of runtimeErrors._.splice(0)) runtimeErrors.add(caught);
}
