import {
  HIDDEN_CALENDARS_STORAGE_KEYS,
  hiddenCalendarsState,
  markHiddenCalendarsUnread,
  sendStorageErrorStat,
} from '@/client/state';
import { createGlobalAction } from '@/foundation/state';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';

const loggedLength = 100;

/** Brings back which calendars the user has hidden. Never fails: all of them show then. */
export const initHiddenCalendars = createGlobalAction(
  'calendar/hiddenCalendarsState/initHiddenCalendars',
  async () => {
    try {
      const storage = await getKeyValueStorage();
      const stored = (await storage.getItem(HIDDEN_CALENDARS_STORAGE_KEYS.uids)) ?? '';
      // A native store that does not answer in time looks like an empty one.
      if (!stored) markHiddenCalendarsUnread();
      AppLogger.get().info('[initHiddenCalendars] hidden calendars loaded');
      AppLogger.get().debug('[initHiddenCalendars] user hidden calendars', {
        uids: stored.slice(0, loggedLength),
      });
      getVexor().send('hddn_clnds_ldd');
      const promoClosed = await storage.getItem(HIDDEN_CALENDARS_STORAGE_KEYS.promoClosed);
      return {
        uids: stored ? stored.split(',') : [],
        isPublicCalendarsEmpyStatePromoClosed: promoClosed === 'true',
      };
    } catch (error) {
      AppLogger.get().error('[initHiddenCalendars] failed to init hidden calendars', { error });
      getVexor().send('hddn_clnds_err', { rlog: 'hddn_clnds_err', rlog_message: String(error) });
      sendStorageErrorStat(error);
      markHiddenCalendarsUnread();
      return { uids: [], isPublicCalendarsEmpyStatePromoClosed: true };
    }
  },
);

hiddenCalendarsState.on(initHiddenCalendars.fulfilled, ({ payload }) =>
  hiddenCalendarsState.set(() => payload),
);
