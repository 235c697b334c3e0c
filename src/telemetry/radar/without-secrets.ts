import type { VexorParams } from '@/foundation/page';
import { authorizationCleaner, cleanValue, cookieCleaner, tokenCleaner } from '@/foundation/text';

const cleaners = [tokenCleaner, cookieCleaner, authorizationCleaner];

/**
 * The log record as it may leave the page. Errors have no JSON form of their own, and those of the HTTP client would
 * write themselves with their request and its token.
 */
export function withoutSecrets(params?: VexorParams): VexorParams | undefined {
  if (!params || !('rlog_message' in params)) return params;
  return { ...params, rlog_message: cleanValue(params.rlog_message, cleaners) };
}
