import { getApolloClient } from '@/client/graphql';
import { getCurrentUserEmail } from '@/client/user';
import {
  BUILD_VERSION,
  LOG_APOLLO_CACHE_ENABLED,
  OFFLINE_LOG_SELECT,
  PERSISTED_LOGS,
  SESSION_START_TS,
} from '@/config/constants';
import { openLinkCleaner, tokenCleaner } from '@/foundation/log-cleaners';
import { cleanLogEntry, plexoLogger } from '@/telemetry/logger';
import { openDeviceLog } from '../start-up/open-device-log';
import { logExportError } from './log-export-error';

const byteOrderMark = '\uFEFF';

/** The cache holds the tokens of shared links, and the addresses of files and private calendars: they open to anybody. */
const cutSecrets = (name: string, value: unknown) =>
  value ? openLinkCleaner(tokenCleaner(value, [name]), [name]) : value;

/** The log in memory, and as much else as the settings ask for and can be read. */
export async function createLogFile(): Promise<Blob> {
  const record = {
    email: getCurrentUserEmail(),
    ts: Date.now(),
    sessionStartTs: SESSION_START_TS,
    version: BUILD_VERSION,
    main: plexoLogger.entries().map(cleanLogEntry),
    offline: PERSISTED_LOGS ? await readPersistedLines() : undefined,
    cache: LOG_APOLLO_CACHE_ENABLED ? await readCache() : undefined,
  };
  return new Blob([byteOrderMark, JSON.stringify(record, cutSecrets)], {
    type: 'application/json;charset=utf-8',
  });
}

async function readPersistedLines(): Promise<unknown> {
  try {
    return await (await openDeviceLog()).writer.getEntries(OFFLINE_LOG_SELECT);
  } catch (error) {
    logExportError('[AppLogsExporter#saveToFile] failed to select persited entries', error);
    return undefined;
  }
}

async function readCache(): Promise<unknown> {
  try {
    return (await getApolloClient()).cache.extract();
  } catch (error) {
    logExportError('[AppLogsExporter#saveToFile] failed to extract apollo cache', error);
    return undefined;
  }
}
