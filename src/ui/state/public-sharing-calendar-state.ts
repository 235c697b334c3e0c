/*
 * Holds the uid, shared token and loading flag of one calendar in a global state; the token stays
 * undefined until it is set.
 */
import { createGlobalState } from '@/foundation/state';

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
