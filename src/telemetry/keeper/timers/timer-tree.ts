/*
 * Measures named timers and groups of timers, and tells the addons of their starts and ends. The
 * tree and its groups share the same operations, which create timers through one function and end
 * them through the timer's own stop. Running timers are found by name, while a list of open groups
 * decides the parent of a timer that the tree itself starts. Callers give names without the
 * prefix, which is added both when a timer begins and when it is looked up.
 */
import { isBoolean, isFunction, isNumber, isString } from '@/foundation/guards';
import { getNow } from './get-now';

/** What becomes of a timer's radar. */
export interface TimerMeta {
  /** A name of `KEEPER_SCORES`, or three bounds. */
  score?: string | readonly number[];
  /** Put behind the radar's name, after a hyphen or as it is. */
  appendix?: string;
  postfix?: string;
  /** The worst label is "needs-imp". */
  skipPoor?: boolean;
  /** Kept for the data warehouse; a record travels along. */
  dwh?: boolean | Record<string, unknown>;
  measuresToDwh?: boolean;
  subAppendix?: readonly string[];
  skipdwh?: boolean;
}

export interface Timer {
  id: number;
  name: string;
  parent?: Timer;
  unit: string;
  start: number;
  /**
   * Missing while the timer runs, except for one made by add with an end, which has it from the
   * beginning.
   */
  end?: number;
  meta?: TimerMeta;
  entries?: Timer[];
  stop: (endOrMeta?: number | TimerMeta, meta?: TimerMeta) => Timer;
}

interface TimerOperations {
  time: (name: string, startOrUnit?: number | string, unit?: string) => Timer;
  /** Timers that are started later belong to an open group, unless it is isolated. */
  group: (
    name: string,
    startOrFlagOrUnit?: number | boolean | string,
    flagOrUnit?: boolean | string,
    unit?: string,
  ) => TimerGroup;
  add: (name: string, start: number, end?: number, unit?: string, meta?: TimerMeta) => Timer;
  timeEnd: (name: string, endOrMeta?: number | TimerMeta, meta?: TimerMeta) => void;
  groupEnd: (name: string, endOrMeta?: number | TimerMeta, meta?: TimerMeta) => void;
}

interface TimerGroup extends Timer, TimerOperations {
  entries: Timer[];
}

export interface TimerTree extends TimerOperations, Omit<Timer, 'stop'> {
  v: string;
  addons: TimerAddon[];
}

/** Hears of every timer; the flag tells that its start was taken from the clock. */
export interface TimerAddon {
  start: (timer: Timer, isAutoStarted: boolean) => void;
  end: (timer: Timer, isAutoStarted: boolean) => void;
}

export interface TimerTreeOptions {
  now?: () => number;
  warn?: (text: string, detail?: unknown) => void;
  prefix?: string;
  /** This very list is used, so that an addon may join later. */
  addons?: TimerAddon[];
}

interface Beginning {
  name: string;
  unit?: string;
  start?: number;
  end?: number;
  meta?: TimerMeta;
  isIsolated?: boolean;
}

/**
 * Zero counts as a given time, so a start or an end of 0 does not fall back to the clock.
 */
function isTime(value: unknown): value is number {
  return isNumber(value) && value >= 0;
}

/** The arguments of `group` after its name come in four forms. */
function readGroupArguments(name: string, args: [unknown?, unknown?, unknown?]): Beginning {
  const [first, second, third] = args;
  const getUnit = (value: unknown) => (isString(value) ? value : undefined);
  if (isBoolean(first)) return { name, isIsolated: first, unit: getUnit(second) };
  if (isString(first)) return { name, unit: first };
  const start = isTime(first) ? first : undefined;
  // A unit right after the start isolates the group: ('x', 3, 'raw') gives start 3, unit raw and
  // no parent.
  if (isString(second)) return { name, start, isIsolated: true, unit: second };
  return { name, start, isIsolated: Boolean(second), unit: getUnit(third) };
}

export function createTimerTree({
  now = getNow,
  warn,
  prefix = '',
  addons = [],
}: TimerTreeOptions = {}): TimerTree {
  const running = new Map<string, Timer>();
  /** The innermost first. */
  let openGroups: Timer[] = [];
  // The tree itself has id 1, so its first timer gets 2.
  let lastId = 1;

  const tell = (event: keyof TimerAddon, timer: Timer, isAutoStarted: boolean) => {
    // Runs from the last addon to the first over the live list, so one that is pushed during a
    // call hears the next event, not this one.
    for (let index = addons.length - 1; index >= 0; index -= 1) addons[index]?.[event](timer, isAutoStarted);
  };

  const begin = (owner: TimerGroup | undefined, beginning: Beginning): Timer => {
    const { unit = 'ms', start, end, meta, isIsolated } = beginning;
    const name = prefix + beginning.name;
    // A group's own operations make it the parent even if another group was opened after it;
    // isolation overrides both.
    const parent = isIsolated ? undefined : (owner ?? openGroups[0]);
    if (running.has(name)) warn?.(`Timer '${name}' exists`);
    lastId += 1;
    const timer: Timer = {
      id: lastId,
      name,
      parent,
      unit,
      start: start ?? now(),
      end,
      meta,
      stop(endOrMeta, givenMeta) {
        // The first meta stays: one given to add or to an earlier stop is not replaced. stop(50,
        // m) ends at 50 with m, and stop(m) ends at the clock's time with m.
        timer.meta ??= isTime(endOrMeta) ? givenMeta : ((endOrMeta as TimerMeta | undefined) ?? givenMeta);
        timer.end = isTime(endOrMeta) ? endOrMeta : now();
        running.delete(name);
        openGroups = openGroups.filter((group) => group !== timer);
        // Looks at the argument, because timer.start is filled in either case.
        tell('end', timer, start === undefined);
        return timer;
      },
    };
    running.set(name, timer);
    // An ended group takes in only timers whose end is already given. Any other still runs and is
    // returned, but is missing from the group's entries.
    if (parent?.end !== undefined && end === undefined) {
      warn?.(`Timer '${name}' stopped`);
    } else if (parent) {
      // A child gives up its own unit for the parent's: "fps" inside a KB group becomes KB.
      timer.unit = parent.unit;
      parent.entries?.push(timer);
    }
    return timer;
  };

  const end = (ownName: string, endOrMeta?: number | TimerMeta, meta?: TimerMeta) => {
    const name = prefix + ownName;
    const timer = running.get(name);
    // An unknown name does not throw, and passes silently when no warn was given.
    if (!timer) warn?.(`Timer '${name}' not exists`);
    else if (isFunction(timer.stop)) timer.stop(endOrMeta, meta);
    else warn?.(`Timer '${name}'.stop is not a func`, { entry: timer });
  };

  const getOperations = (owner?: TimerGroup): TimerOperations => ({
    time(name, startOrUnit, unit) {
      const timer = begin(
        owner,
        isTime(startOrUnit)
          ? { name, start: startOrUnit, unit }
          : { name, unit: startOrUnit ? String(startOrUnit) : unit },
      );
      tell('start', timer, !isTime(startOrUnit));
      return timer;
    },
    group(name, ...args) {
      const beginning = readGroupArguments(name, args);
      const timer = begin(owner, beginning);
      // Object.assign extends the timer itself, so the group, the entry in the running map and the
      // object that stop filters out of the open groups are one and the same.
      const group: TimerGroup = Object.assign(timer, { entries: [] }, getOperations(timer as TimerGroup));
      // Put in front, so that timers the tree starts next belong to this group until it stops.
      if (!beginning.isIsolated) openGroups.unshift(group);
      tell('start', group, beginning.start === undefined);
      return group;
    },
    add(name, start, end, unit, meta) {
      // The end is handed over here as well, which lets an ended group accept the timer; without
      // an end, stop reads the clock.
      const timer = begin(owner, { name, start, end, unit, meta });
      tell('start', timer, false);
      return timer.stop(end);
    },
    timeEnd: end,
    groupEnd: end,
  });

  return {
    id: 1,
    name: `${prefix}0`,
    unit: 'ms',
    start: 0,
    end: 0,
    entries: [],
    v: '3.0.0-rc.5',
    addons,
    ...getOperations(),
  };
}
