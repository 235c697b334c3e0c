import { useEffect, useState } from 'react';
import { selectDrafts } from '@/components/form-services';
import { sleep } from '@/foundation/async';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { logFailure } from '@/telemetry/logger';
import { draftsDisabled } from './drafts-disabled';
import { loadDraftActions } from './load-draft-actions';

const FIRST_PAUSE_MS = 2000;

/**
 * The user's drafts by their uids, read when the screen opens. Without the feature there are none, and nothing loads.
 * A storage that does not answer may hold drafts all the same: a list asks for them again, but a form that has begun
 * without its draft would take the late one for its own, and write over it.
 */
export function useStoredDrafts({ asksAgain }: { asksAgain: boolean }) {
  const draftsMap = useGlobalStateSelector(selectDrafts);
  const [loading, setLoading] = useState(!draftsDisabled);
  useEffect(() => {
    if (draftsDisabled) return undefined;
    let isLeft = false;
    async function load(): Promise<void> {
      const { getDraftsFromStorage } = await loadDraftActions();
      for (let pauseMs = FIRST_PAUSE_MS; (await getDraftsFromStorage()) === undefined; pauseMs *= 2) {
        if (!asksAgain) return;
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
  }, [asksAgain]);
  return { draftsMap, loading };
}
