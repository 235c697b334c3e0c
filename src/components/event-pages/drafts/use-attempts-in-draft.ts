import { useEffect } from 'react';
import { useEventFormState } from '@/components/services';
import { loadDraftActions } from './load-draft-actions';

/** The open draft learns of a failed creation at once: its form may be left without saving it again. */
export function useAttemptsInDraft(draftUid: string | undefined): void {
  const { openEvent, initialFormState, currentFormState } = useEventFormState();
  const { unansweredAttempts } = currentFormState;
  const isNews =
    Boolean(unansweredAttempts?.length) && unansweredAttempts !== initialFormState.unansweredAttempts;

  useEffect(() => {
    if (!draftUid || !isNews) return;
    void loadDraftActions().then(({ keepAttempts }) => keepAttempts(openEvent, draftUid, unansweredAttempts));
  }, [draftUid, isNews, unansweredAttempts, openEvent]);
}
