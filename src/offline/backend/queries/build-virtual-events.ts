import { sleep } from '@/foundation/async';
import type { Interval } from '@/foundation/dates';
import { startOfWallDay, toWallClock } from '../dates/wall-clock';
import type { Instant } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import { makeOid } from '../events/event-uri';
import { toVirtualOccurrence } from '../events/to-virtual-occurrence';
import { expandOccurrences, hasOccurrenceInInterval } from '../recurrence/expand-occurrences';
import { getSeriesTimezone } from '../recurrence/schedule';
import type { FoundEvents } from './find-events-in-interval';

/** Longer work is cut into pieces, so that the page stays alive when it has to do without its worker. */
const LONGEST_PIECE_MS = 30;

/** The days of each series that overrides speak for. */
type ReplacedDays = Map<string, number[]>;

function groupByMaster(replacements: readonly EventRecord[]): ReplacedDays {
  const groups: ReplacedDays = new Map();
  for (const { uid, calendarID, recurrenceIdTs } of replacements) {
    const masterOid = makeOid(uid, calendarID);
    const group = groups.get(masterOid) ?? [];
    group.push(recurrenceIdTs);
    groups.set(masterOid, group);
  }
  return groups;
}

/**
 * Tells whether no override speaks for the day of an occurrence. By day, not to the second: the override may name
 * a start that the series had before its time of day was changed elsewhere.
 */
function createDayFilter(master: EventRecord, replaced: readonly number[] | undefined, timezone: string) {
  if (!replaced) return undefined;
  const seriesTimezone = getSeriesTimezone(master, timezone);
  const toDay = (start: number) => startOfWallDay(toWallClock(start, seriesTimezone));
  const days = new Set(replaced.map(toDay));
  return (start: number) => !days.has(toDay(start));
}

interface BuildOptions {
  interval: Interval<Instant>;
  /** Shows a series as its occurrences; otherwise as itself when it has any in the interval. */
  buildVirtual: boolean;
  timezone: string;
}

/** The found events as an answer shows them: single events, what the series give, and overrides. */
export async function buildVirtualEventsRaw(
  { singles, masters, overrides, replacements }: FoundEvents,
  { interval, buildVirtual, timezone }: BuildOptions,
): Promise<EventRecord[]> {
  const replacedStarts = groupByMaster(replacements);
  const shown: EventRecord[] = [];
  let pieceStart = performance.now();
  for (const master of masters) {
    const filter = createDayFilter(master, replacedStarts.get(master.oid), timezone);
    if (buildVirtual) {
      const transform = (start: number) => toVirtualOccurrence(master, start, timezone);
      shown.push(...expandOccurrences(master, { interval, filter, transform, timezone }));
    } else if (hasOccurrenceInInterval(master, interval, timezone, filter)) {
      shown.push(master);
    }
    if (performance.now() - pieceStart > LONGEST_PIECE_MS) {
      await sleep(0);
      pieceStart = performance.now();
    }
  }
  return [...singles, ...shown, ...overrides];
}
