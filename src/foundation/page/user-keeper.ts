import { noop } from '@/foundation/functions';
import { hasKey, isFunction, isPromiseLike } from '@/foundation/guards';
import { getPageGlobal } from './page-global';

type TimerMeta = Record<string, unknown>;

export interface UserKeeper {
  readonly add: (name: string, start: number, end?: number, meta?: TimerMeta) => void;
  readonly time: (name: string, time?: number) => void;
  readonly timeEnd: (name: string, timeOrMeta?: number | TimerMeta, meta?: TimerMeta) => void;
  /** Times the work; when it is asynchronous, until it has settled. */
  readonly group: <T>(name: string, work: () => T, meta?: TimerMeta) => T;
}

/** Looked up at each use: the keeper replaces the recorder's operations when it starts. */
function getRecorderOperation(name: 'add' | 'time' | 'timeEnd'): (...args: unknown[]) => void {
  const recorder = getPageGlobal('userKeeper');
  if (!hasKey(recorder, name)) return noop;
  const operation = recorder[name];
  return isFunction(operation) ? (...args) => void operation.apply(recorder, args) : noop;
}

/** The page's named timers; does nothing where no recorder runs. */
export const userKeeper: UserKeeper = {
  get add() {
    return getRecorderOperation('add');
  },
  get time() {
    return getRecorderOperation('time');
  },
  get timeEnd() {
    return getRecorderOperation('timeEnd');
  },
  group(name, work, meta) {
    userKeeper.time(name);
    const result = work();
    const end = () => userKeeper.timeEnd(name, meta);
    if (isPromiseLike(result)) void result.then(end, end);
    else end();
    return result;
  },
};
