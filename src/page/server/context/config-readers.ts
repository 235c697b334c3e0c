import type { RemoteConfiguration } from '@/config';
import { isPlainObject } from '@/foundation/guards';
import { logError } from './parvo-console';
import { getUnsafe } from './variables';

type Config = Record<string, unknown>;

const OSTREL_DEFAULT_CONFIG = '{}';

/** Nothing for a text that is no JSON record. */
function parseRecord(text: string, failure: string): Config | undefined {
  try {
    const value: unknown = JSON.parse(text);
    if (isPlainObject(value)) return value;
  } catch (error) {
    logError(failure, error);
  }
  return undefined;
}

function getRecord(config: Config, key: string): Config | undefined {
  const entry = config[key];
  return isPlainObject(entry) ? entry : undefined;
}

/** The server's feature table, with an entry for each app. */
export const featureTable = {
  raw: () => getUnsafe('frontend_features') || '{}',
  json: (): Config => parseRecord(featureTable.raw(), 'features parse:') ?? {},
  entry: (key: string) => getRecord(featureTable.json(), key),
};

/** The remote configuration: one record for all apps. */
export const ostrel = {
  raw: () => getUnsafe('raw_ostrel') || OSTREL_DEFAULT_CONFIG,
  json: (): RemoteConfiguration => parseRecord(ostrel.raw(), 'ostrel parse:') ?? {},
  entry: (_key?: string) => ostrel.json(),
};

/** What an organisation's administration has switched on. */
export const braldenAdmin = {
  raw: () => getUnsafe('b2b_paid_options') || '{}',
  json: (): Config => parseRecord(braldenAdmin.raw(), 'braldenAdmin parse:') ?? {},
  entry: () => braldenAdmin.json(),
};

let parsedLivrac: { text: string; record: Config } | undefined;

/** The configuration service. Its text is long and is read many times for each request. */
export const livrac = {
  raw: () => getUnsafe('raw_livrac') ?? '',
  json(): Config {
    const text = livrac.raw();
    if (parsedLivrac?.text !== text) {
      parsedLivrac = { text, record: (text && parseRecord(text, 'livrac parse failed:')) || {} };
    }
    return parsedLivrac.record;
  },
  entry: (key: string) => getRecord(livrac.json(), key) ?? {},
};
