import { NOTIFY_ERROR_TEST_IDS, NOTIFY_SUCCESS_TEST_IDS, notifyStack } from '@/client/toasts';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';

/** "failed": the changes still wait. "refused": some will never arrive. */
export type SyncNotice = 'success' | 'failed' | 'refused';

/** The one that the next takes the place of. */
let syncToastId: number | undefined;

export function showSyncToast(notice: SyncNotice): void {
  if (syncToastId !== undefined) notifyStack.removeNotify(syncToastId);
  if (notice === 'success') {
    syncToastId = notifyStack.showSuccess({
      comment: formatMessage(messages.syncSuccess),
      closable: true,
      testId: NOTIFY_SUCCESS_TEST_IDS.OfflineBackendSyncSuccess,
    });
    return;
  }
  syncToastId = notifyStack.showError({
    error: formatMessage(messages.syncFailure),
    closable: true,
    withButton: false,
    // The network often comes back while the phone is in a pocket.
    autohide: notice !== 'refused',
    testId: NOTIFY_ERROR_TEST_IDS.OfflineBackendSyncFail,
  });
}

export function showDatabaseErrorToast(): void {
  notifyStack.showError({
    error: formatMessage(messages.databaseError),
    withButton: false,
    testId: NOTIFY_ERROR_TEST_IDS.OfflineDatabaseError,
  });
}

export function showOfflineReadyToast(): void {
  notifyStack.showSuccess({
    comment: formatMessage(messages.offlineReady),
    testId: NOTIFY_SUCCESS_TEST_IDS.OfflineReadySuccess,
  });
}
