/*
 * Asks in an alert whether to leave, and calls `go` only after a yes. The default warning depends
 * on whether a save is still unanswered. Without a manager neither callback runs.
 */
import { formatMessage } from '@/foundation/messages';
import { hasUnanswered } from '@/navigation';
import { messages } from './leave-messages';
import { leavings } from './leavings';
import { AlertModalId } from './modal-ids';
import type { ModalManager } from './modal-manager';

/** Another page would take the place of one with unsaved text. */
export function askToLeave(
  modals: ModalManager | null,
  go: () => void,
  stay: () => void,
  warning = formatMessage(hasUnanswered() ? messages.unansweredWarning : messages.leaveWarning),
): void {
  const close = modals?.showPopout(AlertModalId.KESTO_ALERT, {
    header: formatMessage(messages.leaveQuestion),
    text: warning,
    actions: [
      {
        title: formatMessage(messages.leave),
        mode: 'destructive',
        isIrreversible: true,
        autoCloseDisabled: true,
        // The alert does not close by itself here, so it is closed first. Waiting saves hear of
        // the leaving before `go` changes the page.
        action: () => {
          close?.();
          leavings.dispatch();
          go();
        },
      },
      { title: formatMessage(messages.stay), mode: 'cancel' },
    ],
    onClose: stay,
  });
}
