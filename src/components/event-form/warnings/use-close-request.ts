import { useCallback, useEffect, useState } from 'react';
import { useEventFormState, useResetAfterGridClick } from '@/components/services';
import { useLatestCallback } from '@/foundation/state/react';
import { useEventChangesConfirmation } from './use-event-changes-confirmation';

function useEventFormCloseHandler(): () => void {
  const { setForceSubmit, setSubmitBlock, setClickOnGrid } = useEventFormState();
  const { handleConfirmPopupForEvent } = useEventChangesConfirmation();
  const discard = useResetAfterGridClick();

  return useLatestCallback(() => {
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
        onClose: () => {
          setClickOnGrid({ on: false });
          setSubmitBlock('confirmation', false);
        },
      },
    });
  });
}

/** Closes the form, saves it or asks. The decision waits a render, for the last keystrokes to arrive. */
export function useCloseRequest(flush: () => void, isClickedOutside = false): () => void {
  const [isRequested, setIsRequested] = useState(false);
  const handleClose = useEventFormCloseHandler();

  const requestClose = useCallback(() => {
    flush();
    setIsRequested(true);
  }, [flush]);

  useEffect(() => {
    if (isClickedOutside) requestClose();
  }, [isClickedOutside, requestClose]);

  useEffect(() => {
    if (!isRequested) return;
    setIsRequested(false);
    handleClose();
  }, [isRequested, handleClose]);

  return requestClose;
}
