import { pageConsole } from '@/foundation/page';
import { checkScheme } from '../models/attributes/check-scheme';
import { hasOwn } from '../models/objects/has-own';
import { copyDefaults, mergeFields } from './state-record';
import { type SourceHandler, Subject, type Subscribable, type Unsubscribe } from './subject';

/** Longer chains of sets that request sets are taken for endless. */
const MAX_CHAINED_PASSES = 100;

/**
 * The fields to change; nothing changes nothing. A field whose default is a record with fields of its own is
 * merged, so some of them are enough.
 */
type StateUpdate<S> = { readonly [K in keyof S]?: FieldUpdate<S[K]> } | null | undefined | false;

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

interface Pass<S> {
  updater: StateUpdater<S>;
  /** How many sets led to this one, each requested by the one before. */
  depth: number;
}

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
  checkScheme(`globalState/${name}`, defaults);
  const record = copyDefaults(defaults) as S & Record<string, unknown>;
  let changeCount = 0;
  const subject = new Subject<Readonly<S>>();
  /** By the pass that runs now. */
  let requested: StateUpdater<S>[] = [];
  let isSetting = false;

  function set(updater: StateUpdater<S>): void {
    if (isSetting) {
      requested.push(updater);
      return;
    }
    isSetting = true;
    const failures: unknown[] = [];
    /** The next pass is the last one here. */
    const waiting: Pass<S>[] = [{ updater, depth: 0 }];
    for (let pass = waiting.pop(); pass; pass = waiting.pop()) {
      try {
        apply(pass.updater);
      } catch (error) {
        // An updater that fails does not take the later ones with it.
        failures.push(error);
      }
      const followers = requested;
      requested = [];
      if (pass.depth === MAX_CHAINED_PASSES) {
        pageConsole.error('Infinite loop detected');
        break;
      }
      for (const follower of followers.reverse()) waiting.push({ updater: follower, depth: pass.depth + 1 });
    }
    isSetting = false;
    if (failures.length > 0) throw failures[0];
  }

  function apply(updater: StateUpdater<S>): void {
    const update = updater(record);
    if (!update) return;
    // Updaters may pass on more than the state has: that must not show in its record.
    const fields = Object.fromEntries(Object.entries(update).filter(([key]) => hasOwn(record, key)));
    if (!mergeFields(record, fields, defaults)) return;
    changeCount += 1;
    subject.dispatch(record);
  }

  return {
    name,
    get: () => record,
    getChangeCount: () => changeCount,
    set,
    subscribe: subject.subscribe,
    on: (source, handler) => subject.on(source, handler),
  };
}
