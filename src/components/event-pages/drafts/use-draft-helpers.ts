import { useMemo } from 'react';
import { useSearchParams } from 'react-router';
import {
  AlertStyle,
  buildAlertDialog,
  buildDialogButton,
  serializeDialog,
  ToolbarActionType,
  ToolbarLevel,
} from '@/client/native';
import { useEventFormState } from '@/components/services';
import { formatMessage, type Message } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
import { deleteDraft, deleteDraftWithShowToast, saveDraftWithShowToast } from './draft-actions';
import { draftsDisabled } from './drafts-disabled';
import { leaveDraftForm } from './leave-draft-form';
import { messages } from './messages';
import { sendDraftStatistic } from './send-draft-statistic';

export interface DraftHelpers {
  /** Native dialogs, as the bridge takes them. */
  draftDialogData?: string;
  editDraftDialogData?: string;
  networkErrorDraftDialogData?: string;
  /** These two are there when the form was opened from a draft; they tell whether it is gone. */
  deleteDraft?: () => Promise<boolean>;
  deleteDraftWithShowToast?: (level?: ToolbarLevel) => Promise<boolean>;
}

function drop(): void {
  sendDraftStatistic('click_not_save_draft');
  leaveDraftForm();
}

function buildButton(title: Message, behavior: AlertStyle, actionHandler: () => void) {
  return buildDialogButton({
    title: formatMessage(title),
    behavior,
    actionType: ToolbarActionType.METHOD,
    actionHandler,
  });
}

function buildDialog(save: () => void, title: Message, saveText: Message, message?: Message): string {
  return serializeDialog(
    buildAlertDialog({
      title: formatMessage(title),
      message: message && formatMessage(message),
      positive_button: buildButton(saveText, AlertStyle.DEFAULT, save),
      negative_button: buildButton(messages.drop, AlertStyle.CANCEL, drop),
    }),
  );
}

/** What the create form can do with its content as a draft; nothing where drafts are off. */
export function useDraftHelpers(): DraftHelpers {
  const { currentFormState, metrics } = useEventFormState();
  const draftUid = useSearchParams()[0].get('draftUid') || undefined;
  const save = useLatestCallback(() => {
    void saveDraftWithShowToast(currentFormState, metrics, draftUid).then((isSaved) => {
      if (isSaved) leaveDraftForm();
    });
  });

  return useMemo(() => {
    if (draftsDisabled) return {};
    return {
      draftDialogData: buildDialog(save, messages.saveNewQuestion, messages.save),
      editDraftDialogData: buildDialog(save, messages.saveChangesQuestion, messages.save),
      networkErrorDraftDialogData: buildDialog(
        save,
        messages.noNetworkTitle,
        messages.saveDraft,
        messages.noNetworkText,
      ),
      ...(draftUid && {
        deleteDraft: () => deleteDraft(draftUid),
        deleteDraftWithShowToast: (level: ToolbarLevel = ToolbarLevel.parent) =>
          deleteDraftWithShowToast(draftUid, level),
      }),
    };
  }, [save, draftUid]);
}
