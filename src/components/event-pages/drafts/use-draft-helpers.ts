import { once } from 'es-toolkit';
import { useEffect, useLayoutEffect, useMemo } from 'react';
import { useSearchParams } from 'react-router';
import { selectIsOnline } from '@/client/network';
import type { CreateAttempt } from '@/components/form-model';
import { useEventFormState } from '@/components/services';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { formatMessage, type Message } from '@/foundation/messages';
import { useLatestCallback } from '@/foundation/state/react';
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
  savingDialogData?: string;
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
  giveUp: () => void;
}

/** The form closes afterwards, and nobody is kept waiting for a network that is gone. */
const getLongestWithdrawalMs = () => (selectIsOnline() ? 2000 : 300);

/** The one that shows. The native dialog stays when the form closes, and must not touch another page. */
let openForm: OpenForm | null = null;

/** For whoever has deleted the draft, and wants no event either. */
export const giveUpOpenForm = () => openForm?.giveUp();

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
  savingDialogData: buildDialog(messages.saveNewQuestion, messages.save, messages.stillSaving),
  networkErrorDraftDialogData: buildDialog(
    messages.noNetworkTitle,
    messages.saveDraft,
    messages.noNetworkText,
  ),
}));

const useDraftUid = () => useSearchParams()[0].get('draftUid') || undefined;

/**
 * Leaves the form of somebody who wants no event. The page's form also answers the native dialogs from here, of which "no"
 * means the same.
 */
export function useLeaveWithoutDraft(): () => Promise<void> {
  const { openEvent, metrics, submitBlocks, setIsDisabled } = useEventFormState();
  const visit = useVisit();
  const draftUid = useDraftUid();

  const leave = () => {
    if (visit.isShown()) leaveDraftForm();
  };
  const save = useLatestCallback(async () => {
    const { saveDraftWithShowToast } = await loadDraftActions();
    // An upload ends with its form, and so its file cannot follow into the draft.
    const lacksFiles = Boolean(submitBlocks.upload);
    if (await saveDraftWithShowToast(openEvent, metrics, { openedUid: draftUid, lacksFiles })) leave();
  });
  const withdraw = useLatestCallback(async () => {
    const { seen, shown } = openEvent.getEdit();
    // What an earlier form of the draft has sent may long be known to the person.
    const isOwn = shown.unansweredAttempts !== seen.unansweredAttempts;
    // What is being saved goes on.
    if (submitBlocks.saving || !isOwn || !shown.unansweredAttempts?.length) return;
    setIsDisabled(true);
    await (await loadDraftActions()).withdrawUnwanted(openEvent, draftUid);
  });
  // The menu and the app lead away, too, and ask nobody here.
  useEffect(() => () => void withdraw().catch(noop), [withdraw]);
  const giveUp = useLatestCallback(async () => {
    await withTimeout(withdraw(), getLongestWithdrawalMs()).catch(noop);
    leave();
  });

  useLayoutEffect(() => {
    const drop = () => {
      sendDraftStatistic('click_not_save_draft');
      void giveUp();
    };
    const form = { save: () => void save().catch(showSomethingWrong), drop, giveUp: () => void giveUp() };
    openForm = form;
    return () => {
      if (openForm === form) openForm = null;
    };
  }, [save, giveUp]);
  return giveUp;
}

/** What the create form can do with its content as a draft; nothing where drafts are off. */
export function useDraftHelpers(): DraftHelpers {
  const { openEvent } = useEventFormState();
  const draftUid = useDraftUid();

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
