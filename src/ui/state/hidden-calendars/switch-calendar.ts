/*
 * Builds the two actions that hide and show a calendar from one factory. Each checks the mirrored
 * state, changes the stored list, reports the outcome and returns the list as it then stands. The
 * mirror follows the stored choice by subscription, so it is already up to date when the next tap
 * reads it.
 */
import type { CalendarType } from '@/config';
import { createGlobalAction } from '@/foundation/state';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { sendStorageErrorStat } from '../storage-error-stats';
import { hiddenCalendarsState, hiddenCalendarUids } from './hidden-calendars-state';
import { sendSwitchCalendarStat } from './switch-calendar-stat';

interface CalendarToSwitch {
  uid: string;
  type?: CalendarType;
}

/**
 * `isShown` is the state wanted after the switch, not the present one.
 */
function createSwitch(name: string, isShown: boolean, failure: { logLine: string; statistic: string }) {
  return createGlobalAction(
    `${hiddenCalendarsState.name}/${name}`,
    async ({ uid, type }: CalendarToSwitch) => {
      const { uids } = hiddenCalendarsState.get();
      // Stops when there is nothing to switch. Hiding a hidden calendar compares true with false
      // and returns, without a write or a statistic.
      if (uids.includes(uid) !== isShown) return { uids };

      // The update filters the uid out before adding it, so replaying it on a stored list that
      // already has the uid makes no duplicate.
      const switched = isShown ? [] : [uid];
      try {
        // The box follows the finger at once, and the next tap starts from this list.
        await hiddenCalendarUids.change((hidden) => [
          ...hidden.filter((other) => other !== uid),
          ...switched,
        ]);
      } catch (error) {
        sendStorageErrorStat(error);
        AppLogger.get().error(failure.logLine, { error });
        getVexor().send(failure.statistic, { rlog: failure.statistic, rlog_message: String(error) });
      }
      // Sent after a failed write too, since the switch still holds on this page.
      sendSwitchCalendarStat(uid, type, isShown);
      return { uids: hiddenCalendarsState.get().uids };
    },
  );
}

/** Never fails: a choice that cannot be stored still holds for this page. */
export const hideCalendar = createSwitch('hideCalendar', false, {
  logLine: '[hideCalendar] failed to hide calendar',
  statistic: 'hide_clnd_err',
});

export const showCalendar = createSwitch('showCalendar', true, {
  logLine: '[showCalendar] failed to show calendar',
  statistic: 'show_clnd_err',
});
