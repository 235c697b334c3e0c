import { isString } from '@/foundation/guards';

export interface Setup<S extends object> {
  (): S;
  <K extends keyof S & string>(key: K): S[K];
  <K extends keyof S & string>(key: K, value: S[K]): void;
  (values: Partial<S>): void;
}

/** One operation that reads and writes settings: a key, a key with its value, a record, or nothing for all. */
export function createSetup<S extends object>(settings: S): Setup<S> {
  function setup(): S;
  function setup<K extends keyof S & string>(key: K): S[K];
  function setup<K extends keyof S & string>(key: K, value: S[K]): void;
  function setup(values: Partial<S>): void;
  function setup(...args: unknown[]): unknown {
    const [first, value] = args;
    if (first === undefined) return settings;
    if (isString(first)) {
      if (args.length === 1) return Reflect.get(settings, first);
      Reflect.set(settings, first, value);
    } else {
      Object.assign(settings, first);
    }
    return undefined;
  }
  return setup;
}
