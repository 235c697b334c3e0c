import { isBoolean, isNumber } from '@/foundation/guards';
import {
  authorizationCleaner,
  cleanValue,
  defaultLogCleaners,
  tokenCleaner,
} from '@/foundation/log-cleaners';

/**
 * What callers attach, as it may leave the page. Errors have no written form, or one with their whole request. The
 * copy also lets go of requests and answers that the log of statistics would hold on to.
 */
export function cleanField(name: string, value: unknown): unknown {
  if (name === 'i' || isBoolean(value) || isNumber(value)) return value;
  if (name === 'rlog_message') return cleanValue(value, defaultLogCleaners);
  return cleanValue(value, [tokenCleaner, authorizationCleaner], [name]);
}
