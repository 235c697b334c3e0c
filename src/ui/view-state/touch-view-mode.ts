import type { TouchViewMode } from '@/config';
import { CoreError } from '@/foundation/errors';
import { createGlobalAction, createGlobalStateSelector } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { AppLogger } from '@/telemetry/logger';
import {
  createStateCell,
  sendSetViewModeErrorStat,
  sendStorageErrorStat,
  touchViewChoice,
  viewModeState,
} from '@/ui/state';

/** Remembers the view for the next start. A failure is reported here: callers may drop it. */
export const setTouchViewModeToStorage = createGlobalAction(
  `${viewModeState.name}/setTouchViewModeToStorage`,
  async (touchViewMode: TouchViewMode) => {
    await touchViewChoice.choose(touchViewMode);
    return { touchViewMode };
  },
  { dedup: true },
);

viewModeState.on(setTouchViewModeToStorage.rejected, ({ error: cause }) => {
  const message = '[setTouchViewModeToStorage.rejected] failed to save view mode to storage';
  const error = new CoreError(message, { cause });
  AppLogger.get().error(message, { error });
  sendSetViewModeErrorStat(error);
  sendStorageErrorStat(error);
});

export const selectTouchViewMode = createGlobalStateSelector(viewModeState, (state) => state.touchViewMode);

export const useTouchViewMode = () => useGlobalStateSelector(selectTouchViewMode);

/**
 * Where the root has led, until the user goes elsewhere. That view is the stored one, or stands in for it while the storage
 * is silent: it is never stored itself.
 */
export const pathOfRoot = createStateCell<string | undefined>(undefined);
