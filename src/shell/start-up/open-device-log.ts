/*
 * Loads the offline backend on demand and asks it for the log of the current user. The levels, the
 * intervals and the choice of database engine come from the config constants, and one login serves
 * both the log and its database.
 */
import { getCurrentUserEmail } from '@/client/user';
import {
  FOUNDATION_USE_BRIDGE_DB,
  OFFLINE_DB_ATOMIC_NO_TRANSACTION,
  OFFLINE_LOG_CUT_INT_MS,
  OFFLINE_LOG_DB_LVLS,
  OFFLINE_LOG_KEEP_LAST_MS,
  OFFLINE_LOG_LVLS,
  OFFLINE_LOG_W_TMOUT_MS,
} from '@/config/constants';
import { DatabaseHealthService, sqlBridgeSender } from '@/offline';
import type { DeviceLog } from '@/offline/backend';
import { loadOfflineBackend } from '@/offline/load-offline-backend';

/** The user's log on the device. The databases are loaded for it, so only a page that keeps one may ask. */
export async function openDeviceLog(): Promise<DeviceLog> {
  // Read before the wait for the backend, so the log belongs to whoever was the user when it was
  // asked for.
  const login = getCurrentUserEmail();
  const { getPersistedLogProvider } = await loadOfflineBackend();
  return getPersistedLogProvider({
    login,
    db: {
      engine: FOUNDATION_USE_BRIDGE_DB,
      login,
      sqlBridge: sqlBridgeSender,
      // The health service is looked up only when an error occurs, not while the log is being
      // opened.
      reportDatabaseError: (error) => DatabaseHealthService.get().handleDatabaseError(error),
      sys: { doNotWrapAtomicRequestsInTransaction: OFFLINE_DB_ATOMIC_NO_TRANSACTION },
    },
    logLevels: OFFLINE_LOG_DB_LVLS,
    writer: {
      logLevel: OFFLINE_LOG_LVLS,
      autoCutInterval: OFFLINE_LOG_CUT_INT_MS,
      keepLast: OFFLINE_LOG_KEEP_LAST_MS,
      writeTimeout: OFFLINE_LOG_W_TMOUT_MS,
    },
  });
}
