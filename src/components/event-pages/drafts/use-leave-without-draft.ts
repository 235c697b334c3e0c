import { useEffect, useLayoutEffect } from 'react';
import { selectIsOnline } from '@/client/network';
import { useEventFormState } from '@/components/form-services';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { useVisit } from '@/navigation';
import { showSomethingWrong } from '@/ui/toasts';
import { registerOpenForm } from './draft-dialogs';
import { leaveDraftForm } from './leave-draft-form';
import { loadDraftActions } from './load-draft-actions';

/** The form closes afterwards. The tap has asked for the network anew, but nobody is kept waiting for one that is gone. */
const getLongestWithdrawalMs = () => (selectIsOnline() ? 5000 : 2000);

/** Gives the way out for somebody who wants no event, and answers the native dialogs while the form shows. */
export function useLeaveWithoutDraft(): () => Promise<void> {
  const { openEvent, draftUid, metrics, submitBlocks, setIsDisabled } = useEventFormState();
  const visit = useVisit();

  const leave = () => {
    if (visit.isShown()) leaveDraftForm();
  };
  const save = useLatestCallback(async (isSubmitted?: boolean) => {
    const { saveDraftWithShowToast } = await loadDraftActions();
    // An upload ends with its form, and so its file cannot follow into the draft.
    const lacksFiles = Boolean(submitBlocks.upload);
    const options = { openedUid: draftUid, lacksFiles, isSubmitted };
    if (await saveDraftWithShowToast(openEvent, metrics, options)) leave();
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

  useLayoutEffect(
    () =>
      registerOpenForm({
        saveDraft: (isSubmitted) => void save(isSubmitted).catch(() => showSomethingWrong()),
        giveUp: () => void giveUp(),
      }),
    [save, giveUp],
  );
  return giveUp;
}
