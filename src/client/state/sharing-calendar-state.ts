/*
 * Creates two global states, each under a key of its own, that hold a calendar's uid and shared
 * token, and a selector over the second.
 */
import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';

export const PUBLIC_SHARING_CALENDAR_NAMESPACE = 'calendar/public-sharing-calendar';

interface PublicSharingCalendarState {
  uid: string;
  sharedToken: string | undefined;
  isLoading: boolean;
}

export const publicSharingCalendarState = createGlobalState<PublicSharingCalendarState>(
  PUBLIC_SHARING_CALENDAR_NAMESPACE,
  { uid: '', sharedToken: undefined, isLoading: false },
);

/** The calendar whose link the sharing card shows. */
export const sharingCalendarState = createGlobalState('calendar/state/sharing-calendar', {
  uid: '',
  sharedToken: '',
});

/**
 * Hands out a shallow copy, so changing the selected object does not change the state.
 */
export const selectSharingCalendar = createGlobalStateSelector(sharingCalendarState, (state) => ({
  ...state,
}));
