import { AppLogger } from '@/telemetry/logger';

/** Every line begins with the tag. */
export function createAttachesLogger(prefix = ''): AppLogger {
  return AppLogger.scope({ prefix, tracer: { issueKey: 'offline-attaches' } });
}
