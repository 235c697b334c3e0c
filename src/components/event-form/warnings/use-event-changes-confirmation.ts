/*
 * Carries out the close decision by calling one of the caller's handlers or opening one of two
 * popups. The popup with warnings takes precedence over the plain question about changes. The
 * current state is used both for the decision and for the warnings.
 */
import type { EventFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { useLatestCallback } from '@/foundation/state/react';
import { type ConfirmationRequest, useConfirmationPopup } from '@/ui/modals';
import { CloseDecision, getCloseDecision } from './get-close-decision';
import { useEventWarnings } from './use-event-warnings';

/**
 * onClose at this level discards the form, whereas the onClose within onShowPopup belongs to the
 * popup.
 */
interface CloseHandlers {
  onClose: () => void;
  onAutoSave: () => void;
  onShowPopup: Pick<ConfirmationRequest, 'onSave' | 'onShow' | 'onCancel' | 'onClose'>;
}

export function useEventChangesConfirmation(currentFormState: EventFormState) {
  const { mode, isValid, openEvent } = useEventFormState();
  const warnings = useEventWarnings(mode, currentFormState);
  const { openPopup, isVisible } = useConfirmationPopup({ popupName: 'event_changes' });

  const handleConfirmPopupForEvent = useLatestCallback(
    ({ onClose, onAutoSave, onShowPopup }: CloseHandlers) => {
      // The state at the start is read at the moment of the call, not at render, so the comparison
      // uses the edit as it then is.
      const decision = getCloseDecision({
        mode,
        isValid,
        initialFormState: openEvent.getEdit().seen,
        currentFormState,
      });
      if (decision === CloseDecision.Close) onClose();
      else if (decision === CloseDecision.Save) onAutoSave();
      // Among the warnings "cancel" leads back to the form; in the plain question it discards the changes.
      else if (warnings.hasWarnings) warnings.openPopup({ ...onShowPopup, onCancel: onShowPopup.onClose });
      else openPopup(onShowPopup);
    },
  );

  // openPopup and isVisible refer to the plain question; the popup with warnings does not show in
  // isVisible.
  return { openPopup, handleConfirmPopupForEvent, isVisible };
}
