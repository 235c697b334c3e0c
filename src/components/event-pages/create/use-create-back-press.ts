import { selectIsCreateEventFormChange } from '@/components/services';
import { locationService } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { useBackPress } from '@/ui/native';
import { isFirstHistoryEntryStandAlone } from '@/ui/screen';
import { draftsDisabled } from '../drafts/drafts-disabled';
import { hasScreenOfItsOwn } from '../drafts/leave-draft-form';
import { sendDraftStatistic } from '../drafts/send-draft-statistic';
import { useDraftHelpers } from '../drafts/use-draft-helpers';
import { leaveField } from '../leave-field';

/** "Back" leaves the form, unless there is something in it to offer as a draft. */
export function useCreateBackPress(isFromDraft: boolean): void {
  const { draftDialogData, editDraftDialogData } = useDraftHelpers();
  const question = isFromDraft ? editDraftDialogData : draftDialogData;

  useBackPress(() => {
    leaveField();
    if (question && selectIsCreateEventFormChange()) {
      sendDraftStatistic('show_exit_menu');
      MailCoreBridge.get().showDialog(question);
      return false;
    }
    const mayLeaveScreen = draftsDisabled ? isFirstHistoryEntryStandAlone(true) : hasScreenOfItsOwn();
    locationService.history.back();
    return mayLeaveScreen;
  });
}
