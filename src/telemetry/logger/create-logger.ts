/*
 * Keeps log entries as a tree in memory and shows each to an output as it comes in. A factory
 * makes the logging methods over an adder, and the adders end in `addTo`, which completes, stores,
 * trims and prints. The logger's own adder stores under `scopeContext.parent`, which is the root
 * except while a scope's callback runs; a scope's adder is tied to its entry for good. All of them
 * share one options object, so `setup` also reaches scopes that were opened earlier.
 */
import { isFunction } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';
import { now } from './clock';
import {
  createLogEntry,
  createScopeEntry,
  isLogEntry,
  type LogEntry,
  ROOT_LABEL,
  setParent,
  toSourcePosition,
} from './log-entry';
import { getLoggerContext, type ScopeContext, setLoggerContext } from './logger-context';
import type { LogAdder, LoggerOptions } from './logger-options';

export interface LoggerKit {
  createEntry: typeof createLogEntry;
  logger: LogAdder;
}

/** Makes a logger's own methods over the adder; called again for each of its scopes. */
export type LoggerFactory<M extends object> = (kit: LoggerKit) => M;

/**
 * The callback may come second or third. Calls with more values, such as a position before label,
 * detail and callback, fall to the last, loosely typed form.
 */
interface OpenScope<M extends object> {
  (labelOrEntry: unknown, callback: (scope: LogScope<M>) => void): LogScope<M>;
  (labelOrEntry: unknown, detail: unknown, callback: (scope: LogScope<M>) => void): LogScope<M>;
  (...values: [labelOrEntry: unknown, ...rest: unknown[]]): LogScope<M>;
}

/**
 * Called without arguments, `scope` gives the entry of the group; on the logger itself it gives
 * undefined.
 */
type LogScope<M extends object> = M & LogAdder & { scope: OpenScope<M> & (() => LogEntry) };

export type ScopedLogger<M extends object> = M &
  LogAdder & {
    /**
     * Opens a group: an optional position, a label or an entry, an optional detail and an optional callback. What
     * is logged while the callback runs lands in the group.
     */
    scope: OpenScope<M> & (() => undefined);
    /** Removes the top-level entries and gives them back. */
    clear(): LogEntry[];
    setup(options: LoggerOptions): void;
    entries(): LogEntry[];
    last(): LogEntry | null;
    /** Prints everything again. */
    print(): void;
  };

/**
 * A factory may not use these names, as the logger's own methods are assigned over the factory's
 * and would replace them without a word.
 */
const reservedNames = ['add', 'clear', 'scope', 'setup', 'entries', 'last', 'print', 'm'];
const localPage = /^(?:about:|file:|https?:\/\/localhost\/)/;
const loadDate = new Date();

/** Only a page on the developer's machine prints unasked. */
function isSilentByDefault(): boolean | undefined {
  const location = getPageGlobal('location');
  // Without a location the answer is undefined, which does not silence the logger: only `true`
  // does.
  return location ? !localPage.test(String(location)) : undefined;
}

/**
 * The one place where entries join the tree. The entry is complete, with its position, time and
 * parent, before it is stored and shown, so `output` and `onEntry` can rely on all three.
 */
function addTo(parent: LogEntry, options: LoggerOptions, args: unknown[]): LogEntry {
  const position = toSourcePosition(args[0]);
  const values = position ? args.slice(1) : args;
  // A finished entry is taken as it is, and values after it are ignored.
  const entry = isLogEntry(values[0]) ? values[0] : createLogEntry('log', null, null, values);
  if (position) entry.meta = position;
  // `DATE` gives wall-clock time, any other true value the milliseconds of `now`. Without the
  // option the entry keeps the time it has.
  if (options.time) entry.ts = options.time === 'DATE' ? Date.now() : now();
  setParent(entry, parent);
  parent.entries.push(entry);
  // The limit holds for each list by itself, the root's and every scope's. With 2, the third entry
  // pushes out the first.
  if (options.storeLast !== undefined && parent.entries.length > options.storeLast) parent.entries.shift();
  if (options.silent !== true) options.output?.(entry, options.name);
  // Called for silent loggers, too.
  options.onEntry?.(entry);
  return entry;
}

function readScopeCall(args: unknown[]) {
  const position = toSourcePosition(args[0]);
  const values = position ? args.slice(1) : args;
  const [label, detail, third] = values;
  const last = values.length === 2 ? detail : third;
  const callback = isFunction(last) ? last : null;
  // A callback takes up one place: label and callback make 2, which is not more than 2, so there
  // is no detail; label, detail and callback make 3, so there is one.
  const hasDetail = values.length > (callback ? 2 : 1);
  const entry = isLogEntry(label)
    ? label
    : createScopeEntry('info', null, null, hasDetail ? [label, detail] : [label]);
  // Has to be set here: the position is already taken off, and `addTo` later gets the entry alone.
  entry.meta = position;
  return { entry, callback };
}

/** A log in memory: a tree of entries that an output may print while it grows. */
export function createLogger<M extends object>(
  ownOptions: LoggerOptions,
  factory: LoggerFactory<M>,
): ScopedLogger<M> {
  // A copy, so `setup` never changes the caller's object. A member given as undefined still
  // overwrites its default.
  const options: LoggerOptions = { silent: isSilentByDefault(), time: true, storeLast: 1000, ...ownOptions };
  const root = createScopeEntry('info', '🚧', ROOT_LABEL, [{ time: loadDate, created: new Date() }]);
  // Looks up the parent at each call, not now; that is how lines move into a scope while it is
  // open. It may name `scopeContext` before its declaration because it first runs later.
  const add: LogAdder['add'] = (...values) => addTo(scopeContext.parent, options, values);
  const scopeContext: ScopeContext = { logger: { add }, parent: root };

  const methods = factory({ createEntry: createLogEntry, logger: scopeContext.logger });
  // Checked before anything is assigned, so a clash fails when the logger is made and not when it
  // is used.
  const taken = reservedNames.find((name) => Object.prototype.hasOwnProperty.call(methods, name));
  if (taken) throw new Error(`[plexoLogger] "${taken}" is a reserved identifier`);

  function createScope(entry: LogEntry): LogScope<M> {
    const adder: LogAdder = { add: (...values) => addTo(entry, options, values) };
    function scope(): LogEntry;
    function scope(...args: [unknown, ...unknown[]]): LogScope<M>;
    function scope(...args: unknown[]): LogEntry | LogScope<M> {
      return args.length ? openScope(args) : entry;
    }
    return Object.assign(factory({ createEntry: createLogEntry, logger: adder }), adder, { scope });
  }

  /** It lands where the logger's own entries do, whichever scope it is called on. */
  function openScope(args: unknown[]): LogScope<M> {
    const { entry, callback } = readScopeCall(args);
    // Stored before the callback runs, so the group is printed ahead of its contents.
    add(entry);
    const scope = createScope(entry);
    if (callback) runInScope(entry, scope, () => callback(scope));
    return scope;
  }

  // Two things are switched and put back: the context shared by all loggers and this logger's
  // current parent. The `finally` restores both when the callback throws. Work that the callback
  // only starts will log outside of the group, unless it takes up the saved context again.
  function runInScope(entry: LogEntry, scope: LogScope<M>, run: () => void): void {
    const outerContext = getLoggerContext();
    const outerParent = scopeContext.parent;
    setLoggerContext({ entry, scope, logger: scope, options, scopeContext });
    scopeContext.parent = entry;
    try {
      run();
    } finally {
      scopeContext.parent = outerParent;
      setLoggerContext(outerContext);
    }
  }

  // Parents come before their children. The `silent` option is not asked, as this is printing on
  // demand.
  function printAgain(parent: LogEntry): void {
    for (const entry of parent.entries) {
      entry.printed = false;
      options.output?.(entry);
      printAgain(entry);
    }
  }

  function scope(): undefined;
  function scope(...args: [unknown, ...unknown[]]): LogScope<M>;
  function scope(...args: unknown[]): LogScope<M> | undefined {
    return args.length ? openScope(args) : undefined;
  }

  return Object.assign(methods, {
    add,
    scope,
    // Empties the list in place, so one that was taken from `entries()` earlier, which is the live
    // list and no copy, becomes empty as well.
    clear: () => root.entries.splice(0),
    setup: (changes: LoggerOptions) => void Object.assign(options, changes),
    entries: () => root.entries,
    last: () => root.entries[root.entries.length - 1] ?? null,
    print: () => {
      root.printed = false;
      printAgain(root);
      // Null tells the output that the printing is over, so an output has to accept it.
      options.output?.(null);
    },
  });
}
