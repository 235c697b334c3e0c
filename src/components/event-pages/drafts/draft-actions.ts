import { omit } from 'es-toolkit';
import type { EventFormState } from '@/components/form-model';
import type { EventFormMetrics } from '@/components/services';
import { DEEPLINK_UPDATE_TAB_ANDROID } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { showNativeToast, ToolbarLevel } from '@/ui/native';
import { notifyStack } from '@/ui/toasts';
import { changeStoredDrafts } from './draft-storage';

import { toDraftTimes } from './draft-times';
import { messages } from './messages';
import { sendDraftStatistic } from './send-draft-statistic';

/** The list of drafts may be open in the web view beneath. */
const refreshCalendarTab = () => MailCoreBridge.get().openDeeplink(DEEPLINK_UPDATE_TAB_ANDROID);

/** What the forms of this page have left behind, as it was written. */
const keptDrafts = new Map<string, string>();

/** Tells the user how it went, and the caller whether the form may be left. */
export async function saveDraftWithShowToast(
  state: EventFormState,
  metrics: EventFormMetrics | null,
  draftUid: string,
): Promise<boolean> {
  const draft = { ...state, ...toDraftTimes(state), metrics, draftUid };
  const isSaved = await changeStoredDrafts((drafts) => ({ ...drafts, [draftUid]: draft }));
  sendDraftStatistic('click_save_draft');
  if (!isSaved) {
    notifyStack.showError({ error: formatMessage(messages.notSaved), withButton: false });
    return false;
  }
  AppLogger.get().info('[useDraftHelpers#setDraftToStorage] drafts saved');
  keptDrafts.set(draftUid, JSON.stringify(draft));
  showNativeToast(ToolbarLevel.parent, formatMessage(messages.saved));
  refreshCalendarTab();
  return true;
}

/** The event of a form has been made after all. Its draft goes, unless somebody has worked on it since. */
export async function dropKeptDraft(draftUid: string): Promise<void> {
  const kept = keptDrafts.get(draftUid);
  if (!kept) return;
  keptDrafts.delete(draftUid);
  await changeStoredDrafts((drafts) =>
    JSON.stringify(drafts[draftUid]) === kept ? omit(drafts, [draftUid]) : drafts,
  );
  refreshCalendarTab();
}

/** A creation that has no answer yet may arrive all the same, and the draft must know of it. */
export async function keepAttempts(
  draftUid: string,
  unansweredAttempts: EventFormState['unansweredAttempts'],
): Promise<void> {
  await changeStoredDrafts((drafts) => {
    const draft = drafts[draftUid];
    return draft ? { ...drafts, [draftUid]: { ...draft, unansweredAttempts } } : drafts;
  });
}

export async function deleteDraft(draftUid: string): Promise<boolean> {
  if (!(await changeStoredDrafts((drafts) => omit(drafts, [draftUid])))) return false;
  AppLogger.get().info('[useDraftHelpers#deleteDraft] draft deleted');
  sendDraftStatistic('ev_delete_draft');
  return true;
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
