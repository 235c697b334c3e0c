import { omit } from 'es-toolkit';
import type { EventFormState } from '@/components/form-model';
import type { EventFormMetrics } from '@/components/services';
import { DEEPLINK_UPDATE_TAB_ANDROID } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { showNativeToast, ToolbarLevel } from '@/ui/native';
import { selectConfroomsList } from '@/ui/state';
import { notifyStack } from '@/ui/toasts';
import { changeStoredDrafts } from './draft-storage';

import { toDraftTimes } from './draft-times';
import { messages } from './messages';
import { sendDraftStatistic } from './send-draft-statistic';

/** The list of drafts may be open in the web view beneath. */
const refreshCalendarTab = () => MailCoreBridge.get().openDeeplink(DEEPLINK_UPDATE_TAB_ANDROID);

/** What each form of this page has last written into its draft. */
const keptDrafts = new Map<string, string>();

/** Tells the user how it went, and the caller whether the form may be left. */
export async function saveDraftWithShowToast(
  state: EventFormState,
  metrics: EventFormMetrics | null,
  draftUid: string,
  formId: string,
): Promise<boolean> {
  const draft = { ...state, ...toDraftTimes(state), metrics, draftUid, rooms: selectConfroomsList() };
  const isSaved = await changeStoredDrafts((drafts) => ({ ...drafts, [draftUid]: draft }));
  sendDraftStatistic('click_save_draft');
  if (!isSaved) {
    notifyStack.showError({ error: formatMessage(messages.notSaved), withButton: false });
    return false;
  }
  AppLogger.get().info('[useDraftHelpers#setDraftToStorage] drafts saved');
  keptDrafts.set(formId, JSON.stringify(draft));
  showNativeToast(ToolbarLevel.parent, formatMessage(messages.saved));
  refreshCalendarTab();
  return true;
}

/** A creation that has no answer yet may arrive all the same, and the draft must know of it. */
export async function keepAttempts(
  draftUid: string,
  unansweredAttempts: EventFormState['unansweredAttempts'],
  formId: string,
): Promise<void> {
  await changeStoredDrafts((drafts) => {
    if (!drafts[draftUid]) return drafts;
    const draft = { ...drafts[draftUid], unansweredAttempts };
    keptDrafts.set(formId, JSON.stringify(draft));
    return { ...drafts, [draftUid]: draft };
  });
}

/** For the form `formId` only as that one has left it: somebody may have worked on the draft since. */
export async function deleteDraft(draftUid: string, formId = ''): Promise<boolean> {
  const isWritten = await changeStoredDrafts((drafts) => {
    const kept = keptDrafts.get(formId);
    const isChanged = kept !== undefined && kept !== JSON.stringify(drafts[draftUid]);
    return isChanged ? drafts : omit(drafts, [draftUid]);
  });
  if (!isWritten) return false;
  AppLogger.get().info('[useDraftHelpers#deleteDraft] draft deleted');
  sendDraftStatistic('ev_delete_draft');
  return true;
}

/** The event of a form has been made, maybe after the form was left. */
export async function dropMadeDraft(formId: string, draftUid = formId): Promise<void> {
  if (draftUid === formId && !keptDrafts.has(formId)) return;
  await deleteDraft(draftUid, formId);
  refreshCalendarTab();
}

export async function deleteDraftWithShowToast(draftUid: string, level: ToolbarLevel): Promise<boolean> {
  if (!(await deleteDraft(draftUid))) {
    notifyStack.showError({ error: formatMessage(messages.notDeleted), withButton: false });
    return false;
  }
  refreshCalendarTab();
  showNativeToast(level, formatMessage(messages.deleted));
  return true;
}

export { getDraftsFromStorage } from './draft-storage';
