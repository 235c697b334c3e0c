import { tryOr } from '@/foundation/functions';
import { hasKey } from '@/foundation/guards';
import { coreLoggerDispatchIgnoredError } from '@/foundation/page';
import type { TimerTree } from '../timers/timer-tree';

type ResourceEntry = PerformanceResourceTiming;
type TrafficRule = (entry: ResourceEntry) => [name: string, start: number, end: number] | undefined;
type TrafficRules = Readonly<Partial<Record<string, TrafficRule>>>;

interface TrafficItem {
  /** The radar's name. */
  groupId: string;
  entry: ResourceEntry;
  /** Names of the rules that make its measures. */
  series: readonly string[];
}

type ProcessTraffic = (entries: ResourceEntry[]) => TrafficItem[];

export interface TrafficSettings {
  /** Chooses what is reported of the resources that were loaded since the last time. */
  processTraffic?: ProcessTraffic;
  trafficPerfGroupRules?: TrafficRules;
  /** When to report besides the usual times, after the document was parsed. */
  processTrafficRestarts?: readonly number[];
}

export interface Traffic {
  /** Gives the function that reports what has been loaded. */
  start: (settings: TrafficSettings) => () => void;
  send: (process: ProcessTraffic, rules: TrafficRules) => void;
}

/** After 1, 5, 10 and 60 minutes and a day. */
const reportTimesMs = [60_000, 300_000, 600_000, 3_600_000, 86_400_000];

function isResource(entry: unknown): entry is ResourceEntry {
  return hasKey(entry, 'decodedBodySize');
}

function isCached({ transferSize, encodedBodySize }: ResourceEntry): number {
  return transferSize !== undefined && transferSize < encodedBodySize ? 1 : 0;
}

const defaultRules: TrafficRules = {
  'transfer-size': (entry) => [`t-s-c-${isCached(entry)}`, 0, entry.transferSize],
  duration: (entry) => [`d-c-${isCached(entry)}`, 0, entry.duration],
};

export function createTraffic(system: TimerTree): Traffic {
  const items: TrafficItem[] = [];

  const collect = (process: ProcessTraffic) => {
    items.push(...process(performance.getEntriesByType('resource').filter(isResource)));
    // The browser keeps a limited number, and must not show the same ones again.
    performance.clearResourceTimings();
  };

  const send: Traffic['send'] = (process, rules) => {
    collect(process);
    // Taken off first: a rule that fails must not have the others reported twice.
    for (const { groupId, entry, series } of items.splice(0).reverse()) {
      const group = system.group(groupId, 0, 'raw');
      for (const name of series) {
        const measure = rules[name]?.(entry);
        if (measure) group.add(...measure);
      }
      group.stop(entry.decodedBodySize, { dwh: true });
    }
  };

  return {
    send,
    start(given) {
      const settings = {
        processTraffic: (): TrafficItem[] => [],
        trafficPerfGroupRules: defaultRules,
        processTrafficRestarts: [],
        ...given,
      };
      const canList = typeof performance?.getEntriesByType === 'function';
      const canClear = typeof performance?.clearResourceTimings === 'function';
      if (!canList || !canClear) {
        const text = `Resource Timing API (get: ${canList}, clear: ${canClear})`;
        coreLoggerDispatchIgnoredError('pk-tfc', text);
        return () => undefined;
      }
      const { processTraffic, trafficPerfGroupRules, processTrafficRestarts } = settings;
      const flush = () => send(processTraffic, trafficPerfGroupRules);
      tryOr(() => {
        collect(processTraffic);
        performance.addEventListener('resourcetimingbufferfull', () => collect(processTraffic));
        document.addEventListener('DOMContentLoaded', () => {
          flush();
          for (const delay of processTrafficRestarts) setTimeout(flush, delay);
        });
        for (const delay of reportTimesMs) setTimeout(flush, delay);
      }, undefined);
      return flush;
    },
  };
}
