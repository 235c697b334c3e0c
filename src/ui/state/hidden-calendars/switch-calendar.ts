import type { CalendarType } from '@/config';
import { uniqueArray } from '@/foundation/plain-data';
import { createGlobalAction } from '@/foundation/state';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { sendStorageErrorStat } from '../storage-error-stats';
import { HIDDEN_CALENDARS_STORAGE_KEYS, hiddenCalendarsState } from './hidden-calendars-state';
import { sendSwitchCalendarStat } from './switch-calendar-stat';

interface CalendarToSwitch {
  uid: string;
  type?: CalendarType;
}

/** Present while the stored list is unknown: the calendars that the user has shown since. */
let shownWhileUnread: Set<string> | undefined;
let lastWrite: Promise<unknown> = Promise.resolve();

/** The stored list could not be read at the start; writing over it blindly would lose the user's choices. */
export function markHiddenCalendarsUnread(): void {
  shownWhileUnread = new Set();
}

async function writeCurrentList(): Promise<void> {
  const storage = await getKeyValueStorage();
  const shown = shownWhileUnread;
  if (shown) {
    const text = await storage.getItemOrThrow(HIDDEN_CALENDARS_STORAGE_KEYS.uids);
    const stored = (text?.split(',') ?? []).filter((uid) => uid && !shown.has(uid));
    hiddenCalendarsState.set(({ uids }) => ({ uids: uniqueArray([...stored, ...uids]) }));
    shownWhileUnread = undefined;
  }
  await storage.setItem(HIDDEN_CALENDARS_STORAGE_KEYS.uids, hiddenCalendarsState.get().uids.join(','));
}

/** One after the other, so that a slow write cannot land on top of a later one. */
function writeInTurn(): Promise<void> {
  const write = lastWrite.then(writeCurrentList, writeCurrentList);
  lastWrite = write;
  return write;
}

function createSwitch(name: string, isShown: boolean, failure: { logLine: string; statistic: string }) {
  return createGlobalAction(
    `${hiddenCalendarsState.name}/${name}`,
    async ({ uid, type }: CalendarToSwitch) => {
      const { uids } = hiddenCalendarsState.get();
      if (uids.includes(uid) !== isShown) return { uids };

      // The box follows the finger at once, and the next tap starts from this list.
      hiddenCalendarsState.set(() => ({
        uids: isShown ? uids.filter((other) => other !== uid) : [...uids, uid],
      }));
      if (isShown) shownWhileUnread?.add(uid);
      try {
        await writeInTurn();
      } catch (error) {
        sendStorageErrorStat(error);
        AppLogger.get().error(failure.logLine, { error });
        getVexor().send(failure.statistic, { rlog: failure.statistic, rlog_message: String(error) });
      }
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
