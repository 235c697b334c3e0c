/*
 * Runs one error at a time through a fresh service and checks both the resulting health and what
 * the hook was told. The same error can be fatal on one engine and harmless on the other.
 */
import { expect, it } from 'vitest';
import { DatabaseHealthService } from './database-health-service';

const unknownError = { name: 'DatabaseError', message: '', cause: { name: 'UnknownError' } };
const fullDisk = { name: 'DatabaseError', message: '', cause: { name: 'QuotaExceededError' } };

it.each([
  ['idb', unknownError, false],
  ['idb', fullDisk, false],
  ['sql-bridge', unknownError, true],
  ['sql-bridge', { name: 'DatabaseError', message: '', code: 'SQLITE_CORRUPT' }, false],
  ['sql-bridge', { name: 'DatabaseError', message: '', cause: { message: 'x SQLITE_FULL y' } }, false],
  ['sql-bridge', { name: 'DatabaseError', message: '', code: 'SQLITE_BUSY' }, true],
  ['sql-bridge', new Error('SQLITE_CORRUPT'), true],
] as const)('on %s after %o the database is healthy: %s', (engine, error, isHealthy) => {
  const health = new DatabaseHealthService(engine);
  const reported: unknown[] = [];
  health.addHealthHooks({ onUnavailable: (cause) => reported.push(cause) });
  health.handleDatabaseError(error);
  // A plain Error that mentions SQLITE_CORRUPT changes nothing, because its name is not
  // 'DatabaseError'. Hooks get the outer error, not its cause.
  expect([health.isHealthy(), reported]).toEqual([isHealthy, isHealthy ? [] : [error]]);
});
