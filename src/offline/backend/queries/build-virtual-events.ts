import { groupBy } from 'es-toolkit';
import { sleep } from '@/foundation/async';
import type { Interval } from '@/foundation/dates';
import type { Instant } from '../dates/zoned-dates';
import type { EventRecord } from '../events/event-record';
import { makeOid } from '../events/event-uri';
import { toVirtualOccurrence } from '../events/to-virtual-occurrence';
import { createOverrideFinder } from '../recurrence/create-override-finder';
import { expandOccurrences, hasOccurrenceInInterval } from '../recurrence/expand-occurrences';
import type { FoundEvents } from './find-events-in-interval';

/** Longer work is cut into pieces, so that the page stays alive when it has to do without its worker. */
const LONGEST_PIECE_MS = 30;

interface BuildOptions {
  interval: Interval<Instant>;
  /** Shows a series as its occurrences; otherwise as itself when it has any in the interval. */
  buildVirtual?: boolean | null;
  timezone: string;
}

/** The found events as an answer shows them: single events, what the series give, and overrides. */
export async function buildVirtualEventsRaw(
  { singles, masters, overrides, replacements }: FoundEvents,
  { interval, buildVirtual, timezone }: BuildOptions,
): Promise<EventRecord[]> {
  const overridesByMaster = groupBy(replacements, ({ uid, calendarID }) => makeOid(uid, calendarID));
  const shown: EventRecord[] = [];
  let pieceStart = performance.now();
  for (const master of masters) {
    const findOverride = createOverrideFinder(master, overridesByMaster[master.oid] ?? [], timezone);
    const filter = (start: number) => !findOverride(start);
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
