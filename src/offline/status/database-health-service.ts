/*
 * Keeps one flag for the health of the local database and tells hooks when it is lost. Errors
 * handed to the service are matched against lists for the engine in use; only a match lowers the
 * flag, and others leave it as it was.
 */
import { once } from 'es-toolkit';
import {
  FOUNDATION_USE_BRIDGE_DB,
  IDB_UNRECOVERABLE_ERROR_MESSAGES,
  IDB_UNRECOVERABLE_ERROR_NAMES,
  SQL_UNRECOVERABLE_ERROR_CODES,
} from '@/config/constants';
import { tryOr } from '@/foundation/functions';
import { getMember, hasKey, hasKeys, isFunction, isString } from '@/foundation/guards';
import type { DatabaseEngine } from '@/storage/db';

interface DatabaseHealthHooks {
  onUnavailable: (error: unknown) => void;
}

function isIndexedDbOffered(): boolean {
  // Naming a global that does not exist throws, hence the wrapper with false to fall back on.
  return tryOr(() => isFunction(indexedDB.open) && IDBKeyRange !== undefined, false);
}

/** That member of the error and of its cause. */
function readTexts(error: unknown, member: 'name' | 'message' | 'code'): string[] {
  const cause = getMember(error, 'cause');
  // A missing member turns into false here, and the filter drops it together with values that are
  // no strings, such as a numeric code.
  return [error, cause].map((value) => hasKey(value, member) && value[member]).filter(isString);
}

/** Whether the local databases can still be relied on. Once they cannot, that holds until the page ends. */
export class DatabaseHealthService {
  static readonly get = once(() => new DatabaseHealthService(FOUNDATION_USE_BRIDGE_DB));

  private _healthy: boolean;
  private readonly hooks: DatabaseHealthHooks[] = [];

  constructor(private readonly engine: DatabaseEngine) {
    // An unhealthy start calls no hook, as none can be there yet: who adds one later has to ask
    // isHealthy() too.
    this._healthy = engine === 'sql-bridge' || isIndexedDbOffered();
  }

  isHealthy(): boolean {
    return this._healthy;
  }

  updateHealthStatus(isHealthy: boolean, error?: unknown): void {
    this._healthy = isHealthy;
    // Hooks run on each unhealthy report, also when the flag was down already, so they must bear
    // being called again.
    if (!isHealthy) for (const { onUnavailable } of this.hooks) onUnavailable(error);
  }

  markUnhealthy(error: unknown): void {
    this.updateHealthStatus(false, error);
  }

  /** Goes by names and texts, not by classes: errors of the worker arrive as plain records. */
  isUnrecoverableError(error: unknown): boolean {
    if (!hasKeys(error, 'name', 'message') || error.name !== 'DatabaseError') return false;
    const isMentioned = (text: string) =>
      readTexts(error, 'message').some((message) => message.includes(text));
    if (this.engine === 'sql-bridge') {
      const codes = readTexts(error, 'code');
      // A code must match whole, while a message need only contain it: 'x SQLITE_FULL y' in the
      // cause counts when 'SQLITE_FULL' is listed.
      return SQL_UNRECOVERABLE_ERROR_CODES.some((code) => codes.includes(code) || isMentioned(code));
    }
    return (
      readTexts(error, 'name').some((name) => IDB_UNRECOVERABLE_ERROR_NAMES.includes(name)) ||
      IDB_UNRECOVERABLE_ERROR_MESSAGES.some(isMentioned)
    );
  }

  handleDatabaseError(error: unknown): void {
    if (this.isUnrecoverableError(error)) this.markUnhealthy(error);
  }

  addHealthHooks(...hooks: DatabaseHealthHooks[]): void {
    this.hooks.push(...hooks);
  }
}
