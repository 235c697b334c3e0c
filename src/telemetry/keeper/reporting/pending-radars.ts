import { getGlobalVexorSync, type VexorClient } from '@/foundation/page';
import type { TimerMeta } from '../timers/timer-tree';
import { runOnNextFrame } from './run-on-next-frame';

/** What has been measured under one name since the last flush. */
interface RadarRecord {
  t: string;
  v: number;
  i: Record<string, number>;
  dwh?: Record<string, unknown>;
  skipdwh?: boolean;
  [name: string]: unknown;
}

export interface PendingRadars {
  /** Notes a value under a measure's name, or with `false` the total. */
  add: (value: number, name: string, measure: string | false, meta?: TimerMeta) => void;
  /** Hands everything to the radar client; at the close of the page that sends it at once. */
  flush: (isImmediate?: boolean) => void;
  setVexor: (client: VexorClient | null | undefined) => void;
  findVexor: () => VexorClient | null;
}

const searchDelayMs = 100;
const longestName = 32;

/** These always go to the data warehouse. */
const DWH_RADARS = [
  'pk-app-ready',
  'pk-paint',
  'pk-lcp',
  'pk-cls',
  'pk-fid',
  'pk-tbt',
  'pk-tti',
  'pk-vis-state',
  'pk-ttfb',
  'pk-nav-net',
  'pk-nav-dom-ready',
  'pk-conn',
  'pk-api',
  'pk-init',
];

/** Gathers measurements, so that one statistic carries all that belong together. */
export function createPendingRadars(): PendingRadars {
  const records = new Map<string, RadarRecord>();
  let isScheduled = false;
  let vexor: VexorClient | null = null;

  const flush = (isImmediate = false) => {
    const client = findVexor();
    if (!client) return;
    const pending = [...records];
    records.clear();
    isScheduled = false;
    for (const [name, record] of pending) {
      if (isImmediate) client.sendImmediately(name, record);
      else client.send(name, record);
    }
  };

  const findVexor = () => vexor ?? getGlobalVexorSync();

  const schedule = () => {
    vexor = findVexor();
    if (vexor) runOnNextFrame(() => flush());
    else setTimeout(schedule, searchDelayMs);
  };

  return {
    add(value, name, measure, meta = {}) {
      const { dwh, measuresToDwh, subAppendix = [] } = meta;
      let record = records.get(name);
      if (!record) {
        record = { t: name, v: value, i: {} };
        if (typeof dwh === 'object') record.dwh = { ...dwh };
        records.set(name, record);
      }
      if (measure) {
        record.i[measure.slice(0, longestName)] = value;
        if (measuresToDwh && record.dwh) Object.assign(record.dwh, { scoreType: measure, duration: value });
      }
      for (const text of subAppendix) {
        record.i[text.slice(0, longestName)] = value;
        if (measure) record.i[`${measure.slice(0, 20)}_${text.slice(0, 11)}`] = value;
      }
      if (!record.dwh && !dwh && !DWH_RADARS.includes(name)) record.skipdwh = true;
      if (isScheduled) return;
      isScheduled = true;
      schedule();
    },
    flush,
    setVexor(client) {
      vexor = client ?? vexor;
    },
    findVexor,
  };
}
