import { useLayoutEffect } from 'react';
import type { SingleCalendar } from '@/client/models';
import { publicSharingCalendarState } from '@/ui/state';
import { setPublicSharingCalendar } from '../sharing-link/public-sharing-actions';

/** Only when the calendar or its own token changes: a link just made is newer than the calendar as it was loaded. */
export function usePointPublicSharing({
  uid,
  publicAccessToken,
}: Pick<SingleCalendar, 'uid' | 'publicAccessToken'>): void {
  useLayoutEffect(() => {
    // The offline copy has an empty text for every calendar. Over a known link it would show a public calendar as private.
    if (publicAccessToken === '' && publicSharingCalendarState.get().uid === uid) return;
    void setPublicSharingCalendar({ uid, sharedToken: publicAccessToken || undefined });
  }, [uid, publicAccessToken]);
}
