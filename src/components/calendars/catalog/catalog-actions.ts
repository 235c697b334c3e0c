/*
 * Holds the actions that change the catalogue's state and those that talk to the server. Ticks
 * gather through clickOnCalendar until savePublicCalendars sends them, and a handler of its
 * success then removes just what was sent. Loading and the end of the tutorial work in the same
 * way: an asynchronous action does the work, and handlers on its outcome write the state.
 */
import { difference } from 'es-toolkit';
import { noop } from '@/foundation/functions';
import { createGlobalAction, defineActionsOf } from '@/foundation/state';
import { getVexor } from '@/telemetry/radar';
import { NOTIFY_COMMON_TEXTS, NOTIFY_SUCCESS_TEST_IDS, notifyStack, showSomethingWrong } from '@/ui/toasts';
import { buildCatalogTree } from './build-catalog-tree';
import { fetchPublicCalendars } from './fetch-public-calendars';
import { NO_TICKS, setTick } from './pending-ticks';
import { publicCalendarsState as state } from './public-calendars-state';
import { savePublicCalendarsBatch } from './save-public-calendars-batch';

interface CatalogChanges {
  added: readonly string[];
  removed: readonly string[];
}

/**
 * Lists left out are taken from the ticks. The callbacks get the uids that were saved, and are
 * called only after a success and only for a list that is not empty.
 */
interface CatalogSave extends Partial<CatalogChanges> {
  subscriptionRadarCallback: (uids: readonly string[]) => void;
  unsubscriptionRadarCallback: (uids: readonly string[]) => void;
}

const defineAction = defineActionsOf(state);

/** `isSelected` is how the calendar was shown when it was tapped. */
export const clickOnCalendar = defineAction(
  'clickOnCalendar',
  (now, { calendarUid, isSelected }: { calendarUid: string; isSelected: boolean }) =>
    setTick(now, now.initSelectedPublicCalendars, calendarUid, !isSelected),
);

/**
 * A failed request arrives as an empty list, because fetchPublicCalendars catches its errors. It
 * therefore ends as fulfilled with an empty tree, not as rejected.
 */
export const fetchPublicCalendarsState = createGlobalAction(
  `${state.name}/fetchPublicCalendarsState`,
  async () => ({
    tree: buildCatalogTree(await fetchPublicCalendars()),
  }),
);

// Only the flag is written, so a tree that was loaded before stays in place during a reload.
state.on(fetchPublicCalendarsState.pending, () => state.set(() => ({ isLoading: true })));
state.on(fetchPublicCalendarsState.fulfilled, ({ payload: { tree } }) =>
  state.set(() => ({ tree, isLoading: false })),
);
// Without this an error while the tree is built would leave the catalogue loading for ever.
state.on(fetchPublicCalendarsState.rejected, () => state.set(() => ({ isLoading: false })));

export const resetUnsavedChanges = defineAction('resetUnsavedChanges', () => NO_TICKS);

/**
 * Saves what is ticked, or the given changes. Never rejects: a failure is told in a toast, and leaves the ticks for
 * another try.
 */
export const savePublicCalendars = createGlobalAction(
  `${state.name}/savePublicCalendars`,
  async ({
    added = state.get().toSubscriptionCalendars,
    removed = state.get().toUnsubscriptionCalendars,
    ...radars
  }: CatalogSave): Promise<CatalogChanges & { isSaved: boolean }> => {
    // Both lists were settled when the call began, so ticks made during the request are not part
    // of it.
    try {
      await savePublicCalendarsBatch(added, removed);
    } catch {
      // The state is read again because it may have changed during the request. If "a" was sent
      // and is still ticked, the difference is empty and the toast has no retry, since the ticks
      // can be saved again. If the ticks are gone, "a" is left over and a retry is offered.
      const { toSubscriptionCalendars, toUnsubscriptionCalendars } = state.get();
      const kept = [...toSubscriptionCalendars, ...toUnsubscriptionCalendars];
      // Sends the same lists again instead of whatever is ticked by then.
      const retry = () => void savePublicCalendars({ ...radars, added, removed });
      // The ticks have gone with the catalogue if that has been left.
      showSomethingWrong(difference([...added, ...removed], kept).length > 0 ? retry : undefined);
      return { isSaved: false, added, removed };
    }
    notifyStack.showSuccess({
      comment: NOTIFY_COMMON_TEXTS.ChangesSaved,
      testId: NOTIFY_SUCCESS_TEST_IDS.ChangesSaved,
    });
    if (added.length > 0) radars.subscriptionRadarCallback(added);
    if (removed.length > 0) radars.unsubscriptionRadarCallback(removed);
    return { isSaved: true, added, removed };
  },
);

// Only what was sent: the catalogue may have been left and opened again meanwhile.
state.on(savePublicCalendars.fulfilled, ({ payload: { isSaved, added, removed } }) =>
  state.set(
    (now) =>
      isSaved && {
        toSubscriptionCalendars: difference(now.toSubscriptionCalendars, added),
        toUnsubscriptionCalendars: difference(now.toUnsubscriptionCalendars, removed),
      },
  ),
);

/**
 * Sets the list that ticks are measured against; the pending ticks themselves are not touched.
 */
export const setSelectedPublicCalendars = defineAction(
  'setSelectedPublicCalendars',
  (_now, initSelectedPublicCalendars: readonly string[]) => ({ initSelectedPublicCalendars }),
);

export const skipTutorial = createGlobalAction(
  `${state.name}/skipTutorial`,
  async (onSkipped: (() => void) | undefined) => {
    // Empty lists change no subscription. If the call fails, onSkipped is not run and the tutorial
    // mode stays on.
    await savePublicCalendarsBatch([], []);
    onSkipped?.();
  },
);

state.on(skipTutorial.fulfilled, () => state.set(() => ({ isTutorialMode: false })));

/** Nobody waits for it: after a failure the tutorial is offered again at the next start. */
export function skipCatalogTutorial(): void {
  // The statistics are sent only once the skip has been saved. The catch keeps a failure from
  // becoming an unhandled rejection.
  skipTutorial(() => getVexor().send('tutorial_skip')).catch(noop);
}

export const setSelectedPath = defineAction('setSelectedPath', (_now, selectedPath: readonly string[]) => ({
  selectedPath,
}));
