import type { BootMarks } from './boot-marks';
import { createTimerTree, type TimerAddon } from './timer-tree';

/** The recorder goes on as the keeper's own timers, and what it has recorded so far is reported. */
export function adoptBootMarks(recorder: BootMarks, addons: TimerAddon[]): void {
  const tree = createTimerTree({ prefix: 'ut-', addons });
  const marks = recorder.splice(0);
  Object.assign(recorder, {
    time: tree.time,
    timeEnd: tree.timeEnd,
    add: (...[name, start, end, meta]: Parameters<BootMarks['add']>) =>
      tree.add(name, start, end || undefined, 'ms', meta),
  });
  for (const [name, isEnd, time, meta] of marks) {
    if (isEnd) tree.timeEnd(name, time, meta);
    else tree.time(name, time, 'ms');
  }
}
