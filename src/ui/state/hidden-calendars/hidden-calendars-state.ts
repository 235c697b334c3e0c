import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';

export const HIDDEN_CALENDARS_STORAGE_KEYS = {
  /** Joined by commas. */
  uids: 'hiddenCalendars',
  promoClosed: 'public-calendars-es-promo-closed',
} as const;

interface HiddenCalendarsState {
  uids: readonly string[];
  isPublicCalendarsEmpyStatePromoClosed: boolean;
}

export const hiddenCalendarsState = createGlobalState<HiddenCalendarsState>('calendar/hiddenCalendarsState', {
  uids: [],
  isPublicCalendarsEmpyStatePromoClosed: true,
});

const selectHiddenUids = createGlobalStateSelector(hiddenCalendarsState, (state) => state.uids);
const selectIsPromoClosed = createGlobalStateSelector(
  hiddenCalendarsState,
  (state) => state.isPublicCalendarsEmpyStatePromoClosed,
);

export const useHiddenCalendarUids = () => useGlobalStateSelector(selectHiddenUids);
export const usePublicCalendarsPromoClosed = () => useGlobalStateSelector(selectIsPromoClosed);
