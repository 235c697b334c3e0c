import type { EventFormState } from '@/components/form-model';
import { sleep } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';

/** The page closes after a save, and would end the requests with it; but nobody is kept waiting for long. */
const LONGEST_WAIT_MS = 2000;

async function deleteAttaches(initial: EventFormState, current: EventFormState): Promise<void> {
  const removed = initial.attaches.filter(
    ({ shareID }) => !current.attaches.some((kept) => kept.shareID === shareID),
  );
  if (removed.length === 0) return;
  const deletion = import('./cloud/delete-removed-files')
    .then((code) => code.deleteRemovedFiles(removed, initial.from))
    .catch((error: unknown) =>
      AppLogger.get().warn('[useDeleteAttaches] files are left in the cloud', { error }),
    );
  await Promise.race([deletion, sleep(LONGEST_WAIT_MS)]);
}

/** For after a save: deletes from the cloud what that save has taken off the event. Never rejects. */
export function useDeleteAttaches(): typeof deleteAttaches {
  return deleteAttaches;
}
