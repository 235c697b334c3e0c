import { pageConsole } from '@/foundation/page';
import { describeModel, type ModelRecord, type ModelUpdate } from '../models/model-factory';
import { createPlainModel } from '../models/plain-model';
import { type SourceHandler, Subject, type Subscribable, type Unsubscribe } from './subject';

/** Longer chains of sets that request sets are taken for endless. */
const MAX_CHAINED_PASSES = 100;

/**
 * The fields to change; nothing changes nothing. A field whose default is a record with fields of its own is
 * merged, so some of them are enough.
 */
export type StateUpdate<S> = { readonly [K in keyof S]?: FieldUpdate<S[K]> } | null | undefined | false;

type FieldUpdate<V> = [V] extends [object]
  ? V extends
      | readonly unknown[]
      | Date
      | ReadonlyMap<unknown, unknown>
      | ReadonlySet<unknown>
      | ((...args: never[]) => unknown)
    ? V
    : string extends keyof V
      ? V
      : { readonly [K in keyof V]?: FieldUpdate<V[K]> }
  : V;

export type StateUpdater<S> = (state: Readonly<S>) => StateUpdate<S>;

/** A named store: one record that stays the same object, changed and watched as a whole. */
export interface GlobalState<S extends object> extends Subscribable<Readonly<S>> {
  readonly name: string;
  get(): Readonly<S>;
  /** Rises with every change of the record. */
  getChangeCount(): number;
  /** Merges the fields that the updater returns. Calls from within an updater or a subscriber run afterwards. */
  set(updater: StateUpdater<S>): void;
  /** Follows an action, another state or several of them. */
  on<V>(source: Subscribable<V>, handler: SourceHandler<V, Readonly<S>>): Unsubscribe;
}

/** Every field needs a default, if only `undefined`: a field without one cannot be read from the record. */
export function createGlobalState<S extends object>(
  name: string,
  defaults: S & Record<keyof S, unknown>,
): GlobalState<S> {
  const factory = describeModel<S>(`globalState/${name}`, defaults);
  const subject = new Subject<Readonly<S>>();
  let queued: StateUpdater<S>[] = [];
  let isSetting = false;
  let passes = 0;
  let record: ModelRecord<S> | undefined;

  /** The record is made when somebody looks: a page loads many more states than it shows at first. */
  function get(): ModelRecord<S> {
    record ??= createPlainModel(factory.name, defaults);
    return record;
  }

  function set(updater: StateUpdater<S>): void {
    if (isSetting) {
      queued.push(updater);
      return;
    }
    isSetting = true;
    passes += 1;
    try {
      const state = get();
      const update = updater(state);
      if (update && factory.legacySyncSet(state, update as ModelUpdate<S>, true).length > 0) {
        subject.dispatch(state);
      }
    } finally {
      isSetting = false;
      runQueued();
    }
  }

  function runQueued(): void {
    const updaters = queued;
    queued = [];
    if (passes > MAX_CHAINED_PASSES) {
      passes = 0;
      pageConsole.error('Infinite loop detected');
    } else if (updaters.length === 0) {
      passes = 0;
    } else {
      runInOrder(updaters);
    }
  }

  /** An updater that fails does not take the later ones with it. */
  function runInOrder(updaters: readonly StateUpdater<S>[]): void {
    const failures: unknown[] = [];
    for (const updater of updaters) {
      try {
        set(updater);
      } catch (error) {
        failures.push(error);
      }
    }
    if (failures.length > 0) throw failures[0];
  }

  return {
    name,
    get,
    getChangeCount: () => get().__alt__,
    set,
    subscribe: subject.subscribe,
    on: (source, handler) => subject.on(source, handler),
  };
}
