// The dedicated worker: runs the local backend beside the page, so that no query or sync holds up a finger.
import { GraphQLError } from 'graphql';
import { hasKey, hasKeys, isArray, isString } from '@/foundation/guards';
import {
  createOfflineBackendProvider,
  createOfflineConfigServiceProvider,
  OfflineConfigService,
} from '@/offline/backend';
import { withWebLock } from '@/storage/db';
import { answerWorkerCanTalkCheck, createClientListener, createClientSender } from '@/storage/workers';
import { cleanLogEntries, isLogEntry, plexoLogger } from '@/telemetry/logger';
import { TabToWorkerMessageType } from '../message-types';
import { createOfflineWorkerEnv } from './offline-worker-env';

/**
 * The worker's settings come in the query of its own address, such as 'db-engine' and 'ww-logs'.
 */
const params = new URLSearchParams(location.search);
const listen = createClientListener({ logger: plexoLogger });
const offlineWorkerEnv = createOfflineWorkerEnv(params, createClientSender({ logger: plexoLogger }));
const getConfigService = createOfflineConfigServiceProvider(
  (init) => new OfflineConfigService(init),
  offlineWorkerEnv,
);
const getBackend = createOfflineBackendProvider((login) => ({ configService: getConfigService(login) }));

/** On its way to the page an error would lose its type and path. */
function withPlainErrors(result: unknown): unknown {
  // A result without a list of errors passes untouched. Otherwise a copy is made in which each
  // GraphQLError becomes the plain object of its toJSON.
  if (!hasKey(result, 'errors') || !isArray(result.errors)) return result;
  return {
    ...result,
    errors: result.errors.map((error) => (error instanceof GraphQLError ? error.toJSON() : error)),
  };
}

// The mere presence of 'ww-logs' counts, not its value: 'ww-logs=0' turns the logs on too.
plexoLogger.setup({ silent: !params.has('ww-logs'), storeLast: 100 });
answerWorkerCanTalkCheck({ logger: plexoLogger });

listen(TabToWorkerMessageType.CLEAN_LOGGER_BATCH, ({ payload }, { reply }) => {
  // A missing batch is an error, but single entries of another shape are just left out, so the
  // answer can be shorter than the batch.
  if (!hasKey(payload, 'batch') || !isArray(payload.batch)) throw new TypeError('No log entries were given');
  reply(cleanLogEntries(payload.batch.filter(isLogEntry)));
});

listen(TabToWorkerMessageType.FOUNDATION_RPC, async ({ payload }, { reply }) => {
  // Checked before any backend is made: the email chooses whose backend it is, and the arguments
  // are spread into the call.
  if (
    !hasKeys(payload, 'email', 'method', 'arguments') ||
    !isString(payload.email) ||
    !isArray(payload.arguments)
  ) {
    throw new TypeError('Not a call of the offline backend');
  }
  const { email, method, arguments: args } = payload;
  // The reply is part of the work, so under a lock it is sent before the lock is let go. The page
  // cannot get the lock between a finished write and its answer.
  const work = async () =>
    reply(withPlainErrors(await (await getBackend(email)).rpcCall(String(method), ...args)));
  // Without its lock the page has taken the work over.
  if (hasKey(payload, 'lock')) await withWebLock(String(payload.lock), work, { ifAvailable: true });
  else await work();
});
