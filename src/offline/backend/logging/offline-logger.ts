import type { DatabaseLogger } from '@/storage/db';
import type { TracerReporter } from '@/telemetry/logger';

/** Reports to the crash tracer; the worker's reports travel through the page. */
export type OfflineTracer = Pick<TracerReporter, 'error' | 'log'>;

export interface OfflineLogger extends DatabaseLogger {
  readonly tracer: OfflineTracer;
}

/** Gives one logger to each area of the offline code. */
export interface OfflineLoggerSpace {
  scope(key: string): OfflineLogger;
  /** Where there are settings to follow: reads them anew. */
  applyConfig?(): Promise<void>;
  /** Where lines are kept on the device: stops that for good. */
  disposePersistedLogsWrite?(): Promise<void>;
}
