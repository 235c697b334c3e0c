import { once } from 'es-toolkit';
import { useLayoutEffect, useMemo } from 'react';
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
import { noop } from '@/foundation/functions';
import { formatMessage, type Message } from '@/foundation/messages';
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

/** Saves the form as it was last drawn; a page shows one at a time. */
let saveForm = noop;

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

function buildDialog(title: Message, saveText: Message, message?: Message): string {
  return serializeDialog(
    buildAlertDialog({
      title: formatMessage(title),
      message: message && formatMessage(message),
      positive_button: buildButton(saveText, AlertStyle.DEFAULT, () => saveForm()),
      negative_button: buildButton(messages.drop, AlertStyle.CANCEL, drop),
    }),
  );
}

/** Shared by all forms: the handler of a button stays registered for the life of the page. */
const getDialogs = once(() => ({
  draftDialogData: buildDialog(messages.saveNewQuestion, messages.save),
  editDraftDialogData: buildDialog(messages.saveChangesQuestion, messages.save),
  networkErrorDraftDialogData: buildDialog(
    messages.noNetworkTitle,
    messages.saveDraft,
    messages.noNetworkText,
  ),
}));

/** What the create form can do with its content as a draft; nothing where drafts are off. */
export function useDraftHelpers(): DraftHelpers {
  const { currentFormState, metrics } = useEventFormState();
  const draftUid = useSearchParams()[0].get('draftUid') || undefined;
  useLayoutEffect(() => {
    saveForm = () => {
      void saveDraftWithShowToast(currentFormState, metrics, draftUid).then((isSaved) => {
        if (isSaved) leaveDraftForm();
      });
    };
  }, [currentFormState, metrics, draftUid]);

  return useMemo(() => {
    if (draftsDisabled) return {};
    return {
      ...getDialogs(),
      ...(draftUid && {
        deleteDraft: () => deleteDraft(draftUid),
        deleteDraftWithShowToast: (level: ToolbarLevel = ToolbarLevel.parent) =>
          deleteDraftWithShowToast(draftUid, level),
      }),
    };
  }, [draftUid]);
}
