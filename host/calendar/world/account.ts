import {
  OfflineBackend,
  OfflineConfigService,
  type OfflineEnvironment,
  type OfflineLogger,
  openConfigDb,
} from '@/offline/backend';
import type { SqlBridge } from '@/storage/db';

const ignore = () => undefined;

const logger: OfflineLogger = {
  debug: ignore,
  info: ignore,
  warn: ignore,
  error: ignore,
  tracer: { error: ignore, log: ignore },
};

/** One person's calendars: the product's own backend over the server's database. */
export class Account {
  readonly backend: OfflineBackend;
  name = '';
  private readonly environment: OfflineEnvironment;

  constructor(
    readonly email: string,
    sqlBridge: SqlBridge,
  ) {
    this.environment = {
      login: email,
      dbEngine: 'sql-bridge',
      sqlBridge,
      // A failure is in the answer of whoever asked.
      reportDatabaseError: ignore,
      buildVersion: 'host',
      tracer: logger.tracer,
      sendMailBridgeLog: ignore,
      loggerCleaner: (batch) => batch,
    };
    // The settings are the same for everybody.
    const db = openConfigDb({ engine: 'sql-bridge', login: 'server', sqlBridge, sys: {}, logger });
    const configService = new OfflineConfigService({ db, env: this.environment });
    this.backend = new OfflineBackend({ configService, loggerSpace: { scope: () => logger } });
  }

  get timezone(): string {
    return this.backend.configService.timezone;
  }

  async prepare(): Promise<void> {
    // There is nobody between the backend and its database: a statement by itself needs no transaction around it.
    const sys = { doNotWrapAtomicRequestsInTransaction: true };
    await this.backend.configService.setConfig('database', { sys });
    await this.followUser();
  }

  /** The days of a person are those of where they live. To be called whenever that or their name changes. */
  async followUser(): Promise<void> {
    const user = await this.backend.userService.getUser();
    this.environment.timeZone = user?.timezone.name;
    this.name = user?.name ?? '';
  }
}
