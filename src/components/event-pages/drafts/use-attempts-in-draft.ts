import { useEffect } from 'react';
import { useEventFormState } from '@/components/services';
import { changeStoredDrafts } from './draft-storage';
import { draftsDisabled } from './drafts-disabled';

/** The open draft learns of a failed creation at once: its form may be left without saving it again. */
export function useAttemptsInDraft(draftUid: string | undefined): void {
  const { initialFormState, currentFormState } = useEventFormState();
  const { unansweredAttempts } = currentFormState;
  const isNews =
    Boolean(unansweredAttempts?.length) && unansweredAttempts !== initialFormState.unansweredAttempts;

  useEffect(() => {
    if (draftsDisabled || !draftUid || !isNews) return;
    void changeStoredDrafts((drafts) => {
      const draft = drafts[draftUid];
      return draft ? { ...drafts, [draftUid]: { ...draft, unansweredAttempts } } : drafts;
    });
  }, [draftUid, isNews, unansweredAttempts]);
}
