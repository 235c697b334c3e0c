/*
 * Keeps the calendar last chosen for a new event and the list of changes in flight in one global
 * store. A change is appended to the list and later taken out by its value, so both calls must
 * describe it with the same fields. Components read the two parts through hooks built on
 * selectors.
 */
import isEqual from 'fast-deep-equal';
import { createGlobalState, createGlobalStateSelector, defineActionsOf } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';

/** The occurrences of an event that a change touches; a missing end is open. */
export interface ChangedInterval {
  uid: string;
  calendarUid: string;
  from?: Date;
  to?: Date;
}

interface GlobalStateFields {
  /** The calendar last chosen for a new event. */
  activeCalendarUid: string | null;
  /** Changes that are on their way to the server. */
  updatedEventIntervals: readonly ChangedInterval[];
}

export const globalStateStore = createGlobalState<GlobalStateFields>('calendar/globalState', {
  activeCalendarUid: null,
  updatedEventIntervals: [],
});

const defineAction = defineActionsOf(globalStateStore);

/**
 * Appends without looking for duplicates, and builds a new array so that the selector sees another
 * reference.
 */
export const addUpdateInterval = defineAction('addUpdateInterval', (state, interval: ChangedInterval) => ({
  updatedEventIntervals: [...state.updatedEventIntervals, interval],
}));
/**
 * Compares by content, dates included, so the caller may pass a fresh copy. If two equal intervals
 * are in the list, one call removes both.
 */
export const removeUpdateInterval = defineAction(
  'removeUpdateInterval',
  (state, interval: ChangedInterval) => ({
    updatedEventIntervals: state.updatedEventIntervals.filter((other) => !isEqual(other, interval)),
  }),
);
export const setActiveCalendarUid = defineAction(
  'setActiveCalendarUid',
  (_state, activeCalendarUid: string | null) => ({ activeCalendarUid }),
);

export const selectActiveCalendarUid = createGlobalStateSelector(
  globalStateStore,
  (state) => state.activeCalendarUid,
);
const selectUpdatedIntervals = createGlobalStateSelector(
  globalStateStore,
  (state) => state.updatedEventIntervals,
);

export const useActiveCalendarUid = () => useGlobalStateSelector(selectActiveCalendarUid);
export const useUpdatedEventIntervals = () => useGlobalStateSelector(selectUpdatedIntervals);
