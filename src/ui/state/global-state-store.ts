import isEqual from 'fast-deep-equal';
import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';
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

export const addUpdateInterval = createGlobalAction(
  `${globalStateStore.name}/addUpdateInterval`,
  (interval: ChangedInterval) => ({ interval }),
);
export const removeUpdateInterval = createGlobalAction(
  `${globalStateStore.name}/removeUpdateInterval`,
  (interval: ChangedInterval) => ({ interval }),
);
export const setActiveCalendarUid = createGlobalAction(
  `${globalStateStore.name}/setActiveCalendarUid`,
  (activeCalendarUid: string | null) => ({ activeCalendarUid }),
);

globalStateStore.on(addUpdateInterval.fulfilled, ({ payload }) => {
  globalStateStore.set((state) => ({
    updatedEventIntervals: [...state.updatedEventIntervals, payload.interval],
  }));
});
globalStateStore.on(removeUpdateInterval.fulfilled, ({ payload }) => {
  globalStateStore.set((state) => ({
    updatedEventIntervals: state.updatedEventIntervals.filter((other) => !isEqual(other, payload.interval)),
  }));
});
globalStateStore.on(setActiveCalendarUid.fulfilled, ({ payload }) => globalStateStore.set(() => payload));

const selectActiveCalendarUid = createGlobalStateSelector(
  globalStateStore,
  (state) => state.activeCalendarUid,
);
const selectUpdatedIntervals = createGlobalStateSelector(
  globalStateStore,
  (state) => state.updatedEventIntervals,
);

export const useActiveCalendarUid = () => useGlobalStateSelector(selectActiveCalendarUid);
export const useUpdatedEventIntervals = () => useGlobalStateSelector(selectUpdatedIntervals);
