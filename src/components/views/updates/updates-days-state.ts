import type { AgendaDayEntry } from '@/client/agenda-rows';
import type { CalendarEvent } from '@/client/models';
import { getCurrentUserEmail } from '@/client/user';
import { toUserTimezone } from '@/config/user-time';
import type { Interval } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { findUpdates, getUpdateKey, indexWatchedEvents } from './find-updates';
import { buildUpdateDays, getListedKeys, mergeInboxAndUpdatesDays, refreshUpdateDays } from './update-days';
import { readSnapshot, type Snapshot, writeSnapshot } from './updates-snapshot';

const NAME = 'calendar/updatesDays';

/** Null is "not yet". */
interface UpdatesDaysState {
  days: readonly AgendaDayEntry[] | null;
  dataFromCache: Snapshot['data'] | null;
  intervalFromCache: Interval | null;
}

interface DaysSource {
  oldEvents: readonly CalendarEvent[];
  newEvents: readonly CalendarEvent[];
  oldEventInterval: Interval;
  findElsewhere: (event: CalendarEvent) => Promise<CalendarEvent | undefined>;
}

const getBlankState = (): UpdatesDaysState => ({ days: null, dataFromCache: null, intervalFromCache: null });

export const updatesDaysState = createGlobalState<UpdatesDaysState>(NAME, getBlankState());

export const reset = createGlobalAction(`${NAME}/reset`, noop);
export const initCacheData = createGlobalAction(`${NAME}/initCacheData`, readSnapshot);
export const setCacheData = createGlobalAction(`${NAME}/setCacheData`, writeSnapshot);

/** Events that have a row already keep it. */
export const createDaysWithUpdates = createGlobalAction(
  `${NAME}/createDaysWithUpdates`,
  async (source: DaysSource) => {
    const email = getCurrentUserEmail();
    const listed = getListedKeys(updatesDaysState.get().days ?? []);
    const isUnlisted = (event: CalendarEvent) => !listed.has(getUpdateKey(event));
    const updates = await findUpdates({
      ...source,
      oldEvents: source.oldEvents.filter(isUnlisted),
      newEvents: source.newEvents.filter(isUnlisted),
      email,
      now: Date.now(),
    });
    return buildUpdateDays(updates, toUserTimezone(), email);
  },
);

export const modifyDaysWithUpdates = createGlobalAction(
  `${NAME}/modifyDaysWithUpdates`,
  (newEvents: readonly CalendarEvent[]) => newEvents,
);

updatesDaysState.on(reset.pending, () => updatesDaysState.set(getBlankState));
updatesDaysState.on(initCacheData.fulfilled, ({ payload }) =>
  updatesDaysState.set(() => ({ dataFromCache: payload.data, intervalFromCache: payload.interval })),
);
updatesDaysState.on(createDaysWithUpdates.fulfilled, ({ payload }) =>
  updatesDaysState.set(({ days }) => ({ days: mergeInboxAndUpdatesDays(payload, days ?? []) })),
);
updatesDaysState.on(modifyDaysWithUpdates.fulfilled, ({ payload }) => {
  const email = getCurrentUserEmail();
  const index = indexWatchedEvents(payload, email, Date.now());
  updatesDaysState.set(({ days }) => days && { days: refreshUpdateDays(days, index, email) });
});

export const selectUpdatesDays = createGlobalStateSelector(updatesDaysState, (state) => state.days);
export const selectHasSnapshot = createGlobalStateSelector(
  updatesDaysState,
  (state) => state.dataFromCache !== null,
);
