import { listen } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { getShownVisit } from '@/navigation';
import { type LazyCode, lazyMessages } from '@/shell/lazy';
import type { AnyModalId } from '@/ui/modals';
import { isInToast, notifyStack } from '@/ui/toasts';
import { getActiveDialog, type ModalStack } from './modal-stack';

/** For a dialog whose code cannot be had: its opener goes on as after a dismissal, and the user may try again. */
export function offerToAskAgain<Id extends AnyModalId>(stack: ModalStack<Id>, code: LazyCode): void {
  const asked = getActiveDialog(stack.state.get());
  if (!asked) return;
  const visit = getShownVisit();
  stack.handleModalClose();
  stack.closeAllModals();

  const toast = notifyStack.showError({
    error: formatMessage(lazyMessages.notLoaded),
    onRetryClick: () =>
      void code.preload().then(() => {
        if (visit.isShown()) stack.showModal(asked.id, asked.props);
      }),
  });
  // By then the question would be about something that the user has changed.
  const forget = ({ target }: Event) => {
    if (isInToast(target)) return;
    stopListening();
    notifyStack.removeNotify(toast);
  };
  const stopListening = listen(document, ['pointerdown', 'input'], forget, { capture: true });
}
