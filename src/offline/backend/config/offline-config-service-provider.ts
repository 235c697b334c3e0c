import { memoize } from 'es-toolkit';
import type { DatabaseLogger } from '@/storage/db';
import { createConsoleLogger } from '@/telemetry/logger';
import { openConfigDb } from '../database/config-db';
import { databaseSysRegistry } from './offline-config';
import type { OfflineConfigService, OfflineConfigServiceInit } from './offline-config-service';
import type { OfflineEnvironment } from './offline-environment';

interface ProviderOptions {
  /** For the configuration database's own messages, which cannot go into a log that it configures. */
  logger?: DatabaseLogger;
}

interface WarmupOptions extends ProviderOptions {
  /** Answers a service that has read its settings. */
  warmup: true;
}

type Factory<S> = (init: OfflineConfigServiceInit) => S;

export function createOfflineConfigServiceProvider<S extends OfflineConfigService>(
  createService: Factory<S>,
  environment: Omit<OfflineEnvironment, 'login'>,
  options: WarmupOptions,
): (login: string) => Promise<S>;
export function createOfflineConfigServiceProvider<S extends OfflineConfigService>(
  createService: Factory<S>,
  environment: Omit<OfflineEnvironment, 'login'>,
  options?: ProviderOptions,
): (login: string) => S;
/** Gives each login the one configuration service that it has in this page or worker. */
export function createOfflineConfigServiceProvider<S extends OfflineConfigService>(
  createService: Factory<S>,
  environment: Omit<OfflineEnvironment, 'login'>,
  { logger, warmup = false }: ProviderOptions & { warmup?: boolean } = {},
): (login: string) => S | Promise<S> {
  const dbLogger = logger ?? createConsoleLogger(['info', 'error', 'warn'], { prefix: '[OFFLINE_CONFIG]' });
  const getService = memoize((login: string): S | Promise<S> => {
    const { dbEngine, sqlBridge, reportDatabaseError } = environment;
    const db = openConfigDb({
      engine: dbEngine,
      login,
      sqlBridge,
      sys: databaseSysRegistry.setup({}),
      logger: dbLogger,
      reportDatabaseError,
    });
    const service = createService({ db, env: { ...environment, login } });
    if (!warmup) return service;
    const warmService = service.warmupCache().then(() => service);
    // A failed start must not stay for good.
    warmService.catch(() => getService.cache.delete(login));
    return warmService;
  });
  return getService;
}
