import type { EventEdit } from '@/components/form-model';
import { sleep } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';

/** The page closes afterwards, and would end the requests with it; but nobody is kept waiting for long. */
const LONGEST_WAIT_MS = 2000;

/** For after a save: deletes from the cloud what the person has taken off the event with it. Never rejects. */
export async function deleteRemovedFiles(edit: EventEdit): Promise<void> {
  if (edit.seen.attaches === edit.shown.attaches) return;
  const cleaning = import('./cloud/delete-removed-files')
    .then(({ deleteRemoved }) => deleteRemoved(edit))
    .catch((error: unknown) => AppLogger.get().warn('[deleteRemovedFiles] failed', { error }));
  await Promise.race([cleaning, sleep(LONGEST_WAIT_MS)]);
}
