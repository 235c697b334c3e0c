import { once } from 'es-toolkit';
import { useLayoutEffect, useMemo } from 'react';
import { useSearchParams } from 'react-router';
import type { CreateAttempt } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { formatMessage, type Message } from '@/foundation/messages';
import { useVisit } from '@/navigation';
import {
  AlertStyle,
  buildAlertDialog,
  buildDialogButton,
  serializeDialog,
  ToolbarActionType,
  ToolbarLevel,
} from '@/ui/native';
import { showSomethingWrong } from '@/ui/toasts';
import { draftsDisabled } from './drafts-disabled';
import { messages } from './form-messages';
import { leaveDraftForm } from './leave-draft-form';
import { loadDraftActions } from './load-draft-actions';
import { sendDraftStatistic } from './send-draft-statistic';

export interface DraftHelpers {
  /** Native dialogs, as the bridge takes them. */
  draftDialogData?: string;
  editDraftDialogData?: string;
  networkErrorDraftDialogData?: string;
  /** The form may have been left, and kept as a draft, before it had anything to send. */
  keepAttempts?: (unanswered: readonly CreateAttempt[]) => void;
  /** For when the event has been made. */
  deleteDraft?: () => Promise<void>;
  /** There when the form was opened from a draft; tells whether that is gone. */
  deleteDraftWithShowToast?: (level?: ToolbarLevel) => Promise<boolean>;
}

interface OpenForm {
  save: () => void;
  drop: () => void;
}

/** The form closes afterwards, and nobody is kept waiting for a network that is gone. */
const LONGEST_WITHDRAWAL_MS = 2000;

/** The one that shows. The native dialog stays when the form closes, and must not touch another page. */
let openForm: OpenForm | null = null;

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
      positive_button: buildButton(saveText, AlertStyle.DEFAULT, () => openForm?.save()),
      negative_button: buildButton(messages.drop, AlertStyle.CANCEL, () => openForm?.drop()),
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
  const { openEvent, metrics, submitBlocks } = useEventFormState();
  const visit = useVisit();
  const draftUid = useSearchParams()[0].get('draftUid') || undefined;

  // An upload ends with its form, and so its file cannot follow into the draft.
  const lacksFiles = Boolean(submitBlocks.upload);
  const isSaving = Boolean(submitBlocks.saving);

  useLayoutEffect(() => {
    const leave = () => {
      if (visit.isShown()) leaveDraftForm();
    };
    const save = async () => {
      const { saveDraftWithShowToast } = await loadDraftActions();
      if (await saveDraftWithShowToast(openEvent, metrics, { openedUid: draftUid, lacksFiles })) leave();
    };
    const drop = async () => {
      sendDraftStatistic('click_not_save_draft');
      // What is being saved needs no draft, and goes on.
      if (!isSaving) {
        const withdrawal = loadDraftActions().then((code) => code.withdrawAttempts(openEvent, draftUid));
        await withTimeout(withdrawal, LONGEST_WITHDRAWAL_MS).catch(noop);
      }
      leave();
    };
    const form = { save: () => void save().catch(showSomethingWrong), drop: () => void drop() };
    openForm = form;
    return () => {
      if (openForm === form) openForm = null;
    };
  }, [openEvent, metrics, draftUid, lacksFiles, isSaving, visit]);

  return useMemo<DraftHelpers>(() => {
    if (draftsDisabled) return {};
    return {
      ...getDialogs(),
      keepAttempts: (unanswered) =>
        void loadDraftActions()
          .then((actions) => actions.keepAttempts(openEvent, draftUid, unanswered))
          .catch(noop),
      deleteDraft: () =>
        loadDraftActions()
          .then(({ dropMadeDraft }) => dropMadeDraft(openEvent, draftUid))
          .catch(noop),
      ...(draftUid && {
        deleteDraftWithShowToast: async (level: ToolbarLevel = ToolbarLevel.parent) =>
          (await loadDraftActions()).deleteDraftWithShowToast(draftUid, level),
      }),
    };
  }, [draftUid, openEvent]);
}
