/*
 * Holds a status for each attachment id in a global state that starts empty.
 */
import { createGlobalState } from '@/foundation/state';

interface OfflineAttachesState {
  /** By attachment id. */
  attaches: Readonly<Record<string, { status: string }>>;
}

export const offlineAttachesState = createGlobalState<OfflineAttachesState>('calendar/offline-attaches', {
  attaches: {},
});
