import { once } from 'es-toolkit';
import { formatMessage, type Message } from '@/foundation/messages';
import {
  AlertStyle,
  buildAlertDialog,
  buildDialogButton,
  serializeDialog,
  ToolbarActionType,
} from '@/ui/native';
import { messages } from './form-messages';
import { sendDraftStatistic } from './send-draft-statistic';

interface OpenForm {
  /** `isSubmitted`: all of it has been sent, and may have arrived. */
  saveDraft: (isSubmitted?: boolean) => void;
  giveUp: () => void;
}

/** The one that shows. The native dialog stays when the form closes, and must not touch another page. */
let openForm: OpenForm | null = null;

/** Lets the form answer the dialogs, until the function that comes back is called. */
export function registerOpenForm(form: OpenForm): () => void {
  openForm = form;
  return () => {
    if (openForm === form) openForm = null;
  };
}

/** For whoever wants neither a draft nor the event. */
export const giveUpOpenForm = () => openForm?.giveUp();

function drop(): void {
  if (openForm) sendDraftStatistic('click_not_save_draft');
  giveUpOpenForm();
}

function buildButton(title: Message, behavior: AlertStyle, actionHandler: () => void) {
  return buildDialogButton({
    title: formatMessage(title),
    behavior,
    actionType: ToolbarActionType.METHOD,
    actionHandler,
  });
}

function buildDialog(title: Message, saveText: Message, message?: Message, isSubmitted?: boolean): string {
  return serializeDialog(
    buildAlertDialog({
      title: formatMessage(title),
      message: message && formatMessage(message),
      positive_button: buildButton(saveText, AlertStyle.DEFAULT, () => openForm?.saveDraft(isSubmitted)),
      negative_button: buildButton(messages.drop, AlertStyle.CANCEL, drop),
    }),
  );
}

/** As the bridge takes them. Shared by all forms: the handler of a button stays registered for the life of the page. */
export const getDraftDialogs = once(() => ({
  draftDialogData: buildDialog(messages.saveNewQuestion, messages.save),
  editDraftDialogData: buildDialog(messages.saveChangesQuestion, messages.save),
  savingDialogData: buildDialog(messages.saveNewQuestion, messages.save, messages.stillSaving),
  networkErrorDraftDialogData: buildDialog(
    messages.noNetworkTitle,
    messages.saveDraft,
    messages.noNetworkText,
    true,
  ),
}));
