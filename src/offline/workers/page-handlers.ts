/*
 * Does in the page what its workers ask for by message. Payloads arrive as unknown, so each
 * handler checks the shape of its own before using it. Only a database request gets a result back;
 * the other three are answered with an empty reply as soon as their work has run.
 */
import { hasKey, hasKeys, isArray, isObject, isPlainObject, isString } from '@/foundation/guards';
import { DatabaseHealthService } from '@/offline/status';
import { sendBridgeLog } from '@/storage/bridge';
import type { PageMessageHandler } from '@/storage/workers';
import { AppLogger, isIgnoreRule } from '@/telemetry/logger';
import { limitedSqlBridge } from './limited-sql-bridge';
import { WorkerToTabMessageType } from './message-types';

async function askDatabase(request: unknown): Promise<unknown> {
  try {
    // Thrown inside the try, so a malformed request comes back to the worker as an error answer,
    // in the same form as a failure of the bridge.
    if (!hasKeys(request, 'bridgeMsgType', 'payload') || !isObject(request.payload)) {
      throw new TypeError('Not a message for the database');
    }
    return await limitedSqlBridge.send(String(request.bridgeMsgType), request.payload);
  } catch (error) {
    // An error without a message, or with an empty one, still gives the worker some text.
    const text = (hasKey(error, 'message') && error.message) || 'bridge error';
    return { isError: true, error: { type: 'UNKNOWN', text } };
  }
}

function trace(entry: unknown): void {
  if (!hasKeys(entry, 'type', 'payload')) return;
  const { type, payload } = entry;
  const { tracer } = AppLogger.get();
  if (type === 'log' && isString(payload)) tracer.log(payload);
  // A log entry ends here too, since its type is not 'error'. What passes has a payload with both
  // the error and a plain object of options.
  if (type !== 'error' || !hasKeys(payload, 'error', 'options') || !isPlainObject(payload.options)) return;
  const { issueKey, ignore, keys } = payload.options;
  tracer.error(payload.error, String(issueKey), {
    ignore: isArray(ignore) ? ignore.filter(isIgnoreRule) : [],
    keys: isPlainObject(keys) ? keys : undefined,
  });
}

function judgeDatabaseError(report: unknown): void {
  if (hasKey(report, 'error')) DatabaseHealthService.get().handleDatabaseError(report.error);
}

function writeNativeLog(line: unknown): void {
  if (hasKey(line, 'args') && isArray(line.args)) sendBridgeLog(...line.args);
}

/** The worker waits for a reply whatever becomes of the work. */
function withEmptyReply(work: (payload: unknown) => void): PageMessageHandler {
  // If the work throws, the reply still goes out first, and then the error travels on to the
  // caller of the handler.
  return ({ payload }, { reply }) => {
    try {
      work(payload);
    } finally {
      reply();
    }
  };
}

/** Only the page reaches the native app and the tracer: it acts for its workers. */
export async function registerWorkerToPageHandlers(
  listen: (type: string, handler: PageMessageHandler) => Promise<unknown>,
): Promise<void> {
  // Resolves once all four are being listened for; a single failed registration rejects the whole.
  await Promise.all([
    listen(WorkerToTabMessageType.FOUNDATION_PROXY_SQL_BRIDGE, async ({ payload }, { reply }) =>
      reply(await askDatabase(payload)),
    ),
    listen(WorkerToTabMessageType.FOUNDATION_DB_ERROR, withEmptyReply(judgeDatabaseError)),
    listen(WorkerToTabMessageType.TRACER_SEND, withEmptyReply(trace)),
    listen(WorkerToTabMessageType.MAIL_BRIDGE_SEND_LOG, withEmptyReply(writeNativeLog)),
  ]);
}
