/*
 * Gives AppLogger its outputs, each with its own levels: the tracer, the mail bridge and the log
 * on the device. The last is passed as a function that opens it, so the set-up itself loads no
 * database.
 */
import {
  APP_LOG_DETAILS_MAIL_BRIDGE_MAX_LENGTH,
  APP_LOG_DETAILS_TRACER_MAX_LENGTH,
  APP_LOG_MAIL_BRIDGE_LVLS,
  APP_LOG_TRACER_LVLS,
  BUILD_VERSION,
  IS_DEBUG,
  OFFLINE_LOG_LVLS,
  PERSISTED_LOGS,
  PLEXOLOGGER_STORE_LAST,
} from '@/config/constants';
import { getWorkerLogCleaner } from '@/offline';
import { sendBridgeLog } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { openDeviceLog } from './open-device-log';

/** Connects the log with its outputs and settings. Comes first at the start: whatever follows may log. */
export function setUpAppLogger(): void {
  // With `PERSISTED_LOGS` off no provider is passed at all, which keeps the rule that only a page
  // with a device log may call openDeviceLog.
  AppLogger.setup({
    isDebug: IS_DEBUG,
    storeLast: PLEXOLOGGER_STORE_LAST,
    tracer: { logLevel: APP_LOG_TRACER_LVLS, maxLength: APP_LOG_DETAILS_TRACER_MAX_LENGTH },
    mailBridge: {
      sendLog: sendBridgeLog,
      logLevel: APP_LOG_MAIL_BRIDGE_LVLS,
      maxLength: APP_LOG_DETAILS_MAIL_BRIDGE_MAX_LENGTH,
      buildVersion: BUILD_VERSION,
    },
    cleaner: getWorkerLogCleaner(),
    persisted: PERSISTED_LOGS ? { logLevel: OFFLINE_LOG_LVLS, getProvider: openDeviceLog } : undefined,
  });
}
