import type { EventEdit, OpenEvent } from '@/components/form-model';
import { sleep } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';

/** The page closes afterwards, and would end the requests with it; but nobody is kept waiting for long. */
const LONGEST_WAIT_MS = 2000;

async function cleanUp(which: 'deleteRemoved' | 'discardNew', edit: EventEdit): Promise<void> {
  if (edit.seen.attaches === edit.shown.attaches) return;
  const cleaning = import('./cloud/delete-removed-files')
    .then((code) => code[which](edit))
    .catch((error: unknown) => AppLogger.get().warn('[cleanUpFiles] failed', { error }));
  await Promise.race([cleaning, sleep(LONGEST_WAIT_MS)]);
}

/** For after a save: deletes from the cloud what the person has taken off the event with it. Never rejects. */
export const deleteRemovedFiles = (edit: EventEdit) => cleanUp('deleteRemoved', edit);

/** For a form that is left unsaved: its new files would stay behind public links that nobody knows of. */
export async function discardNewFiles(openEvent: OpenEvent): Promise<void> {
  if (!openEvent.isSent) await cleanUp('discardNew', openEvent.getEdit());
}

/** For a draft that is deleted. What was attached to it belongs to no event. */
export async function discardDraftFiles(openEvent: OpenEvent): Promise<void> {
  const { seen, shown } = openEvent.getEdit();
  if (shown.attaches.length > 0) await cleanUp('discardNew', { seen: { ...seen, attaches: [] }, shown });
}
