import { useMemo } from 'react';
import type { CreateAttempt } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { noop } from '@/foundation/functions';
import { ToolbarLevel } from '@/ui/native';
import { getDraftDialogs } from './draft-dialogs';
import { draftsDisabled } from './drafts-disabled';
import { loadDraftActions } from './load-draft-actions';

export interface DraftHelpers extends Partial<ReturnType<typeof getDraftDialogs>> {
  /** The form may have been left, and kept as a draft, before it had anything to send. */
  keepAttempts?: (unanswered: readonly CreateAttempt[]) => void;
  /** For when the event has been made. */
  deleteDraft?: () => Promise<void>;
  /** There when the form was opened from a draft; tells whether that is gone. */
  deleteDraftWithShowToast?: (level?: ToolbarLevel) => Promise<boolean>;
}

/** What the create form can do with its content as a draft; nothing where drafts are off. */
export function useDraftHelpers(): DraftHelpers {
  const { openEvent, draftUid } = useEventFormState();

  return useMemo<DraftHelpers>(() => {
    if (draftsDisabled) return {};
    return {
      ...getDraftDialogs(),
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
