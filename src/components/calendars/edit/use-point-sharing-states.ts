import { useLayoutEffect } from 'react';
import type { SingleCalendar } from '@/client/models';
import { publicSharingCalendarState, sharingCalendarState } from '@/client/state';
import { setPublicSharingCalendar } from '../sharing-link/public-sharing-actions';

type CalendarTokens = Pick<SingleCalendar, 'uid' | 'sharingToken' | 'publicAccessToken'>;

/** Only when the calendar or its own token changes: a link just made is newer than the calendar as it was loaded. */
export function usePointSharingStates({ uid, sharingToken, publicAccessToken }: CalendarTokens): void {
  const sharedToken = sharingToken?.token ?? '';

  useLayoutEffect(() => {
    sharingCalendarState.set(() => ({ uid, sharedToken }));
  }, [uid, sharedToken]);

  useLayoutEffect(() => {
    // The offline copy has an empty text for every calendar. Over a known link it would show a public calendar as private.
    if (publicAccessToken === '' && publicSharingCalendarState.get().uid === uid) return;
    void setPublicSharingCalendar({ uid, sharedToken: publicAccessToken || undefined });
  }, [uid, publicAccessToken]);
}
