import { useEffect, useState } from 'react';
import { selectDrafts } from '@/components/form-services';
import { sleep } from '@/foundation/async';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { logFailure } from '@/telemetry/logger';
import { draftsDisabled } from './drafts-disabled';
import { loadDraftActions } from './load-draft-actions';

const FIRST_PAUSE_MS = 2000;

/** The user's drafts by their uids, read when the screen opens. Without the feature there are none, and nothing loads. */
export function useStoredDrafts() {
  const draftsMap = useGlobalStateSelector(selectDrafts);
  const [loading, setLoading] = useState(!draftsDisabled);
  useEffect(() => {
    if (draftsDisabled) return undefined;
    let isLeft = false;
    async function load(): Promise<void> {
      const { getDraftsFromStorage } = await loadDraftActions();
      // A storage that does not answer may hold drafts all the same.
      for (let pauseMs = FIRST_PAUSE_MS; (await getDraftsFromStorage()) === undefined; pauseMs *= 2) {
        setLoading(false);
        await sleep(pauseMs);
        if (isLeft) return;
      }
    }
    void load()
      .catch(logFailure('[useStoredDrafts] no drafts'))
      .finally(() => setLoading(false));
    return () => {
      isLeft = true;
    };
  }, []);
  return { draftsMap, loading };
}
