import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { createGlobalAction } from '@/foundation/state';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import {
  hiddenCalendarsState,
  hiddenCalendarUids,
  publicCalendarsPromoClosed,
  sendStorageErrorStat,
} from '@/ui/state';

const loggedLength = 100;

/** The settings open in a web view of their own, and show again what is chosen there. */
function followOtherViews(): void {
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') hiddenCalendarUids.refresh().catch(noop);
  });
}

/** Brings back which calendars the user has hidden. Never fails: all of them show then. */
export const initHiddenCalendars = createGlobalAction(
  'calendar/hiddenCalendarsState/initHiddenCalendars',
  async () => {
    const readingPromo = publicCalendarsPromoClosed.read().catch(noop);
    try {
      const uids = await hiddenCalendarUids.read();
      AppLogger.get().info('[initHiddenCalendars] hidden calendars loaded');
      AppLogger.get().debug('[initHiddenCalendars] user hidden calendars', {
        uids: uids.join(',').slice(0, loggedLength),
      });
      getVexor().send('hddn_clnds_ldd');
    } catch (error) {
      AppLogger.get().error('[initHiddenCalendars] failed to init hidden calendars', { error });
      getVexor().send('hddn_clnds_err', { rlog: 'hddn_clnds_err', rlog_message: String(error) });
      sendStorageErrorStat(error);
    }
    if (OPEN_IN_NEW_WEBVIEW_ENABLED) followOtherViews();
    await readingPromo;
    return hiddenCalendarsState.get();
  },
);
