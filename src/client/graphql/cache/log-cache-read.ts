/*
 * Sorts the result of a cache read into a kind and, when the logging constant is on, writes it
 * with the caller's details as one info entry, marked when the result is empty.
 */
import type { FetchPolicy } from '@apollo/client/core';
import { APOLLO_CACHE_READ_LOGGING_ENABLED } from '@/config/constants';
import { isArray, isObject } from '@/foundation/guards';
import { AppLogger } from '@/telemetry/logger';

/**
 * Must match the names that getResultKind returns: a kind renamed only there would lose the EMPTY
 * RESULT mark without an error.
 */
const emptyKinds = ['undefined', 'null', 'empty-array', 'empty-object'];

function getResultKind(result: unknown): string {
  if (result === undefined) return 'undefined';
  if (result === null) return 'null';
  if (isArray(result)) return result.length ? 'array' : 'empty-array';
  if (isObject(result)) return Object.keys(result).length ? 'object' : 'empty-object';
  // Zero, false and an empty string end here, so they do not count as empty.
  return 'other';
}

/** Tells why a screen got what it got from the cache, as far as the settings ask for it. */
export function logCacheRead(
  name: string,
  details: object,
  result: unknown,
  fetchPolicy?: FetchPolicy | 'cache-and-network',
): void {
  if (!APOLLO_CACHE_READ_LOGGING_ENABLED) return;
  const resultKind = getResultKind(result);
  const isEmpty = emptyKinds.includes(resultKind);
  AppLogger.get().info(`[cache-read-logger#${name}]${isEmpty ? ' EMPTY RESULT' : ''}`, {
    ...details,
    resultKind,
    ...(isArray(result) && { resultLength: result.length }),
    isEmpty,
    ...(fetchPolicy && { fetchPolicy }),
  });
}
