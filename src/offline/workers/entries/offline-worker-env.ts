import { noop } from '@/foundation/functions';
import { hasKey, isError, isString } from '@/foundation/guards';
import { describeError } from '@/foundation/log-cleaners';
import type { OfflineEnvironment } from '@/offline/backend';
import { limitAnswers, type SqlBridge } from '@/storage/db';
import type { SendToClient } from '@/storage/workers';
import { cleanLogEntries } from '@/telemetry/logger';
import { WorkerToTabMessageType } from '../message-types';

export const WORKER_BUILD_VERSION = 'master:0000000:bundle:5.android-0';

/** On its way to the page an error would lose its name and code, by which the page judges it. */
function toRecord(error: unknown): unknown {
  if (!isError(error)) return error;
  const cause = hasKey(error, 'cause') && isError(error.cause) ? describeError(error.cause) : undefined;
  return { ...describeError(error), cause };
}

/** As long as the worker waits for any other answer. */
const LONGEST_ANSWER_MS = 30_000;

function createSqlBridge(send: SendToClient): SqlBridge {
  const type = WorkerToTabMessageType.FOUNDATION_PROXY_SQL_BRIDGE;
  return limitAnswers(
    {
      send: (bridgeMsgType, payload) =>
        send({ type, payload: { bridgeMsgType, payload } }, { maxWait: 'no' }),
    },
    LONGEST_ANSWER_MS,
  );
}

/** A worker cannot reach the native app: all of that goes through its page. */
export function createOfflineWorkerEnv(
  params: URLSearchParams,
  send: SendToClient,
): Omit<OfflineEnvironment, 'login'> {
  // A report that does not arrive has nobody else to be reported to.
  const tell = (type: string, payload: object) => void send({ type, payload }).catch(noop);
  return {
    dbEngine: params.get('db-engine') === 'sql-bridge' ? 'sql-bridge' : 'idb',
    sqlBridge: createSqlBridge(send),
    reportDatabaseError: (error) =>
      tell(WorkerToTabMessageType.FOUNDATION_DB_ERROR, { error: toRecord(error) }),
    buildVersion: WORKER_BUILD_VERSION,
    tracer: {
      error(error, issueKey, { ignore, keys } = {}) {
        const options = { issueKey, keys, ignore: ignore?.filter(isString) };
        tell(WorkerToTabMessageType.TRACER_SEND, {
          type: 'error',
          payload: { error: toRecord(error), options },
        });
      },
      log: (entry) => tell(WorkerToTabMessageType.TRACER_SEND, { type: 'log', payload: entry }),
    },
    sendMailBridgeLog: (...args) => tell(WorkerToTabMessageType.MAIL_BRIDGE_SEND_LOG, { args }),
    loggerCleaner: cleanLogEntries,
  };
}
