/*
 * Passes the caller's routing settings through a registry of defaults and writes the result, with
 * the extra data, to a database table. A save runs from the shared store through a newly built
 * registry to a single put.
 */
import { once } from 'es-toolkit';
import { createDIRegistry, type RegistryValues } from '@/foundation/registry';
import { createDatabase, TableSchema } from '@/storage/db';

interface RoutingSettings {
  /** The service of avatars and statistics. */
  ORMEK_URL: string;
  /** Addresses that begin so are never cached. */
  ANY_CONTENT_DOMAINS_BLACKLIST: readonly string[];
  STATIC_DOMAINS_WHITELIST: readonly string[];
}

export interface SwGlobalConfig {
  routing?: RegistryValues<RoutingSettings>;
  extra?: unknown;
}

interface ConfigRow {
  id: 'global';
  data: { routing: RoutingSettings; extra: unknown };
}

const STATIC_HOSTS = ['img', 'imgs', 'imgs2', 'static', 'cdn', 'fonts'];

/**
 * Built anew for each save, so the page's address and origin are read at that moment.
 */
function getRoutingRegistry() {
  return createDIRegistry<RoutingSettings>({
    ORMEK_URL: 'https://ormek.korvalo.example',
    ANY_CONTENT_DOMAINS_BLACKLIST: [location.href],
    STATIC_DOMAINS_WHITELIST: [
      location.origin,
      ...STATIC_HOSTS.map((host) => `https://${host}.korvalo.example`),
    ],
  });
}

/** Keeps the service worker's configuration where that can read it without a page. */
export class SwBoxConfigStore {
  /**
   * The database is set up on the first call, not on import, and later calls share that store.
   */
  static readonly get = once(() => new SwBoxConfigStore());
  readonly db = createDatabase<{ global: ConfigRow }>('idb', {
    name: 'mail/sw-box/config',
    version: 1,
    schema: { global: TableSchema.describe<ConfigRow>().setPrimaryKey('id').setDtypes({ id: 'TEXT' }) },
  });
  readonly globalConfigStore = this.db.use('global');

  setGlobalConfig({ routing = {}, extra }: SwGlobalConfig): Promise<void> {
    // The id is the primary key and has one possible value, so all saves go to the same row.
    return this.globalConfigStore.put([
      { id: 'global', data: { routing: getRoutingRegistry().setup(routing), extra } },
    ]);
  }
}
