import { countDaysAhead, hasSameDays, turnRule } from '@/foundation/dates';
import type { ChosenDays, EventRecord } from './event-record';

type Ruled = Pick<EventRecord, 'from'> &
  Partial<Pick<EventRecord, 'fullDay' | 'recurrence' | 'recurrenceID'>>;

/**
 * The event for somebody in another zone. A rule names its days by the clocks of its reader: Thursday, 05:00, in
 * Vladivostok is still Wednesday in Moscow.
 *
 * No rule says "the day after each 30th". There the series is a day off, and has to find its way home all the same: so it
 * is always the rule as somebody chose it that is put in other words.
 */
export function readInZone<E extends Ruled>(record: E, former: string, timezone: string): E {
  const { recurrence, recurrenceID, from, fullDay } = record;
  if (!recurrence || fullDay) return record;
  const days = countDaysAhead(new Date(recurrenceID ?? from), timezone, former);
  if (days === 0) return record;

  const { freq, weekdays, monthdays, months, chosen: known } = recurrence;
  const name = ({ ahead, ...chosen }: ChosenDays) =>
    (ahead === 0 ? undefined : turnRule({ freq, ...chosen }, ahead)) ?? chosen;
  // Somebody may have moved the series to other days since.
  const isKept = known && hasSameDays(name(known), recurrence);
  const chosen = isKept ? known : { weekdays, monthdays, months, ahead: 0 };
  const read = { ...chosen, ahead: chosen.ahead + days };
  const named = name(read);
  return {
    ...record,
    recurrence: {
      ...recurrence,
      weekdays: named.weekdays,
      monthdays: named.monthdays,
      months: named.months,
      chosen: read.ahead === 0 ? undefined : read,
    },
  };
}
