/*
 * Buffers timer starts and ends as tuples in an array that carries its own recording methods.
 * Whoever takes over can empty the array and replace the methods in place, so holders of the
 * recorder keep calling the same object.
 */
import type { TimerMeta } from './timer-tree';

type Mark = [name: string, isEnd: 0 | 1, time: number, meta?: TimerMeta];

/** Records named timers from the page's first script on, until the keeper takes them over. */
export interface BootMarks extends Array<Mark> {
  time: (name: string, time?: number) => void;
  timeEnd: (name: string, timeOrMeta?: number | TimerMeta, meta?: TimerMeta) => void;
  add: (name: string, start: number, end?: number, meta?: TimerMeta) => void;
}

export function createBootMarks(): BootMarks {
  const createdAt = Date.now();
  const getTime = () => (typeof performance === 'undefined' ? Date.now() - createdAt : performance.now());
  const marks: Mark[] = [];
  const recorder: BootMarks = Object.assign(marks, {
    time(name: string, time = getTime()) {
      marks.push([name, 0, time]);
    },
    timeEnd(name: string, timeOrMeta?: number | TimerMeta, meta?: TimerMeta) {
      const isTime = typeof timeOrMeta === 'number';
      marks.push([name, 1, isTime ? timeOrMeta : getTime(), isTime ? meta : (timeOrMeta ?? meta)]);
    },
    add(name: string, start: number, end?: number, meta?: TimerMeta) {
      // Stores a start and an end as two marks; without an end, timeEnd reads the clock.
      recorder.time(name, start);
      recorder.timeEnd(name, end, meta);
    },
  });
  return recorder;
}
