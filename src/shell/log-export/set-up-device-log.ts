import { FOUNDATION_ENABLED, PERSISTED_LOGS_EXPORT_ENABLED } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { DatabaseHealthService, whenOfflineApi } from '@/offline';
import type { DeviceLog } from '@/offline/backend';
import { ZuntalBridgeAction, ZuntalBridgeService } from '@/storage/bridge';
import { openDeviceLog } from '../start-up/open-device-log';
import { logExportError } from './log-export-error';

/** Looks after the log on the device: it stops with its database, and the host may be told how to read it. */
export async function setUpDeviceLog(): Promise<void> {
  const log = await openDeviceLog();
  DatabaseHealthService.get().addHealthHooks({
    onUnavailable: (error) => void stopWriting(log, error).catch(noop),
  });
  if (!PERSISTED_LOGS_EXPORT_ENABLED) return;
  await ZuntalBridgeService.get().send({
    action: ZuntalBridgeAction.SetLogConfig,
    payload: { logSelectQueries: [describeLogTable(log)] },
  });
}

/** Each line written to a broken database would fail, and be logged in its turn. */
async function stopWriting({ writer }: DeviceLog, error: unknown): Promise<void> {
  writer.destroy();
  logExportError('[AppLogsExporter#setup] dispose persisted logs', error, 'logger-db');
  // Last: where the offline client could not start, there is nothing to wait for.
  if (FOUNDATION_ENABLED) await (await whenOfflineApi()).disposePersistedLogsWrite();
}

function describeLogTable({ db }: DeviceLog) {
  const columns = Object.entries(db.tableColumnDataTypes('logger'));
  return {
    query: `SELECT * FROM ${db.transformedTableName('logger')} ORDER BY "ts" ASC;`,
    scheme: Object.fromEntries(
      columns.map(([name, type]) => [name, type.toLowerCase() === 'json' ? 'json' : 'primitive']),
    ),
  };
}
