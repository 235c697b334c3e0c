/*
 * Gives the form a single way to ask for closing, used by the returned function and by a click
 * outside. The decision is made in handleConfirmPopupForEvent; this hook supplies what happens for
 * each outcome.
 */
import { useEffect } from 'react';
import type { EventFormState } from '@/components/form-model';
import { useEventFormState, useResetAfterGridClick } from '@/components/form-services';
import { useLatestCallback } from '@/foundation/state/react';
import { useEventChangesConfirmation } from './use-event-changes-confirmation';

/** Closes the form, saves it or asks. */
export function useCloseRequest(state: EventFormState, isClickedOutside = false): () => void {
  const { setForceSubmit, setSubmitBlock, setClickOnGrid } = useEventFormState();
  const { handleConfirmPopupForEvent } = useEventChangesConfirmation(state);
  const discard = useResetAfterGridClick();

  const requestClose = useLatestCallback(() => {
    // The block set while the popup is shown has to be lifted before the submit is forced.
    const save = () => {
      setSubmitBlock('confirmation', false);
      setForceSubmit(true);
    };
    handleConfirmPopupForEvent({
      onClose: discard,
      onAutoSave: save,
      onShowPopup: {
        onSave: save,
        onCancel: discard,
        onShow: () => setSubmitBlock('confirmation', true),
        // Leaves the form open: the click on the grid is forgotten and submitting is allowed
        // again.
        onClose: () => {
          setClickOnGrid({ on: false });
          setSubmitBlock('confirmation', false);
        },
      },
    });
  });

  useEffect(() => {
    if (isClickedOutside) requestClose();
  }, [isClickedOutside, requestClose]);

  return requestClose;
}
