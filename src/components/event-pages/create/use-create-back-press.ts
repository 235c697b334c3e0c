import { selectIsCreateEventFormChange, useEventFormState } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { hasUnsaved, locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { leavings, useSteering } from '@/ui/modals';
import { useBackPress } from '@/ui/native';
import { messages } from '../drafts/form-messages';
import { mayLeaveScreen } from '../drafts/leave-draft-form';
import { sendDraftStatistic } from '../drafts/send-draft-statistic';
import { useDraftHelpers } from '../drafts/use-draft-helpers';
import { useLeaveWithoutDraft } from '../drafts/use-leave-without-draft';
import { leaveField } from '../leave-field';

/** "Back" leaves the form. What is in it is offered as a draft, or asked about where there are none. */
export function useCreateBackPress(isFromDraft: boolean): void {
  const { draftDialogData, editDraftDialogData, savingDialogData } = useDraftHelpers();
  const giveUp = useLeaveWithoutDraft();
  const { openEvent, submitBlocks } = useEventFormState();
  const restingQuestion = isFromDraft ? editDraftDialogData : draftDialogData;
  const question = submitBlocks.saving ? savingDialogData : restingQuestion;
  const steer = useSteering();

  useBackPress(() => {
    leaveField();
    if (question && !submitBlocks.copy && selectIsCreateEventFormChange()) {
      sendDraftStatistic('show_exit_menu');
      // With either answer the form closes.
      leavings.dispatch();
      MailCoreBridge.get().showDialog(question);
      return false;
    }
    // There is no draft to offer while the calendars, or the files of a copied event, are still to come.
    if (hasUnsaved()) {
      const warning = submitBlocks.saving ? formatMessage(messages.stillSaving) : undefined;
      steer(() => void giveUp(), undefined, warning);
      return false;
    }
    // Untouched, it may have been saved all the same, and its web view must not close before that is taken back.
    if (openEvent.getShown().unansweredAttempts?.length) {
      void giveUp();
      return false;
    }
    const mayLeave = mayLeaveScreen();
    locationService.history.back();
    return mayLeave;
  });
}
