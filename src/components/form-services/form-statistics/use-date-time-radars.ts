/*
 * Builds the callbacks that report clicks on the date and time fields of an event form. The mode
 * is turned into a kind once, each label is made from that kind, and the whole set is rebuilt only
 * when the mode or the sender changes.
 */
import { differenceInHours } from 'date-fns';
import { useMemo } from 'react';
import { HOURS_IN_DAY } from '@/foundation/dates';
import { EFormRadarNames } from '@/telemetry/radar';
import { getRadarFormKind, type SendRadar } from './form-radar';

function createDateTimeRadars(kind: string, sendRadar: SendRadar) {
  // The returned function takes no arguments, so a click event handed to it goes no further.
  const plain = (getName: (kind: string) => string) => () => sendRadar({ label: getName(kind) });
  return {
    clickDateFrom: plain(EFormRadarNames.clickDateFrom),
    clickDateTo: plain(EFormRadarNames.clickDateTo),
    clickTimeFrom: plain(EFormRadarNames.clickTimeFrom),
    clickTimeTo: plain(EFormRadarNames.clickTimeTo),
    clickFullDay: plain(EFormRadarNames.clickFullDay),
    /** Called for every picked end; only one that lies a day after the start is reported. */
    clickNext24Hours: (from: Date, to: Date) => {
      // differenceInHours drops the unfinished hour: an end 24 h 30 min after the start gives 24
      // and is reported, one 23 h 59 min after it gives 23 and is not.
      if (differenceInHours(to, from) === HOURS_IN_DAY)
        sendRadar({ label: EFormRadarNames.clickNext24Hours(kind) });
    },
  };
}

export type DateTimeRadars = ReturnType<typeof createDateTimeRadars>;

export function useDateTimeRadars(mode: string | null | undefined, sendRadar: SendRadar): DateTimeRadars {
  return useMemo(() => createDateTimeRadars(getRadarFormKind(mode), sendRadar), [mode, sendRadar]);
}
