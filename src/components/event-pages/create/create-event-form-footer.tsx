/*
 * Draws the bottom bar of the create form and decides what a save does: submit the event, or on a
 * slow network offer a draft through a native dialog. A tap goes to useSaveWithRooms, which is
 * handed the save function defined here.
 */
import { memo } from 'react';
import {
  AskAgainButton,
  Footer,
  SaveButton,
  useAskForCalendars,
  useSlowNetworkSubmit,
} from '@/components/event-form';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { MailCoreBridge } from '@/storage/bridge';
import { getVexor } from '@/telemetry/radar';
import { useIsTouchMobile } from '@/ui/state';
import { DeleteDraftButton } from '../drafts/delete-draft-button';
import { useDraftHelpers } from '../drafts/use-draft-helpers';
import styles from '../footer-controls.module.css';
import { ConfroomsFormError } from '../rooms/confrooms-form-error';
import { useSaveWithRooms } from '../rooms/use-save-with-rooms';

/**
 * memo helps only while both callbacks keep their identity; the hooks inside still render it anew.
 */
export const CreateEventFormFooter = memo(function CreateEventFormFooter({
  handleSubmit,
  keepEvent,
}: {
  handleSubmit: () => void;
  keepEvent: (checked: Promise<void>) => void;
}) {
  const { isSubmitButtonDisabled, isCalendarAwaited, isSuperAppSlowInternet } = useSlowNetworkSubmit();
  // Once there is a function to ask again, the network no longer counts as slow here, the button
  // stops waiting for the calendar, and the notice offers the repeat.
  const askAgain = useAskForCalendars(isCalendarAwaited || isSuperAppSlowInternet);
  // The two blocks look different: saving shows the button as loading, copy as awaiting data,
  // because the original has not come yet.
  const { saving, copy } = useEventFormState().submitBlocks;
  const { networkErrorDraftDialogData } = useDraftHelpers();
  const isNarrow = useIsTouchMobile();

  // What has failed to come the save asks for itself: the network may be back by now.
  const isSlow = isSuperAppSlowInternet && !askAgain;

  const save = () => {
    // Without dialog data even a slow save is submitted, as there is nothing else to offer.
    if (!isSlow || !networkErrorDraftDialogData) return handleSubmit();
    getVexor().sendToTrakimo('create_draft_slow_network');
    MailCoreBridge.get().showDialog(networkErrorDraftDialogData);
  };
  // Just the case in which save would submit in spite of the slow network, so useSaveWithRooms has
  // to know of it.
  const isCalendarDue = isSlow && !networkErrorDraftDialogData;
  const { roomsError, isSaveDue, handleSave } = useSaveWithRooms(save, keepEvent, isCalendarDue);

  return (
    <Footer
      flexDirection="column"
      notice={
        <>
          {roomsError && <ConfroomsFormError error={roomsError} />}
          {askAgain && <AskAgainButton onClick={askAgain} />}
        </>
      }
    >
      <div className={styles.controls}>
        <SaveButton
          className={isNarrow ? styles.stretched : undefined}
          disabled={isSubmitButtonDisabled}
          isDataAwaited={(isCalendarAwaited && !askAgain) || copy}
          loading={isSaveDue || saving}
          testId={EVENT_FORM_TEST_IDS.SAVE}
          onClick={handleSave}
        />
        <DeleteDraftButton />
      </div>
    </Footer>
  );
});
