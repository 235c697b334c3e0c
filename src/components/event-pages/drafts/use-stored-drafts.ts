import { useEffect, useState } from 'react';
import { selectDrafts } from '@/components/form-services';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { logFailure } from '@/telemetry/logger';
import { draftsDisabled } from './drafts-disabled';
import { loadDraftActions } from './load-draft-actions';

/** The user's drafts by their uids, read when the screen opens. Without the feature there are none, and nothing loads. */
export function useStoredDrafts() {
  const draftsMap = useGlobalStateSelector(selectDrafts);
  const [loading, setLoading] = useState(!draftsDisabled);
  useEffect(() => {
    if (draftsDisabled) return;
    void loadDraftActions()
      .then(({ getDraftsFromStorage }) => getDraftsFromStorage())
      .catch(logFailure('[useStoredDrafts] no drafts'))
      .finally(() => setLoading(false));
  }, []);
  return { draftsMap, loading };
}
