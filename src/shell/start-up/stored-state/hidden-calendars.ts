import { createGlobalAction } from '@/foundation/state';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import {
  HIDDEN_CALENDARS_STORAGE_KEYS,
  hiddenCalendarsState,
  markHiddenCalendarsUnread,
  sendStorageErrorStat,
} from '@/ui/state';

const loggedLength = 100;

/** Brings back which calendars the user has hidden. Never fails: all of them show then. */
export const initHiddenCalendars = createGlobalAction(
  'calendar/hiddenCalendarsState/initHiddenCalendars',
  async () => {
    try {
      const storage = await getKeyValueStorage();
      const readingUids = storage.getItemOrThrow(HIDDEN_CALENDARS_STORAGE_KEYS.uids);
      // Without an answer the promo stays away: the user may have closed it for good.
      const readingPromo = storage
        .getItemOrThrow(HIDDEN_CALENDARS_STORAGE_KEYS.promoClosed)
        .catch(() => 'true');
      const stored = (await readingUids) ?? '';
      AppLogger.get().info('[initHiddenCalendars] hidden calendars loaded');
      AppLogger.get().debug('[initHiddenCalendars] user hidden calendars', {
        uids: stored.slice(0, loggedLength),
      });
      getVexor().send('hddn_clnds_ldd');
      return {
        uids: stored ? stored.split(',') : [],
        isPublicCalendarsEmpyStatePromoClosed: (await readingPromo) === 'true',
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
