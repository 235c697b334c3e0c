/*
 * Turns changes in the health of the service worker and the web worker into log lines. Each setup
 * function opens a logger scope of its own and hands the matching checker three hooks: a recovery
 * goes out as info, an unavailable worker and a failed check as errors.
 */
import type { OfflineLogger, OfflineLoggerSpace } from '@/offline/backend';
import { getSwDebugInfo } from '@/storage/workers';
import { swHealthChecker, wwHealthChecker } from './delegation';

export function setupSwHealthHooks(loggerSpace: OfflineLoggerSpace): void {
  const logger: OfflineLogger = loggerSpace.scope('sw-health');
  // The registration's state is read when something happens, not at setup. The line is written
  // only after that has come, so it can land behind later ones.
  const log = async (level: 'info' | 'error', message: string, detail: object) =>
    logger[level](message, { ...detail, regStats: await getSwDebugInfo() });
  swHealthChecker().addSwHealthHooks({
    onRecovery: (info, stats) => log('info', 'service worker restored', { info, stats }),
    onUnavailable: (error, stats) =>
      log('error', 'service worker unavailable. switch to tab work', { error, stats }),
    onHealthCheckFail: (error, stats) => log('error', 'service worker health check failed', { error, stats }),
  });
}

export function setupWwHealthHooks(loggerSpace: OfflineLoggerSpace): void {
  const logger = loggerSpace.scope('ww-health');
  wwHealthChecker().addSwHealthHooks({
    onRecovery: (info, stats) => logger.info('web worker restored', { info, stats }),
    onUnavailable: (error, stats) =>
      logger.error('web worker unavailable. switch to tab work', { error, stats }),
    onHealthCheckFail: (error, stats) => logger.error('web worker health check failed', { error, stats }),
  });
}
