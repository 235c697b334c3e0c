import { leftUnsentFlag } from '@/offline/status';
import { ActionsQueue } from '@/storage/services/actions-queue';
import { metaDatabase } from '../meta/meta-db';
import type { OfflineContext } from '../offline-platform';
import type { HttpQueueService } from './http-queue';

/**
 * Takes over what people could not send before their calendar moved between the browser's database and the native one:
 * nobody else would look for it. Gives whether there was anything.
 */
export async function adoptChanges(
  queue: HttpQueueService,
  login: string,
  { environment, loggerSpace, unsentFlag }: OfflineContext,
): Promise<boolean> {
  if (!leftUnsentFlag.get()) return false;
  const { dbEngine, sqlBridge } = environment;
  const engine = dbEngine === 'idb' ? 'sql-bridge' : 'idb';
  const logger = loggerSpace.scope('meta-db');
  const left = new ActionsQueue(metaDatabase({ engine, login, logger, sqlBridge, sys: {} }).use('httpQueue'));
  const items = await left.getAll();
  for (const item of items) await queue.insertItem(item);
  if (items.length > 0) unsentFlag.set(true);
  // Last: the server knows a change by its id, and takes one that is sent from both for the same.
  await left.delete(items.map(({ uid }) => uid));
  leftUnsentFlag.set(false);
  return items.length > 0;
}
