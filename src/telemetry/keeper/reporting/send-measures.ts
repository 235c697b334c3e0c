import type { TimerMeta, TimerTree } from '../timers/timer-tree';
import { runOnNextFrame } from './run-on-next-frame';

/** By name, each with its start, end and unit; without an end it ends now. */
export type Measures = Readonly<Record<string, readonly [start: number, end?: number, unit?: string]>>;

export type SendMeasures = (
  name: string,
  start: number,
  end: number,
  measures: Measures,
  unit?: string,
  meta?: TimerMeta,
) => void;

/** Makes one radar of numbers that are known already. */
export function addMeasures(system: TimerTree, ...args: Parameters<SendMeasures>): void {
  const [name, start, end, measures, unit, meta] = args;
  const group = system.group(name, start, unit);
  for (const [measure, [from, to, ownUnit]] of Object.entries(measures)) {
    group.add(measure, from, to, ownUnit);
  }
  group.stop(end, meta);
}

interface SystemSend {
  send: SendMeasures;
  /** Until then nobody turns timers into radars: the browser may draw a frame between two scripts of the document. */
  start: () => void;
}

/** Sends with `addMeasures`, but only when the page has drawn its next frame. */
export function createSystemSend(system: TimerTree): SystemSend {
  let held: Parameters<SendMeasures>[] | null = [];
  const send: SendMeasures = (...args) => {
    if (held) held.push(args);
    else runOnNextFrame(() => addMeasures(system, ...args));
  };
  return {
    send,
    start() {
      const calls = held ?? [];
      held = null;
      for (const args of calls) send(...args);
    },
  };
}
