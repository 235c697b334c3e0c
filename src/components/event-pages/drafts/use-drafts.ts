import { useEffect, useMemo, useState } from 'react';
import { getCurrentUserEmail } from '@/client/user';
import { selectDrafts } from '@/components/services';
import { toUserTimezone } from '@/config/user-time';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { findNearestDay, groupDraftsByDay, withDates } from './draft-rows';
import { getDraftsFromStorage } from './draft-storage';
import { draftsDisabled } from './drafts-disabled';

/** The user's drafts, read when the screen opens. Without the feature there are none, and nothing loads. */
export function useDrafts() {
  const draftsMap = useGlobalStateSelector(selectDrafts);
  const [loading, setLoading] = useState(!draftsDisabled);

  useEffect(() => {
    if (!draftsDisabled) void getDraftsFromStorage().then(() => setLoading(false));
  }, []);

  const lists = useMemo(() => {
    const draftsArray = Object.values(draftsMap ?? {}).map(withDates);
    return {
      draftsArray,
      sortedDrafts: groupDraftsByDay(draftsArray, getCurrentUserEmail()),
      nearestForToday: findNearestDay(draftsArray, toUserTimezone()),
    };
  }, [draftsMap]);

  return { ...lists, draftsMap, loading };
}
