/*
 * Forwards four plain logging calls to a layered logger, one level each, and carries the tracer
 * beside it untouched. Whatever `log` returns is dropped with `void`, so a caller gets nothing to
 * await.
 */
import type { LayeredLogger } from '@/telemetry/logger';
import type { OfflineLogger, OfflineTracer } from './offline-logger';

/** The logger of one area of the offline code. */
export class ScopedLayerLogger implements OfflineLogger {
  constructor(
    private readonly logger: LayeredLogger,
    readonly tracer: OfflineTracer,
  ) {}

  info(message: string, detail?: unknown): void {
    void this.logger.log('info', message, detail);
  }

  warn(message: string, detail?: unknown): void {
    void this.logger.log('warn', message, detail);
  }

  error(message: string, detail?: unknown): void {
    void this.logger.log('error', message, detail);
  }

  debug(message: string, detail?: unknown): void {
    void this.logger.log('debug', message, detail);
  }
}
