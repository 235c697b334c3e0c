/*
 * Logs a failure with its cause, cast to `CoreError`, under a shared default issue key.
 */
import { CoreError } from '@/foundation/errors';
import { AppLogger } from '@/telemetry/logger';

export function logExportError(line: string, cause: unknown, issueKey = 'log-export'): void {
  AppLogger.get().error(line, { error: CoreError.cast(cause, new CoreError(line, { cause })), issueKey });
}
