import type { CalendarEvent } from '@/client/models';
import { getCurrentUserEmail } from '@/client/user';
import type { Interval } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { findUpdates } from './find-updates';
import { addUpdates, type ListedUpdate, refreshUpdates } from './update-days';
import { readSnapshot, type Snapshot, writeSnapshot } from './updates-snapshot';

const NAME = 'calendar/updatesDays';

/** Null is "not yet". */
interface UpdatesDaysState {
  updates: readonly ListedUpdate[] | null;
  dataFromCache: Snapshot['data'] | null;
  intervalFromCache: Interval | null;
}

interface DaysSource {
  oldEvents: readonly CalendarEvent[];
  newEvents: readonly CalendarEvent[];
  oldEventInterval: Interval;
  findElsewhere: (event: CalendarEvent) => Promise<CalendarEvent | undefined>;
}

const getBlankState = (): UpdatesDaysState => ({
  updates: null,
  dataFromCache: null,
  intervalFromCache: null,
});

export const updatesDaysState = createGlobalState<UpdatesDaysState>(NAME, getBlankState());

export const reset = createGlobalAction(`${NAME}/reset`, noop);
export const initCacheData = createGlobalAction(`${NAME}/initCacheData`, readSnapshot);
export const setCacheData = createGlobalAction(`${NAME}/setCacheData`, writeSnapshot);

export const createDaysWithUpdates = createGlobalAction(
  `${NAME}/createDaysWithUpdates`,
  (source: DaysSource) => findUpdates({ ...source, email: getCurrentUserEmail(), now: Date.now() }),
);

export const modifyDaysWithUpdates = createGlobalAction(
  `${NAME}/modifyDaysWithUpdates`,
  (newEvents: readonly CalendarEvent[]) => newEvents,
);

updatesDaysState.on(reset.pending, () => updatesDaysState.set(getBlankState));
updatesDaysState.on(initCacheData.fulfilled, ({ payload }) =>
  updatesDaysState.set(() => ({ dataFromCache: payload.data, intervalFromCache: payload.interval })),
);
// What has been told is what the next answer is compared with, also when it could not be stored.
updatesDaysState.on(setCacheData.fulfilled, ({ meta: { arg } }) =>
  updatesDaysState.set(() => ({ dataFromCache: arg.data, intervalFromCache: arg.interval })),
);
updatesDaysState.on(createDaysWithUpdates.fulfilled, ({ payload }) =>
  updatesDaysState.set(({ updates }) => ({ updates: addUpdates(updates ?? [], payload) })),
);
updatesDaysState.on(modifyDaysWithUpdates.fulfilled, ({ payload }) =>
  updatesDaysState.set(({ updates }) => updates && { updates: refreshUpdates(updates, payload) }),
);

export const selectUpdates = createGlobalStateSelector(updatesDaysState, (state) => state.updates);
export const selectHasSnapshot = createGlobalStateSelector(
  updatesDaysState,
  (state) => state.dataFromCache !== null,
);
