import { MS_IN_DAY, turnRule } from '@/foundation/dates';
import { type EventRecord, startOfWallDay, toWallClock } from '@/offline/backend';

/**
 * The event for somebody in another zone. A rule names its days by the clocks of its reader: Thursday, 05:00, in
 * Vladivostok is still Wednesday in Moscow.
 */
export function readInZone(record: EventRecord, former: string, timezone: string): EventRecord {
  const { recurrence, recurrenceID, from, fullDay } = record;
  if (!recurrence || fullDay) return record;
  const start = Date.parse(recurrenceID ?? from);
  const toDay = (zone: string) => startOfWallDay(toWallClock(start, zone));
  const days = (toDay(timezone) - toDay(former)) / MS_IN_DAY;
  const turned = days === 0 ? undefined : turnRule(recurrence, days);
  return turned ? { ...record, recurrence: turned } : record;
}
