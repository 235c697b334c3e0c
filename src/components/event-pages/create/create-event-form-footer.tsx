import { memo } from 'react';
import { useIsTouchMobile } from '@/client/state';
import { Footer, SaveButton, useSlowNetworkSubmit } from '@/components/event-form';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { useConfroomsFormError } from '@/components/services';
import { classNames } from '@/kit';
import { MailCoreBridge } from '@/storage/bridge';
import { getVexor } from '@/telemetry/radar';
import { areRoomsBeingChecked } from '../chosen-rooms';
import { DeleteDraftButton } from '../drafts/delete-draft-button';
import { useDraftHelpers } from '../drafts/use-draft-helpers';
import styles from '../footer-controls.module.css';
import { ConfroomsFormError } from '../rooms/confrooms-form-error';

export const CreateEventFormFooter = memo(function CreateEventFormFooter({
  handleSubmit,
}: {
  handleSubmit: () => void;
}) {
  const { isSubmitButtonDisabled, isSuperAppSlowInternet } = useSlowNetworkSubmit();
  const { networkErrorDraftDialogData } = useDraftHelpers();
  const roomsError = useConfroomsFormError()?.error;
  const isNarrow = useIsTouchMobile();

  const handleSave = () => {
    if (areRoomsBeingChecked()) return;
    if (!isSuperAppSlowInternet || !networkErrorDraftDialogData) return handleSubmit();
    getVexor().sendToTrakimo('create_draft_slow_network');
    MailCoreBridge.get().showDialog(networkErrorDraftDialogData);
  };

  return (
    <Footer flexDirection="column">
      {roomsError && <ConfroomsFormError error={roomsError} />}
      <div className={styles.controls}>
        <SaveButton
          className={classNames(isNarrow && styles.stretched)}
          disabled={isSubmitButtonDisabled}
          testId={EVENT_FORM_TEST_IDS.SAVE}
          onClick={handleSave}
        />
        <DeleteDraftButton />
      </div>
    </Footer>
  );
});
