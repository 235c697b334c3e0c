/*
 * Keeps the list of updates, and the snapshot that the next answer is compared with, in one global
 * state. Reading the snapshot fills in the old events and their interval, the comparison folds its
 * result into the list, and storing a new snapshot replaces the old one in the state at once.
 * Later answers may refresh the rows without telling anything new.
 */
import { uniqBy } from 'es-toolkit';
import type { CalendarEvent } from '@/client/models';
import { getCurrentUserEmail } from '@/client/user';
import type { Interval } from '@/foundation/dates';
import {
  createGlobalAction,
  createGlobalState,
  createGlobalStateSelector,
  defineActionsOf,
} from '@/foundation/state';
import { findUpdates, getUpdateKey } from './find-updates';
import { followUpdates, getListedEvents, type ListedUpdate, refreshUpdates } from './listed-updates';
import { readSnapshot, type Snapshot, writeSnapshot } from './updates-snapshot';
import type { ElsewhereSearch } from './use-find-elsewhere';

const NAME = 'calendar/updatesDays';

/** Null is "not yet". */
interface UpdatesDaysState {
  /**
   * An empty list means that a comparison was made and found nothing; null means that none has
   * finished.
   */
  updates: readonly ListedUpdate[] | null;
  dataFromCache: Snapshot['data'] | null;
  intervalFromCache: Interval | null;
}

interface DaysSource extends Pick<ElsewhereSearch, 'findElsewhere' | 'readLastShown'> {
  oldEvents: readonly CalendarEvent[];
  newEvents: readonly CalendarEvent[];
  oldEventInterval: Interval;
  isBackFromEvent: boolean;
}

const getBlankState = (): UpdatesDaysState => ({
  updates: null,
  dataFromCache: null,
  intervalFromCache: null,
});

export const updatesDaysState = createGlobalState<UpdatesDaysState>(NAME, getBlankState());

const defineAction = defineActionsOf(updatesDaysState);

export const reset = defineAction('reset', getBlankState, 'pending');
/**
 * A failed read also ends as fulfilled, with no events and an interval that starts and ends now,
 * so no event can count as new against it.
 */
export const initCacheData = createGlobalAction(`${NAME}/initCacheData`, readSnapshot);
export const setCacheData = createGlobalAction(`${NAME}/setCacheData`, writeSnapshot);

/**
 * The list is read when the action runs. Where the snapshot and the list hold the same event,
 * uniqBy keeps the snapshot's, which is put first.
 */
export const createDaysWithUpdates = createGlobalAction(
  `${NAME}/createDaysWithUpdates`,
  ({ oldEvents, ...source }: DaysSource) =>
    findUpdates({
      ...source,
      // An event that has been put off beyond the days that are asked for is on the list only.
      oldEvents: uniqBy(
        [...oldEvents, ...getListedEvents(updatesDaysState.get().updates ?? [])],
        getUpdateKey,
      ),
      email: getCurrentUserEmail(),
      now: Date.now(),
    }),
);

/**
 * Only the latest state of each row changes, not what was told of it. Before the first comparison
 * there are no rows to refresh.
 */
export const modifyDaysWithUpdates = defineAction(
  'modifyDaysWithUpdates',
  ({ updates }, newEvents: readonly CalendarEvent[]) =>
    updates && { updates: refreshUpdates(updates, newEvents) },
);

updatesDaysState.on(initCacheData.fulfilled, ({ payload }) =>
  updatesDaysState.set(() => ({ dataFromCache: payload.data, intervalFromCache: payload.interval })),
);
// What has been told is what the next answer is compared with, also while it is being stored, or when it cannot be.
updatesDaysState.on(setCacheData.pending, ({ meta: { arg } }) =>
  updatesDaysState.set(() => ({ dataFromCache: arg.data, intervalFromCache: arg.interval })),
);
// Follows the list as it is when the comparison ends, not as it was at its start, so a refresh in
// between is kept.
updatesDaysState.on(createDaysWithUpdates.fulfilled, ({ payload }) =>
  updatesDaysState.set(({ updates }) => ({ updates: followUpdates(updates ?? [], payload) })),
);

export const selectUpdates = createGlobalStateSelector(updatesDaysState, (state) => state.updates);
/**
 * True for a snapshot without events too: what counts is that the reading is done.
 */
export const selectHasSnapshot = createGlobalStateSelector(
  updatesDaysState,
  (state) => state.dataFromCache !== null,
);
