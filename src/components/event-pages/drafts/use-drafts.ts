/*
 * Turns the stored map of drafts into a flat array, groups by day and a nearest day, and passes
 * the loading flag through.
 */
import { useMemo } from 'react';
import { getCurrentUserEmail } from '@/client/user';
import { toUserTimezone } from '@/config/user-time';
import { findNearestDay, groupDraftsByDay, withDates } from './draft-rows';
import { useStoredDrafts } from './use-stored-drafts';

/** The drafts as the list of them shows them. */
export function useDrafts() {
  const { draftsMap, loading } = useStoredDrafts();
  // Today's date is read only here, so the nearest day is worked out again only with a new
  // `draftsMap`.
  const lists = useMemo(() => {
    const draftsArray = Object.values(draftsMap ?? {}).map(withDates);
    return {
      draftsArray,
      sortedDrafts: groupDraftsByDay(draftsArray, getCurrentUserEmail()),
      nearestForToday: findNearestDay(draftsArray, toUserTimezone()),
    };
  }, [draftsMap]);
  return { ...lists, loading };
}
