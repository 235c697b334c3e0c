import { isFunction, isObject, isString } from '@/foundation/guards';
import { createUuid } from '@/foundation/ids';
import type { SourcePosition } from './source-position';

export type EntryType = 'log' | 'scope';
export type EntryId = number | string;
type AnyFunction = (...args: never[]) => unknown;

/** The log, as far as its entries use it. */
export interface EntryTree {
  useUUID: boolean;
  nextId: () => number;
  getEntry: (id: EntryId) => Entry | undefined;
  filterArguments: (args: unknown, label: string) => unknown;
  add: (label: string, args?: unknown, parentId?: EntryId, meta?: SourcePosition) => unknown;
  scope: (label: string, args?: unknown, meta?: SourcePosition, parentId?: EntryId) => Entry;
  runInScope: (scope: Entry, target: AnyFunction, context: unknown, args: readonly unknown[]) => unknown;
  wrap: (scope: Entry, target: unknown) => unknown;
}

export interface EntrySource {
  type: EntryType;
  label: string;
  args?: unknown;
  parentId: EntryId;
  meta: SourcePosition;
}

/** One line of the data layer's log, or a scope that holds others. */
export class Entry {
  readonly id: EntryId;
  readonly ts = Date.now();
  readonly type: EntryType;
  label: string;
  args: unknown;
  parentId: EntryId;
  readonly linked: unknown[] = [];
  readonly meta: SourcePosition;
  dependId?: EntryId;
  /** Place in the list of entries. */
  idx = -1;
  /** Whether the listeners were told. */
  emitted = false;
  private readonly tree: EntryTree;

  constructor(tree: EntryTree, { type, label, args, parentId, meta }: EntrySource) {
    this.tree = tree;
    const ownId = getOwnId(args);
    // Two entries about one record: under the same id the second could become its own parent.
    const isFree = ownId !== undefined && !tree.getEntry(ownId);
    this.id = isFree ? ownId : tree.useUUID ? createUuid() : tree.nextId();
    this.type = type;
    this.label = label;
    this.args = this.copyArguments(args);
    this.parentId = parentId;
    this.meta = meta;
  }

  get parent(): Entry | undefined {
    return this.tree.getEntry(this.parentId);
  }

  setArgs(args: unknown): void {
    this.args = this.copyArguments(args);
  }

  /** A log entry below this one. */
  add(label: string, args?: unknown): unknown {
    return this.tree.add(label, args, this.id);
  }

  scope(label: string, args?: unknown, meta?: SourcePosition): Entry {
    return this.tree.scope(label, args, meta, this.id);
  }

  /** Runs the function below this entry, or, given a label and arguments first, in a new scope below it. */
  call(target: AnyFunction, args?: readonly unknown[]): unknown;
  call(label: string, args: unknown, target: AnyFunction): unknown;
  call(first: AnyFunction | string, args?: unknown, target?: AnyFunction): unknown {
    if (isString(first)) {
      return target && this.tree.runInScope(this.scope(first, args), target, undefined, []);
    }
    return this.tree.runInScope(this, first, undefined, Array.isArray(args) ? args : []);
  }

  wrap(target: unknown): unknown {
    return this.tree.wrap(this, target);
  }

  /** The entries from the root down to this one, as they are or as one text. */
  chain(): Entry[];
  chain(separator: string): string;
  chain(separator?: string): Entry[] | string {
    const entries: Entry[] = [];
    for (let entry: Entry | undefined = this; entry; entry = entry.parent) entries.unshift(entry);
    return separator === undefined
      ? entries
      : entries.map(({ id, label }) => `[${id}] ${label}`).join(separator);
  }

  pluck<K extends keyof Entry>(field: K): Entry[K][] {
    return this.chain().map((entry) => entry[field]);
  }

  toJSON(): object {
    const { id, dependId, linked, type, label, args, meta, parentId, ts } = this;
    return { id, dependId, linked, type, label, args, meta, parentId, ts };
  }

  private copyArguments(args: unknown): unknown {
    if (args === undefined) return undefined;
    try {
      return JSON.parse(JSON.stringify(this.tree.filterArguments(args, this.label)));
    } catch (error) {
      return error;
    }
  }
}

function getOwnId(args: unknown): EntryId | undefined {
  if (!isObject(args) || isFunction(args)) return undefined;
  return isString(args.uuid) && args.uuid ? args.uuid : undefined;
}
