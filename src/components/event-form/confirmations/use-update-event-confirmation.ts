import { FOLLOWING_FOR_UPDATE_ATTENDEES } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { ModalId, useModalManager } from '@/ui/modals';
import type { EventUpdate } from './event-update';
import { getRangeQuestion } from './get-range-question';

/** Saves at once, or first asks which occurrences are meant. `onClose` hears that the user gave no answer. */
export function useUpdateEventConfirmation(
  canChangeSeries: boolean,
  onUpdate: (update: EventUpdate) => void,
  onClose?: () => void,
): (update: EventUpdate) => void {
  const modals = useModalManager();

  return useLatestCallback((update: EventUpdate) => {
    const question = getRangeQuestion(update, {
      canInviteToFollowing: FOLLOWING_FOR_UPDATE_ATTENDEES,
      canChangeSeries,
    });
    if (!question) {
      onUpdate(update);
      return;
    }
    // The card is still there, and takes a key press, while it slides away.
    let isAnswered = false;
    modals?.showModal(ModalId.EDIT_RECURRENCE_POPUP, {
      ...question,
      event: update.event,
      updatedFields: update.updatedFields,
      hideComment: true,
      onClose,
      handleUpdateEvent: (answer) => {
        if (isAnswered) return;
        isAnswered = true;
        onUpdate({ ...update, ...answer });
        modals.closeActiveModal();
      },
    });
  });
}
