import { useEffect } from 'react';
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { HIDE_INBOX_EVENTS_COUNT_BADGE, IS_TOUCH } from '@/config/constants';
import { inboxCountAtom } from '@/ui/state';
import { useHasInboxEvents } from './use-has-inbox-events';

/** Keeps the number on the native toolbar up to date. */
export function useInboxBadgeCount(): void {
  const { eventsCount, loading } = useHasInboxEvents({
    withEventsCount: true,
    skip: !IS_TOUCH || HIDE_INBOX_EVENTS_COUNT_BADGE || !isBundleOrSuperapp(getAppSource()),
  });
  useEffect(() => {
    if (!loading) inboxCountAtom(eventsCount);
  }, [eventsCount, loading]);
}
