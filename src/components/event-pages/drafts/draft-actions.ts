import { filterAsync, mapValues } from 'es-toolkit';
import { getApolloClient } from '@/client/graphql';
import { fetchNewestEvent } from '@/client/models';
import { withdrawAttempts } from '@/components/event-services';
import type { CreateAttempt, OpenEvent } from '@/components/form-model';
import { type EventDraft, type EventFormMetrics, selectDrafts } from '@/components/form-services';
import { DEEPLINK_UPDATE_TAB_ANDROID } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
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

/** The draft of each form of this page, as the form has last written it. */
const keptDrafts = new Map<string, EventDraft>();

/** The draft as the form knows it; nothing when it is new, or could not be read as the form opened. */
function getKnownDraft({ id }: OpenEvent, draftUid = ''): EventDraft | undefined {
  const known = keptDrafts.get(id) ?? selectDrafts()?.[draftUid];
  if (known) keptDrafts.set(id, known);
  return known;
}

/** Not when somebody has worked on it since. */
function isOwn({ draftUid, revision }: EventDraft, { id }: OpenEvent): boolean {
  const own = keptDrafts.get(id);
  return draftUid === own?.draftUid && revision === own?.revision;
}

interface DraftOptions {
  openedUid?: string | undefined;
  lacksFiles: boolean;
  isSubmitted?: boolean | undefined;
}

/** Tells the user how it went, and the caller whether the form may be left. */
export async function saveDraftWithShowToast(
  openEvent: OpenEvent,
  metrics: EventFormMetrics | null,
  { openedUid, lacksFiles, isSubmitted = false }: DraftOptions,
): Promise<boolean> {
  const state = openEvent.getShown();
  const draftUid = (getKnownDraft(openEvent, openedUid) && openedUid) || openEvent.id;
  const draft: EventDraft = {
    ...state,
    ...toDraftTimes(state),
    metrics,
    draftUid,
    revision: createUuid(),
    isSubmitted,
    rooms: selectConfroomsList(),
  };
  const isSaved = await changeStoredDrafts((drafts) => ({ ...drafts, [draftUid]: draft }));
  sendDraftStatistic('click_save_draft');
  if (!isSaved) {
    notifyStack.showError({ error: formatMessage(messages.notSaved), withButton: false });
    return false;
  }
  AppLogger.get().info('[useDraftHelpers#setDraftToStorage] drafts saved');
  keptDrafts.set(openEvent.id, draft);
  showNativeToast(
    ToolbarLevel.parent,
    formatMessage(lacksFiles ? messages.savedWithoutFiles : messages.saved),
  );
  refreshCalendarTab();
  return true;
}

/** A creation that has no answer yet may arrive all the same, and the draft must know of it. */
export async function keepAttempts(
  openEvent: OpenEvent,
  draftUid: string | undefined,
  unansweredAttempts: readonly CreateAttempt[],
): Promise<void> {
  if (!getKnownDraft(openEvent, draftUid)) return;
  const isSubmitted = unansweredAttempts.length > 0;
  await changeStoredDrafts((drafts) =>
    mapValues(drafts, (draft) =>
      isOwn(draft, openEvent) ? { ...draft, unansweredAttempts, isSubmitted } : draft,
    ),
  );
}

/** The person was told that the event could not be saved, and then wanted none. It may be in the calendar all the same. */
export async function withdrawUnwanted(openEvent: OpenEvent, draftUid = ''): Promise<void> {
  const { unansweredAttempts = [] } = openEvent.getShown();
  const drafts = selectDrafts();
  // A draft that stays goes on with them.
  if (drafts?.[openEvent.id] ?? drafts?.[draftUid]) return;
  openEvent.change((state) => ({ ...state, unansweredAttempts: [] }));
  await withdrawAttempts(await getApolloClient(), unansweredAttempts);
}

async function deleteDraft(isMeant: (draft: EventDraft) => boolean): Promise<boolean> {
  const isWritten = await changeStoredDrafts((drafts) =>
    Object.fromEntries(Object.entries(drafts).filter(([, draft]) => !isMeant(draft))),
  );
  if (!isWritten) return false;
  AppLogger.get().info('[useDraftHelpers#deleteDraft] draft deleted');
  sendDraftStatistic('ev_delete_draft');
  return true;
}

/** The event of a form has been made, maybe after the form was left. */
export async function dropMadeDraft(openEvent: OpenEvent, draftUid?: string): Promise<void> {
  if (!getKnownDraft(openEvent, draftUid)) return;
  await deleteDraft((draft) => isOwn(draft, openEvent));
  refreshCalendarTab();
}

type SubmittedDraft = Pick<EventDraft, 'isSubmitted' | 'revision' | 'unansweredAttempts'>;

/** The event may have been made after the page of its form had ended. */
export async function dropSubmittedDrafts(drafts: readonly SubmittedDraft[]): Promise<void> {
  const submitted = drafts.filter(({ isSubmitted }) => isSubmitted);
  if (submitted.length === 0) return;
  const client = await getApolloClient();
  const isMade = async ({ unansweredAttempts = [] }: SubmittedDraft) => {
    const events = unansweredAttempts.map(({ uid, calendar }) =>
      fetchNewestEvent(client, { uid, calendar }).catch(noop),
    );
    return (await Promise.all(events)).some(Boolean);
  };
  const made = await filterAsync(submitted, isMade);
  const revisions = made.map(({ revision }) => revision);
  if (made.length > 0) await deleteDraft(({ revision }) => revisions.includes(revision));
}

export async function deleteDraftWithShowToast(draftUid: string, level: ToolbarLevel): Promise<boolean> {
  if (!(await deleteDraft((draft) => draft.draftUid === draftUid))) {
    notifyStack.showError({ error: formatMessage(messages.notDeleted), withButton: false });
    return false;
  }
  refreshCalendarTab();
  showNativeToast(level, formatMessage(messages.deleted));
  return true;
}

export { getDraftsFromStorage } from './draft-storage';
