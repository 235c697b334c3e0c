import type { PathAccessor } from './attributes/path-accessor';
import type { EmitterEvent } from './events/emitter-event';

export type Attributes = Record<string, unknown>;

/** Changed paths in the order in which they were recorded, each with its new value. */
export type ChangeList = Map<string, unknown>;

export interface MemberListener {
  handleEvent(event: EmitterEvent, model: WithCore): void;
}

export interface NestedChange {
  path: string;
  value: unknown;
  /** The changed paths within the nested model; a list tells none. */
  changes?: ChangeList;
}

/**
 * Everything that a model keeps for itself. It lies in one hidden field, so that a record may have a field of
 * any name ("id", "changed", "get") without the model losing its own.
 */
export interface ModelCore {
  cid: string;
  id: unknown;
  attributes: Attributes;
  previous: Attributes;
  /** Changes since the last save. */
  changed: Attributes;
  /** The highest revision applied to each path. */
  revs?: Map<string, number>;
  /** Server values that wait for the end of a transaction, by path. */
  shadows?: Map<string, { value: unknown; rev: number }>;
  changeCount: number;
  isChanging: boolean;
  /** What nested models and lists reported during a `set`. */
  nestedChanges?: NestedChange[];
  /** The lists that hold the model and hear of what happens to it. */
  lists: MemberListener[];
  /** Ends the subscriptions to nested models and lists. */
  unfollowNested?: (() => void)[];
  isExpired: boolean;
  isRemoved: boolean;
  isDestroyed: boolean;
  meta?: PathAccessor;
}

let lastCid = 0;

export function createCore(): ModelCore {
  lastCid += 1;
  return {
    cid: `c${lastCid}`,
    id: null,
    attributes: {},
    previous: {},
    changed: {},
    changeCount: 0,
    isChanging: false,
    lists: [],
    isExpired: false,
    isRemoved: false,
    isDestroyed: false,
  };
}

export const CORE: unique symbol = Symbol('model');

export interface WithCore {
  readonly [CORE]: ModelCore;
}

export function isModel(value: unknown): value is WithCore {
  return typeof value === 'object' && value !== null && CORE in value;
}

/** Told of every read through a generated property while a component is observed; null otherwise. */
export type GetterWatcher = (model: WithCore, name: string, value: unknown) => void;

export const getterWatch: { watcher: GetterWatcher | null } = { watcher: null };

export interface SetOptions {
  silent?: boolean;
  /** Fills required paths that the record lacks from the defaults. */
  sync?: boolean;
  /** The values came from the server: they do not count as unsaved. */
  clean?: boolean;
  /** Revision of the values; what a newer one has set stays. */
  rev?: number;
  /** Receives the changed paths. */
  changes?: ChangeList;
  /** With `clean`: afterwards only the changes of this call count as unsaved. */
  resetChanged?: boolean;
  /** What was asked for, when the values are an answer. */
  query?: unknown;
  /** For nested lists: the given models replace the present ones. */
  reset?: boolean;
}

/** What lists need of a model. */
export interface ListedModel extends WithCore {
  get(path: string): unknown;
  set(record: object, options?: SetOptions): unknown;
  toJSON(raw?: boolean): unknown;
  destroy(): unknown;
  emit(type: string, args?: unknown): unknown;
}

/** The methods of the model's class, also where a field of the record bears the name of one and covers it. */
export function methodsOf<M extends ListedModel>(model: M): M {
  return Object.getPrototypeOf(model);
}
