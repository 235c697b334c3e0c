/*
 * Mirrors two stored choices, the hidden calendars and the closed promo, into one global state for
 * selectors and hooks. Data flows one way, from choice to state, so a change belongs in the
 * choice: one made to the state alone would not be stored. Nothing here starts a read.
 */
import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { createStoredChoice } from '../stored-choice';

const HIDDEN_CALENDARS_STORAGE_KEYS = {
  uids: 'hiddenCalendars',
  promoClosed: 'public-calendars-es-promo-closed',
} as const;

interface HiddenCalendarsState {
  uids: readonly string[];
  isPublicCalendarsEmpyStatePromoClosed: boolean;
}

/**
 * These start values equal the fallbacks of the two choices below, so both sides agree before the
 * storage answers.
 */
export const hiddenCalendarsState = createGlobalState<HiddenCalendarsState>('calendar/hiddenCalendarsState', {
  uids: [],
  isPublicCalendarsEmpyStatePromoClosed: true,
});

/**
 * The list is stored as its items joined by commas, so a uid must not contain one: "a,c" gives
 * ['a', 'c']. Empty text needs its own case, because splitting it would give one empty uid.
 */
export const hiddenCalendarUids = createStoredChoice<readonly string[]>(
  HIDDEN_CALENDARS_STORAGE_KEYS.uids,
  (text) => (text ? text.split(',') : []),
  [],
);
hiddenCalendarUids.state.subscribe(({ value }) => hiddenCalendarsState.set(() => ({ uids: value })));

/** Without an answer the promo stays away: the user may have closed it for good. */
export const publicCalendarsPromoClosed = createStoredChoice(
  HIDDEN_CALENDARS_STORAGE_KEYS.promoClosed,
  (text) => text === 'true',
  true,
);
publicCalendarsPromoClosed.state.subscribe(({ value }) =>
  hiddenCalendarsState.set(() => ({ isPublicCalendarsEmpyStatePromoClosed: value })),
);

const selectHiddenUids = createGlobalStateSelector(hiddenCalendarsState, (state) => state.uids);
const selectIsPromoClosed = createGlobalStateSelector(
  hiddenCalendarsState,
  (state) => state.isPublicCalendarsEmpyStatePromoClosed,
);

export const useHiddenCalendarUids = () => useGlobalStateSelector(selectHiddenUids);
export const usePublicCalendarsPromoClosed = () => useGlobalStateSelector(selectIsPromoClosed);
