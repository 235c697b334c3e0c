import { ActionsQueue } from '@/storage/services/actions-queue';
import { metaDatabase } from '../meta/meta-db';
import type { OfflineContext } from '../offline-platform';
import type { LocalChanges } from './local-changes';

/**
 * Takes over what people could not send before their calendar moved from the browser's database to the native one: nobody
 * else would look for it. Gives whether there was anything.
 */
export async function adoptChanges(
  changes: LocalChanges,
  login: string,
  { environment, loggerSpace, unsentFlag }: OfflineContext,
): Promise<boolean> {
  if (environment.dbEngine === 'idb' || !unsentFlag.get()) return false;
  const logger = loggerSpace.scope('meta-db');
  const left = new ActionsQueue(metaDatabase({ engine: 'idb', login, logger, sys: {} }).use('httpQueue'));
  let isAny = false;
  // Only the flag leads there, and a page may end or fail before it has taken them over.
  changes.keepsUnsentFlag = true;
  try {
    isAny = (await left.length()) > 0;
  } finally {
    changes.keepsUnsentFlag = isAny;
  }
  const items = await left.getAll();
  for (const item of items) await changes.queue.insertItem(item);
  // Last: the server knows a change by its id, and takes one that is sent from both for the same.
  await left.delete(items.map(({ uid }) => uid));
  changes.keepsUnsentFlag = false;
  return isAny;
}
