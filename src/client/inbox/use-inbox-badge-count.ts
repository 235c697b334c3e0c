import { useEffect } from 'react';
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { HIDE_INBOX_EVENTS_COUNT_BADGE, IS_TOUCH } from '@/config/constants';
import { inboxCountAtom } from '@/ui/state';
import { useHasInboxEvents } from './use-has-inbox-events';

/** Keeps the number on the native toolbar up to date. */
export function useInboxBadgeCount(): void {
  const { eventsCount, loading } = useHasInboxEvents({
    withEventsCount: true,
    // In the cache its bare uids would replace the list: an open one would be fetched again, and show no answer till then.
    fetchPolicy: 'no-cache',
    skip: !IS_TOUCH || HIDE_INBOX_EVENTS_COUNT_BADGE || !isBundleOrSuperapp(getAppSource()),
  });
  useEffect(() => {
    if (!loading) inboxCountAtom(eventsCount);
  }, [eventsCount, loading]);
}
