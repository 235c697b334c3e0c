import { hasKey, isFunction, isPromiseLike, isString } from '@/foundation/guards';
import { getListeners } from '../../models/events/emitter';
import { Entry, type EntryId, type EntryTree, type EntryType } from './entry';
import { filterArguments } from './filter-arguments';
import { isWrapped, wrapFunction, wrapResult } from './log-wrapping';
import { printEntries, writeEntries } from './print-entries';
import { parseStackRow, type SourcePosition, UNKNOWN_POSITION } from './source-position';

type AnyFunction = (...args: never[]) => unknown;
type ScopeSource = Entry | string;

/** Called with the new entry, after the ancestor that was asked for, if one was. */
export type EntryListener = (...entries: Entry[]) => void;

interface LabelListener {
  listener: EntryListener;
  parentLabel: string | undefined;
}

/** The list is cut back to this many of the newest entries once it holds twice as many. */
const KEPT_ENTRIES = 1000;

/** "parent:label" asks for entries below that parent. */
function parseListenerType(type: string): { label: string; parentLabel: string | undefined } {
  const colon = type.indexOf(':');
  if (colon < 0) return { label: type, parentLabel: undefined };
  return { label: type.slice(colon + 1), parentLabel: type.slice(0, colon) };
}

function isLabelListener(value: object): value is LabelListener {
  return hasKey(value, 'listener');
}

/** The data layer's log: a tree of entries in memory, to be printed or sent when somebody looks for a fault. */
export class Plexolog implements EntryTree {
  readonly version = '0.9.0';
  entries: Entry[] = [];
  /** The scope that runs right now; 0 at the root. */
  parentId: EntryId = 0;
  metaOffset = 0;
  disabled = false;
  /** Entries get unique ids in place of numbers. */
  useUUID = false;
  readonly meta = UNKNOWN_POSITION;
  readonly parseStackRow = parseStackRow;
  /** What an entry may hold of its arguments; replace it to cut more or less. */
  filterArguments: (args: unknown, label: string) => unknown = filterArguments;
  /** Prints the revisions of the answers; the revisions queue adds it. */
  printRevisions?: (isAll?: boolean) => void;
  private hasListeners = false;
  private index = new Map<EntryId, Entry>();
  private counter = 1;

  get last(): Entry | undefined {
    return this.entries[this.entries.length - 1];
  }

  nextId(): number {
    const id = this.counter;
    this.counter += 1;
    return id;
  }

  getEntry(id: EntryId): Entry | undefined {
    return this.index.get(id);
  }

  add(label: string, args?: unknown, parentId?: EntryId, meta?: SourcePosition): Entry | this {
    return this.disabled ? this : this.addEntry('log', label, args, parentId, meta);
  }

  scope(label: string, args?: unknown, meta?: SourcePosition, parentId?: EntryId): Entry {
    return this.addEntry('scope', label, args, parentId, meta);
  }

  addEntry(entry: Entry): Entry;
  addEntry(type: EntryType, label: string, args?: unknown, parentId?: EntryId, meta?: SourcePosition): Entry;
  addEntry(
    typeOrEntry: EntryType | Entry,
    label = '',
    args?: unknown,
    parentId: EntryId = this.parentId,
    meta: SourcePosition = this.meta,
  ): Entry {
    const entry =
      typeOrEntry instanceof Entry
        ? typeOrEntry
        : new Entry(this, { type: typeOrEntry, label, args, parentId, meta });
    this.index.set(entry.id, entry);
    entry.idx = this.entries.push(entry) - 1;
    if (this.entries.length > 2 * KEPT_ENTRIES) this.replaceEntries(this.entries.slice(-KEPT_ENTRIES));
    // Asking for a label's listeners makes a list for it, and new labels come without end.
    if (this.hasListeners) this.tellListeners(entry);
    entry.emitted = true;
    return entry;
  }

  getScope(scopeOrLabel: ScopeSource, args?: unknown, parentId?: EntryId, meta?: SourcePosition): Entry {
    return isString(scopeOrLabel) ? this.scope(scopeOrLabel, args, meta, parentId) : scopeOrLabel;
  }

  /**
   * Logs the calls of a function, or the callbacks of an asynchronous result, below the scope; a label makes a scope
   * of its own each time. Without a scope the one that runs right now is taken.
   */
  wrap(target: unknown): unknown;
  wrap(scopeOrLabel: ScopeSource, target: unknown): unknown;
  wrap(
    scopeOrLabel: ScopeSource,
    args: unknown,
    target: unknown,
    parentId?: EntryId,
    meta?: SourcePosition,
  ): unknown;
  wrap(...values: unknown[]): unknown {
    // The third value, or the last of fewer.
    const target = values[Math.min(values.length, 3) - 1];
    const source = values.length === 1 ? this.getEntry(this.parentId) : values[0];
    if (this.disabled || !(isString(source) || source instanceof Entry)) return target;
    const [, args, , parentId, meta] = values.length > 2 ? values : [];
    const runner = {
      getScope: () =>
        this.getScope(
          source,
          args,
          isEntryId(parentId) ? parentId : undefined,
          isPosition(meta) ? meta : undefined,
        ),
      runInScope: this.runInScope,
    };
    if (isPromiseLike(target)) {
      if (!isWrapped(target)) wrapResult(runner, target);
      return target;
    }
    return isFunction(target) ? wrapFunction(runner, target) : target;
  }

  call(scopeOrLabel: ScopeSource, args: unknown, target: AnyFunction): unknown {
    const wrapped = this.wrap(scopeOrLabel, args, target);
    return isFunction(wrapped) ? wrapped() : wrapped;
  }

  /** Calls the function as a part of the scope; what it gives asynchronously is logged there too. */
  runInScope = (scope: Entry, target: AnyFunction, context: unknown, args: readonly unknown[]): unknown => {
    const previousId = this.parentId;
    this.parentId = scope.id;
    this.metaOffset += 1;
    try {
      const result: unknown = Reflect.apply(target, context, args);
      return isPromiseLike(result) ? this.wrap(scope, result) : result;
    } finally {
      this.metaOffset -= 1;
      this.parentId = previousId;
    }
  };

  /** The entry itself or its nearest ancestor with exactly that label. */
  closest(entryOrId: Entry | EntryId, label: string): Entry | null {
    let entry = entryOrId instanceof Entry ? entryOrId : this.getEntry(entryOrId);
    while (entry && entry.label !== label) entry = entry.parent;
    return entry ?? null;
  }

  chain(id: EntryId): Entry[];
  chain(id: EntryId, separator: string): string;
  chain(id: EntryId, separator?: string): Entry[] | string {
    const entry = this.getEntry(id);
    if (separator === undefined) return entry?.chain() ?? [];
    return entry?.chain(separator) ?? '';
  }

  /** Listens to entries with a label, or, as "parent:label", to those below an entry with the parent's label. */
  on(types: string, listener: EntryListener): this {
    this.hasListeners = true;
    for (const type of types.split(/\s+/).filter(Boolean)) {
      const { label, parentLabel } = parseListenerType(type);
      const labelListener: LabelListener = { listener, parentLabel };
      getListeners(this, label).push(labelListener);
    }
    return this;
  }

  off(types: string, listener: EntryListener): this {
    for (const type of types.split(/\s+/).filter(Boolean)) {
      const { label, parentLabel } = parseListenerType(type);
      const listeners = getListeners(this, label);
      const index = listeners.findIndex(
        (known) => isLabelListener(known) && known.listener === listener && known.parentLabel === parentLabel,
      );
      if (index >= 0) listeners.splice(index, 1);
    }
    return this;
  }

  reset(): void {
    this.entries = [];
    this.index.clear();
    this.counter = 1;
    this.parentId = 0;
  }

  set(entries: Entry[]): void {
    this.reset();
    this.replaceEntries(entries);
  }

  /** To the console, or, with the flag, as a text. */
  print(isText?: false): void;
  print(isText: true): string;
  print(isText = false): string | undefined {
    if (isText) return writeEntries(this.entries);
    printEntries(this.entries);
    return undefined;
  }

  serialize(): string {
    return JSON.stringify(this.entries);
  }

  /** Opens a letter with the log. */
  mailTo(address: string): void {
    const subject = encodeURIComponent(`[logger] ${new Date().toLocaleString()}`);
    window.open(`mailto:${address}?subject=${subject}&body=${encodeURIComponent(this.serialize())}`);
  }

  /** Adds an entry for each uncaught error; the browser goes on to report it. */
  catchUncaughtException(scope: Window): void {
    scope.onerror = (message, url, line, column, error) => {
      this.add('error', { type: error?.name, message, url, line, column, stack: error?.stack ?? '' });
      return false;
    };
  }

  private replaceEntries(entries: Entry[]): void {
    this.entries = entries;
    this.index = new Map(entries.map((entry) => [entry.id, entry]));
    entries.forEach((entry, place) => {
      entry.idx = place;
    });
  }

  private tellListeners(entry: Entry): void {
    // The latest first, and on a copy: a listener may remove itself.
    for (const known of [...getListeners(this, entry.label)].reverse()) {
      if (!isLabelListener(known)) continue;
      const { listener, parentLabel } = known;
      if (parentLabel === undefined) {
        listener(entry);
        continue;
      }
      const ancestor = this.closest(entry, parentLabel);
      if (ancestor) listener(ancestor, entry);
    }
  }
}

function isEntryId(value: unknown): value is EntryId {
  return isString(value) || typeof value === 'number';
}

function isPosition(value: unknown): value is SourcePosition {
  return hasKey(value, 'fn');
}

export const plexolog = new Plexolog();
